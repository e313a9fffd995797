#pragma once

#include <vector>

#include "core/events/Subscriptions.h"
#include "core/module/Proxy.h"
#include "core/types/TutorialSource.h"

namespace Game {

/// The running chain of Guide rows, and the step that it is at. None of it is saved: a chain that is broken off is not
/// resumed.
class BeginnerTutorialProxy final : public Proxy, public TutorialSource {
public:
    static constexpr const char* NAME = "BeginnerTutorialProxy";

    BeginnerTutorialProxy() : Proxy(NAME) {}

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

    /// 0 when no chain runs.
    int CurrentTutorialID() const override { return _currentTutorialID; }

    /// Reports the chain as complete if the current step, which the player has done, is its last.
    void ReportIfComplete() const;
    /// At whatever step it is.
    void EndChain();

private:
    void OnGetBeginnerTutorialGroups(int currentGuideID);
    void OnPlayNextBeginnerTutorial();
    void OnOverlayClosed() { _currentTutorialID = 0; }

    int _currentTutorialID = 0;
    std::vector<int> _currentTutorialIDs;  ///< head first, none twice
    int _currentTutorialStartID = 0;
    Subscriptions subscriptions_;
};

}  // namespace Game
