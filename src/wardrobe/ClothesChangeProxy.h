#pragma once

#include <map>
#include <memory>
#include <vector>

#include "core/events/Subscriptions.h"
#include "core/module/Proxy.h"
#include "userdata/BrandData.h"
#include "userdata/ClotheData.h"
#include "wardrobe/Outfit.h"

namespace Game {

/// What the heroine owns and wears, and how far the brands are collected. It changes `PlayerClothesInfo`, and only on
/// events. The furnishing module registers it, once the save has been loaded, and it lasts for the run.
class ClothesChangeProxy final : public Proxy {
public:
    static constexpr const char* NAME = "ClothesChangeProxy";

    /// The pieces of one slot.
    struct Rack {
        std::vector<ClotheData> all;    ///< in table order
        std::vector<ClotheData> owned;  ///< the same, followed by those gained since the lists were made
    };

    ClothesChangeProxy() : Proxy(NAME) {}

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

    const std::map<WearPart, Rack>& ClothesDataDic();
    /// All six slots, in the order in which they are saved.
    const Outfit& CurWearDic();
    const std::vector<std::shared_ptr<BrandData>>& BrandDataList() const { return _brandDatasList; }

private:
    void OnAddClothe(AddClothesWinodwFrom from, int id);
    void OnAddClothesMute(const std::vector<int>& ids);
    /// False, with a console line, for a piece that is unknown or owned already.
    bool AddClothe(int id);
    void OnSetClothes(const std::vector<int>& ids);
    void OnTakeCollectReward(int brandId);
    void OnSuitComplete(int suitId);
    void OnRemoverSuitRedPoint(int brandId);

    std::map<WearPart, Rack> _clothesDataDic;  // empty until asked for
    Outfit _curWearDic;                        // the same
    std::vector<std::shared_ptr<BrandData>> _brandDatasList;
    Subscriptions subscriptions_;
};

}  // namespace Game
