/*
 * Joins a style's table row with what the player owns. The result is a snapshot, so callers ask
 * again after a purchase; CanPay alone reads the balance at the time of the call.
 */
#include "world/styles/StyleTerms.h"

#include <algorithm>

#include "config/FurnishTables.h"
#include "config/WorldTables.h"
#include "core/types/Pictures.h"
#include "userdata/PlayerBuildingInfo.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {

StyleTerms StyleTerms::Of(int optionId) {
    const auto row = FacilityChangeCfgManager::Instance().GetConfigByID(optionId);
    if (!row) return {};
    // A style counts as a room reward as soon as one room in the table names it.
    const auto givesIt = [=](const auto& room) { return room.second->rewardId == optionId; };
    return {.icon = GamePicture(row->icon),
            .moneyType = static_cast<ResourceType>(row->moneyType),
            .moneyAmount = row->moneyAmount,
            .isAdOption = row->type == 1,
            .isSpecial = row->getType == 1,
            .isRoomReward = std::ranges::any_of(RoomCfgManager::Instance().TableDataDict(), givesIt),
            .isBought = PlayerBuildingInfo::HadBought(optionId)};
}

bool StyleTerms::CanPay() const {
    // Nothing due can always be paid, whatever the balance. Otherwise the exact amount is enough:
    // 300 pays for 300.
    return Due() <= 0 || PlayerResourceInfo::GetResource(moneyType) >= Due();
}

}  // namespace Game
