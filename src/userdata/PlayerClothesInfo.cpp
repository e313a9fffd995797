#include "userdata/PlayerClothesInfo.h"

#include "config/WardrobeTables.h"
#include "core/types/ClothesTypes.h"

namespace Game {

void PlayerClothesInfo::InitDressData() {
    auto wardrobe = std::make_shared<UserClothesData>();
    wardrobe->CurWear = {10001, 10002};
    for (const auto& [id, row] : ClothesCfgManager::Instance().TableDataDict()) {
        if (ClotheGetType(row->geType) == ClotheGetType::DefOwn) wardrobe->ClothesList.push_back(id);
    }
    SetUserDressData(std::move(wardrobe));
}

}  // namespace Game
