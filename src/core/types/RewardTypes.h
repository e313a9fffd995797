#pragma once

namespace Game {

/// What a reward declares itself to be when it is shown.
enum class RewardType { UserResource = 0, PackageItem = 1, Cloth = 2, Facility = 3 };

/// How the reward window presents its list.
enum class RewardShowType { Normal = 0, TaskReward = 1, Raffle = 2, FirstPass = 3, GiftBagClothes = 4, GoldRaffle = 5 };

}  // namespace Game
