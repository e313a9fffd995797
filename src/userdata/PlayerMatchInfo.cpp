/*
 * Tracks the highest level and which levels have been entered.
 */
#include "userdata/PlayerMatchInfo.h"

#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

void PlayerMatchInfo::SetInstanceLevelID(int levelID) {
    Data()._currentLevelId = std::max(levelID, CurrentLevelId());
}

void PlayerMatchInfo::AddEnteredInstanceID(int instanceID) {
    AddOnce(Data().enteredInstanceList, instanceID);
}

bool PlayerMatchInfo::CheckIfEnteredInstance(int instanceID) {
    return Contains(EnteredInstanceList(), instanceID);
}

bool PlayerMatchInfo::HasReached(int level) {
    // With a current level of 5, level 4 counts without a look at the list, level 5 only once
    // entered, and level 6 not at all.
    return level < CurrentLevelId() || (level == CurrentLevelId() && CheckIfEnteredInstance(level));
}

}  // namespace Game
