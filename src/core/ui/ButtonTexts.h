#pragma once

namespace Game {

/// The client strings on the two buttons that most windows have.
inline constexpr int ConfirmTextId = 7010006;
inline constexpr int CancelTextId = 7010007;

}  // namespace Game
