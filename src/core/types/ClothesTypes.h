#pragma once

namespace Game {

/// The slot in which a piece of clothing is worn.
enum class WearPart { Hair = 1, Suit = 2, Coat = 3, Pants = 4, Shoes = 5, Hand = 6 };

/// How a piece of clothing is obtained. `DefOwn` pieces are owned from the first run.
enum class ClotheGetType {
    RoomStore = 1,
    Task = 2,
    Buy = 3,
    DefOwn = 4,
    Pass = 5,
    BrandReward = 6,
    RaffleReward = 7,
    Gold = 8,
};

/// Where a piece of clothing was just won.
enum class AddClothesWinodwFrom { Null = 0, Match = 1, RoomStore = 2, Raffle = 3, GoldRaffle = 4 };

}  // namespace Game
