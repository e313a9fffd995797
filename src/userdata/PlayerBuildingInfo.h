#pragma once

#include <vector>

#include "engine/base/PerRun.h"

namespace Game {

/// The facility styles that the player has paid for and the special buildings that they own, for the run.
class PlayerBuildingInfo {
public:
    /// Choosing one of these options again costs nothing.
    static const std::vector<int>& HadBoughtList() { return Data()._hadBoughtList; }
    static bool HadBought(int optionId);
    static void AddAOptionId(int optionId);
    /// For an option whose price has been given back.
    static void RemoveAOptionId(int optionId) { std::erase(Data()._hadBoughtList, optionId); }

    static const std::vector<int>& HadSpBuildingList() { return Data()._hadSpBuildingList; }
    static bool HadSpBuilding(int buildingId);
    static void AddSpBuildingId(int buildingId);

private:
    struct State {
        std::vector<int> _hadBoughtList;
        std::vector<int> _hadSpBuildingList;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game
