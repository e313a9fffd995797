#pragma once

#include <string>

namespace Game {

/// What a reward declares itself to be when it is shown.
enum class RewardType { UserResource = 0, PackageItem = 1, Cloth = 2, Facility = 3 };

/// How the reward window presents its list.
enum class RewardShowType { Normal = 0, TaskReward = 1, Raffle = 2, FirstPass = 3, GiftBagClothes = 4, GoldRaffle = 5 };

/// One reward as it is granted and shown.
struct RewardItem {
    int Id = 0;  ///< of a resource, an item, a piece of clothing or a facility option; 0 for no reward
    std::string ItemIcon;
    int Count = 0;
    std::string ItemName;
    int Time = 0;  ///< for how many seconds an item that uses itself works
    RewardType ItemType = RewardType::UserResource;
    /// With `NeedExchange` the player first sees this, which then turns into the reward.
    std::string OriginIcon;
    int OriginCount = 0;
    bool NeedExchange = false;
};

}  // namespace Game
