#pragma once

#include <string>

#include "core/defines/SysPathDefine.h"

// The addresses of pictures that the tables name and many features show.
namespace Game {

/// Has the pictures of the clothes. Whoever shows one keeps it loaded meanwhile.
inline constexpr const char* ClothesPackage = "Panel_ClothesChange";

/// An item, a style of a facility or a task. Their package is always there.
inline std::string GamePicture(const std::string& icon) {
    return SysPathDefine::RES_GAME_PATH + icon;
}

inline std::string ClothesPicture(const std::string& iconRes) {
    return SysPathDefine::CLOTHES_ICON_PATH + iconRes;
}

inline std::string SmallClothesPicture(const std::string& iconRes) {
    return ClothesPicture(iconRes) + "_S";
}

}  // namespace Game
