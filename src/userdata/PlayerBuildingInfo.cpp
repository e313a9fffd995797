/*
 * Answers and records what the player has bought, by id, in two separate lists.
 */
#include "userdata/PlayerBuildingInfo.h"

#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

bool PlayerBuildingInfo::HadBought(int optionId) {
    return Contains(HadBoughtList(), optionId);
}

void PlayerBuildingInfo::AddAOptionId(int optionId) {
    // An option id of 0 is never listed, whereas AddSpBuildingId passes its id on unchecked.
    if (optionId != 0) AddOnce(Data()._hadBoughtList, optionId);
}

bool PlayerBuildingInfo::HadSpBuilding(int buildingId) {
    return Contains(HadSpBuildingList(), buildingId);
}

void PlayerBuildingInfo::AddSpBuildingId(int buildingId) {
    AddOnce(Data()._hadSpBuildingList, buildingId);
}

}  // namespace Game
