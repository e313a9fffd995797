#include "wardrobe/ClothesChangeProxy.h"

#include "core/services/FirebasePoint.h"
#include "core/ui/PopupManager.h"
#include "core/ui/reddot/RedDotManager.h"
#include "engine/base/Console.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/StoreHelpers.h"
#include "userdata/UserDataManager.h"
#include "wardrobe/ClothesChangeHelper.h"

namespace Game {
namespace {

using Event = GameEventType;
using Self = ClothesChangeProxy;
using StoreHelpers::Contains;
using enum WearPart;

constexpr WearPart WearParts[] = {Hair, Suit, Coat, Pants, Shoes, Hand};

void Save() {
    UserDataManager::Instance().SerializeAllUserDatas(true);
}

}  // namespace

void ClothesChangeProxy::OnRegister() {
    subscriptions_.Add(Event::ClothesChange_AddClothe, Bind(this, &Self::OnAddClothe, AddClothesWinodwFrom::Null));
    subscriptions_.Add(Event::ClothesChange_AddClotheWithFrom, Bind(this, &Self::OnAddClothe));
    subscriptions_.Add(Event::ClothesChange_AddClothesMute, Bind(this, &Self::OnAddClothesMute));
    subscriptions_.Add(Event::ClothesChange_SetCurWear, Bind(this, &Self::OnSetClothes));
    subscriptions_.Add(Event::ClothesCollect_TakeBrandReward, Bind(this, &Self::OnTakeCollectReward));
    subscriptions_.Add(Event::ClothesCollect_SuitComplete, Bind(this, &Self::OnSuitComplete));
    subscriptions_.Add(Event::ClothesCollect_RemoveSuitRp, Bind(this, &Self::OnRemoverSuitRedPoint));
    for (const auto& [id, row] : BrandCfgManager::Instance().TableDataDict()) {
        _brandDatasList.push_back(std::make_shared<BrandData>(id));
    }
}

const std::map<WearPart, ClothesChangeProxy::Rack>& ClothesChangeProxy::ClothesDataDic() {
    if (!_clothesDataDic.empty()) return _clothesDataDic;
    for (const WearPart part : WearParts) _clothesDataDic.try_emplace(part);
    for (const auto& [id, row] : ClothesCfgManager::Instance().TableDataDict()) {
        const ClotheData piece(row, PlayerClothesInfo::Owns(id));
        Rack& rack = _clothesDataDic[piece.WearPart];
        rack.all.push_back(piece);
        if (piece.Had) rack.owned.push_back(piece);
    }
    return _clothesDataDic;
}

const Outfit& ClothesChangeProxy::CurWearDic() {
    if (!_curWearDic.empty()) return _curWearDic;
    for (const int id : PlayerClothesInfo::CurWear()) {
        if (const auto row = ClothesCfgManager::Instance().GetConfigByID(id)) _curWearDic[WearPart(row->type)] = id;
    }
    for (const WearPart part : WearParts) _curWearDic.try_emplace(part, 0);
    return _curWearDic;
}

void ClothesChangeProxy::OnSetClothes(const std::vector<int>& ids) {
    Outfit outfit = CurWearDic();
    for (const int id : ids) {
        if (!ClothesChangeHelper::PutOn(outfit, id)) Console::Error("The clothes {} have no row and can't be worn", id);
    }
    PlayerClothesInfo::Wardrobe().CurWear = IdsOf(outfit);
    _curWearDic = std::move(outfit);
    Raise(Event::ClothesChange_UpdateCurWear, ids);
}

void ClothesChangeProxy::OnAddClothe(AddClothesWinodwFrom from, int id) {
    if (!AddClothe(id)) return;
    if (from == AddClothesWinodwFrom::Match) FirebasePoint::OnGetClothesByMatch(std::to_string(id));
    PopupManager::Instance().ShowClohteGetWindow(from, id);
    Save();
}

void ClothesChangeProxy::OnAddClothesMute(const std::vector<int>& ids) {
    for (const int id : ids) AddClothe(id);
    Save();
}

bool ClothesChangeProxy::AddClothe(int id) {
    const auto row = ClothesCfgManager::Instance().GetConfigByID(id);
    if (!row) {
        Console::Error("找不到对应id的clothesCfg---{0}", id);
        return false;
    }
    std::vector<int>& owned = PlayerClothesInfo::Wardrobe().ClothesList;
    if (Contains(owned, id)) {
        Console::Error("已拥有该服装---id:{0}", id);
        return false;
    }
    owned.push_back(id);

    if (const auto rack = _clothesDataDic.find(WearPart(row->type)); rack != _clothesDataDic.end()) {
        if (ClotheData* listed = StoreHelpers::FindBy(rack->second.all, &ClotheData::Id, id)) listed->Had = true;
        rack->second.owned.emplace_back(row, true);
    }
    for (const auto& [suitId, suit] : SuitCfgManager::Instance().TableDataDict()) {
        if (!Contains(suit->clothesId, id)) continue;
        for (const auto& brand : _brandDatasList) {
            if (Contains(brand->Cfg->suitId, suitId)) brand->AddClothe(suitId, id);
        }
    }
    return true;
}

void ClothesChangeProxy::OnTakeCollectReward(int brandId) {
    const BrandData* brand = StoreHelpers::FindBy(_brandDatasList, &BrandData::Id, brandId);
    if (brand && brand->Complete()) {
        PlayerClothesInfo::Wardrobe().TakeBrandRewarLt.push_back(brandId);
        OnAddClothe(AddClothesWinodwFrom::Null, brand->Cfg->rewardID);
    }
    Raise(Event::ClothesCollect_TakeBrandRewardBack);
}

void ClothesChangeProxy::OnSuitComplete(int suitId) {
    PlayerClothesInfo::Wardrobe().SuitRedDotLt.push_back(suitId);
    RedDotManager::Instance().SetRedDotData(RedDotType::ClothesCollect, true);
}

void ClothesChangeProxy::OnRemoverSuitRedPoint(int brandId) {
    const auto brand = BrandCfgManager::Instance().GetConfigByID(brandId);
    if (!brand) return;
    std::vector<int>& unseen = PlayerClothesInfo::Wardrobe().SuitRedDotLt;
    // Only once each: a suit of two brands is listed for both.
    for (const int suitId : brand->suitId) {
        if (const auto listed = std::ranges::find(unseen, suitId); listed != unseen.end()) unseen.erase(listed);
    }
    if (unseen.empty()) RedDotManager::Instance().SetRedDotData(RedDotType::ClothesCollect, false);
}

}  // namespace Game
