#pragma once

namespace Game {

/// How the furnishing panel was asked to open.
enum class FurnishShowType { Normal = 0, FurnishModel = 1 };

/// Whether a piece of furniture is placed for the first time or restyled.
enum class FurnishOpType { Create = 0, Change = 1 };

/// A piece of furniture is paid with a resource or by watching an ad.
enum class FurnitureGetType { Voucher = 0, Ad = 1 };

}  // namespace Game
