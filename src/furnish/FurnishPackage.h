#pragma once

#include <string>

namespace Game {

/// The UI package of the room, its windows and the icons of all looks.
inline constexpr const char* FurnishPackage = "Panel_Furnish";

inline std::string FurnishPicture(const std::string& name) {
    return std::string("ui://") + FurnishPackage + "/" + name;
}

}  // namespace Game
