#pragma once

#include <utility>
#include <vector>

#include "engine/base/PerRun.h"

namespace Game {

/// How far the player has come in the levels, for the run.
class PlayerMatchInfo {
public:
    static int CurrentLevelId() { return Data()._currentLevelId; }
    /// Never goes back to a lower level.
    static void SetInstanceLevelID(int levelID);
    /// For the developers' test panel: any level.
    static void SetCurrentLevelIDByGM(int GMTargetLevel) { Data()._currentLevelId = GMTargetLevel; }

    /// True inside a level. Still true at the next start, it shows that the game was closed there.
    static bool IsEnteredInstanceSign() { return Data()._isEnteredInstanceSign; }
    static void SetInstanceEnteredState(bool entered) { Data()._isEnteredInstanceSign = entered; }

    /// The first-pass reward that waits to be handed out; -1 once it has been.
    static int ClothRewardID() { return Data().clothRewardID; }
    static void SetClothRewardID(int clothRewardID) { Data().clothRewardID = clothRewardID; }

    /// The win streak.
    static int WinTimes() { return Data().winTimes; }
    static void SetWinTimes(int winTimes) { Data().winTimes = winTimes; }

    /// The levels that have been entered at least once.
    static const std::vector<int>& EnteredInstanceList() { return Data().enteredInstanceList; }
    static void SetEnteredInstanceList(std::vector<int> list) { Data().enteredInstanceList = std::move(list); }
    static void AddEnteredInstanceID(int instanceID);
    static bool CheckIfEnteredInstance(int instanceID);
    /// Whether the level has been played, if only for a moment.
    static bool HasReached(int level);

    /// What passes have earned and the player has not been given yet.
    struct Earnings {
        int yurbel = 0;
        int gold = 0;
    };
    static Earnings& Owed() { return Data().owed; }

private:
    struct State {
        int _currentLevelId = 1;
        bool _isEnteredInstanceSign = false;
        int clothRewardID = 0;
        int winTimes = 0;
        std::vector<int> enteredInstanceList;
        Earnings owed;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game
