#include "userdata/PlayerClothesInfo.h"

#include "config/WardrobeTables.h"
#include "core/types/ClothesTypes.h"
#include "userdata/StoreHelpers.h"

namespace Game {

// Creates a new player's record on first use, so the reference is valid even before a save has
// been loaded.
UserClothesData& PlayerClothesInfo::Wardrobe() {
    if (!ClothesData()) InitDressData();
    return *ClothesData();
}

bool PlayerClothesInfo::Owns(int clothesId) {
    return StoreHelpers::Contains(Wardrobe().ClothesList, clothesId);
}

void PlayerClothesInfo::SetUserDressData(std::shared_ptr<UserClothesData> data) {
    // A null record is stored as it is; the next call of Wardrobe then builds a new one.
    if (data && !data->CurWear) data->CurWear = {10001, 10002};
    Data()._clothesData = std::move(data);
}

void PlayerClothesInfo::InitDressData() {
    auto wardrobe = std::make_shared<UserClothesData>();
    for (const auto& [id, row] : ClothesCfgManager::Instance().TableDataDict()) {
        if (ClotheGetType(row->geType) == ClotheGetType::DefOwn) wardrobe->ClothesList.push_back(id);
    }
    // Going through the setter gives the new record the outfit that CurWear() dereferences.
    SetUserDressData(std::move(wardrobe));
}

}  // namespace Game
