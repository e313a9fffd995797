#pragma once

#include <string>
#include <string_view>

#include "config/WardrobeTables.h"
#include "core/types/ClothesTypes.h"
#include "core/types/Pictures.h"

// What the wardrobe's pictures and buttons are called.
namespace Game {

inline constexpr const char* CollectionPackage = "Panel_ClothesCollection";

constexpr std::string_view NameOf(WearPart part) {
    constexpr std::string_view Names[] = {"Hair", "Suit", "Coat", "Pants", "Shoes", "Hand"};
    return Names[static_cast<int>(part) - static_cast<int>(WearPart::Hair)];
}

inline std::string IconOf(const ClothesConfig& piece) {
    return ClothesPicture(piece.iconRes);
}

inline std::string SmallIconOf(const ClothesConfig& piece) {
    return SmallClothesPicture(piece.iconRes);
}

}  // namespace Game
