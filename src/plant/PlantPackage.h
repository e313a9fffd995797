#pragma once

#include <string>

namespace Game {

inline constexpr const char* PlantPackage = "Panel_Plant";

inline std::string CropName(int level) {
    return "Lv" + std::to_string(level);
}

/// The address of a crop's picture; empty for no crop.
inline std::string CropIcon(int level) {
    return level > 0 ? std::string("ui://") + PlantPackage + "/" + CropName(level) : "";
}

}  // namespace Game
