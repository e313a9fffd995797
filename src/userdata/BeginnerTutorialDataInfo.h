#pragma once

#include <string>
#include <vector>

#include "engine/base/PerRun.h"

namespace Game {

/// Which tutorials have been shown, so that none comes twice. It lasts for the run.
class BeginnerTutorialDataInfo {
public:
    /// The panels that have been opened for the first time.
    static const std::vector<std::string>& FirstOpenedList() { return Data()._firstOpenedList; }
    static void Add2OpenedList(const std::string& panelName);
    static bool HadShowBeginnerTutorial(const std::string& btName);

    /// The tutorials that have been started on coming back to the main scene.
    static const std::vector<int>& HadOpenIdList() { return Data()._hadOpenIdList; }
    static void AddIdToHadOpenList(int id);
    static bool HadShowBeginnerTutorialId(int id);

private:
    struct State {
        std::vector<std::string> _firstOpenedList;
        std::vector<int> _hadOpenIdList;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game
