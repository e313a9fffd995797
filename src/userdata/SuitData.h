#pragma once

#include <vector>

#include "config/LiveRow.h"
#include "config/WardrobeTables.h"

namespace Game {

/// The collection book's view of one suit, owned by its brand's view. It reads the wardrobe once, when it is made,
/// and afterwards learns of new pieces through `OnClotheAdd`.
struct SuitData {
    /// A suit without a row has no pieces and is never complete.
    explicit SuitData(int id);

    bool Complete() const { return Cfg && HadId.size() == All.size(); }
    /// Notes the piece if it belongs here. Raises `ClothesCollect_SuitComplete` whenever the suit is complete.
    void OnClotheAdd(int clotheId);

    int Id = 0;
    LiveRow<SuitCfgManager> Cfg;
    std::vector<int> All;    ///< the pieces, by slot
    std::vector<int> HadId;  ///< those that the player owns
};

}  // namespace Game
