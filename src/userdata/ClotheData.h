#pragma once

#include <memory>
#include <utility>

#include "config/LiveRow.h"
#include "config/WardrobeTables.h"
#include "core/types/ClothesTypes.h"

namespace Game::inline Module::inline UserSystem {

/// The wardrobe's view of one piece of clothing. The wardrobe module makes and keeps these; they are not saved.
struct ClotheData {
    ClotheData() = default;
    ClotheData(std::shared_ptr<const ClothesConfig> row, bool had)
        : Id(row->id),
          Had(had),
          CGetType(ClotheGetType(row->geType)),
          WearPart(Game::WearPart(row->type)),
          Cfg(std::move(row)) {}

    int Id = 0;
    bool Had = false;
    ClotheGetType CGetType{};
    Game::WearPart WearPart{};
    LiveRow<ClothesCfgManager> Cfg;
};

}  // namespace Game::inline Module::inline UserSystem
