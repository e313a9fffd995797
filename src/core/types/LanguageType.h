#pragma once

namespace Game {

/// The language of texts and panels. `None` means that it has not been chosen yet and follows the device.
enum class LanguageType { None = 0, Chinese = 1, English = 2 };

}  // namespace Game
