#pragma once

namespace Game {

/// What a reward declares itself to be when it is shown.
enum class RewardType { UserResource = 0, PackageItem = 1, Cloth = 2, Facility = 3 };

/// How the reward window presents its list.
enum class RewardShowType { Normal = 0, TaskReward = 1, Raffle = 2, FirstPass = 3, GiftBagClothes = 4, GoldRaffle = 5 };

/// The `type` column of the items table. An `Auto` item is never stored: it takes effect when it is received.
enum class PackageItemType {
    EliminateProps_Active = 1,
    EliminateProps_Passive = 2,
    Food = 3,
    Material = 4,
    PlotProps = 5,
    Other = 6,
    Auto = 7,
};

}  // namespace Game
