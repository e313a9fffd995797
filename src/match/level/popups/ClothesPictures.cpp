#include "match/level/popups/ClothesPictures.h"

#include "config/WardrobeTables.h"
#include "core/ui/UIManager.h"

namespace Game {
namespace {

constexpr const char* Package = "Panel_ClothesChange";

}  // namespace

std::string ClothesPictures::AddressOf(int clothesId, Size size) {
    const auto clothes = ClothesCfgManager::Instance().GetConfigByID(clothesId);
    if (!clothes) return {};
    if (!std::exchange(isLoaded_, true)) UIManager::Instance().LoadPackageAsset(Package);
    return "ui://Panel_ClothesChange/" + clothes->iconRes + (size == Size::Small ? "_S" : "");
}

void ClothesPictures::Release() {
    if (std::exchange(isLoaded_, false)) UIManager::Instance().RemovePackageAssets(Package);
}

}  // namespace Game
