#pragma once

namespace Game {

/// The client strings on the buttons that most windows and panels have.
inline constexpr int ConfirmTextId = 7010006;
inline constexpr int CancelTextId = 7010007;
inline constexpr int BackTextId = 7010256;

}  // namespace Game
