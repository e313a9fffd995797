/*
 * Turns a clothes id into a picture's address, loading the package at the first valid id and
 * holding it until Release, so that each load is matched by one removal.
 */
#include "match/level/popups/ClothesPictures.h"

#include "config/WardrobeTables.h"
#include "core/types/Pictures.h"
#include "core/ui/UIManager.h"

namespace Game {

std::string ClothesPictures::AddressOf(int clothesId, Size size) {
    const auto clothes = ClothesCfgManager::Instance().GetConfigByID(clothesId);
    if (!clothes) return {};
    if (!std::exchange(isLoaded_, true)) UIManager::Instance().LoadPackageAsset(ClothesPackage);
    return size == Size::Small ? SmallClothesPicture(clothes->iconRes) : ClothesPicture(clothes->iconRes);
}

void ClothesPictures::Release() {
    if (std::exchange(isLoaded_, false)) UIManager::Instance().RemovePackageAssets(ClothesPackage);
}

}  // namespace Game
