#pragma once

namespace Game {

/// The `itemType` column of the Roomstore table.
enum class RoomStoreItem { Building = 1, Clothes = 2, AvatarFrame = 3 };

/// Its `buyType` column.
enum class RoomStorePrice { Diamonds = 1, Ads = 2 };

/// These rows are always on offer, and so many of the others.
inline constexpr int FixedRoomStoreGoods[] = {1001, 1002};
inline constexpr int DrawnRoomStoreGoods = 3;

}  // namespace Game
