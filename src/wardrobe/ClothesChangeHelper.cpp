/*
 * Dresses the heroine's skeleton, keeps an outfit free of pieces that exclude each other, and
 * tells where a piece can be had. Ids are looked up in the clothes table, whose row supplies the
 * skin, the slot and the way to get the piece. That way is judged afresh on each call from match
 * progress, the raffle period and the gift bag, so the answer can change between two calls.
 */
#include "wardrobe/ClothesChangeHelper.h"

#include "config/EconomyTables.h"
#include "config/WardrobeTables.h"
#include "core/defines/SysPathDefine.h"
#include "core/types/RoomStoreTypes.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/LentEffect.h"
#include "engine/services/Purchases.h"
#include "engine/text/Format.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/RafflePeriod.h"

namespace Game {
namespace {

using enum ClotheGetType;

// A way that is not in this table has no text, and `GetStringByClotheId` then returns none.
constexpr std::pair<ClotheGetType, int> GetWayTexts[] = {
    {RoomStore, 7010261},   {ClotheGetType::Task, 7010262}, {Buy, 7010319},  {Pass, 7010314},
    {BrandReward, 7010277}, {RaffleReward, 7010299},        {Gold, 7010324},
};
constexpr int OnSaleLaterText = 7010459;

/// Whether this chance, which does not last, is gone. `level` is that of a prize for passing it at the first try.
bool HasEnded(ClotheGetType way, int level) {
    // `level` matters only for `Pass`. Ways that fall to the default never end; `RoomStore` is
    // among them, so `OpenWayTo` can fall back on it without another check.
    switch (way) {
        case Pass: return PlayerMatchInfo::HasReached(level);
        case RaffleReward: return !RafflePeriod::WithinPeriod();
        case Gold: return !RafflePeriod::CanGoldRaffle();
        case Buy: return !GiftBagPeriod::GiftBagCanPurchase() || !Service<Purchases>().TakesMoney();
        default: return false;
    }
}

/// 0 when the treasure shop sells it to everybody.
int LevelThatOpensSaleOf(int id) {
    for (const auto& [rowId, row] : RoomstoreCfgManager::Instance().TableDataDict()) {
        // The item type is checked too, because `itemId` alone could match goods of another kind.
        // The first matching row decides.
        if (RoomStoreItem{row->itemType} == RoomStoreItem::Clothes && row->itemId == id) return row->unlockLevel;
    }
    return 0;
}

}  // namespace

ClothesView ClothesChangeHelper::SetClothesView(const Ref<UI::Graph>& holder, float scale, Vec3 position,
                                                const std::vector<int>& ids) {
    const auto wrapper = ShowLentEffect(fmt::format(SysPathDefine::FURNISH_TEMPLETE_PATH, "nvzhu"), holder);
    if (!wrapper) return {};
    const Ref<SceneObject> heroine = wrapper->Content();
    heroine->SetLocalPosition(position);
    heroine->SetLocalScale({scale, scale, scale});
    const auto skeleton = heroine->FindBelow<SkeletonPlayer>();
    SetClothes(skeleton, ids);
    return {skeleton, wrapper};
}

void ClothesChangeHelper::SetClothes(const Ref<SkeletonPlayer>& skeleton, const std::vector<int>& ids) {
    if (!skeleton) return;
    // Skins add up, so without this the previous clothes would stay on.
    skeleton->ClearSkins();
    for (const int id : ids) {
        const auto row = ClothesCfgManager::Instance().GetConfigByID(id);
        if (row && !skeleton->AddSkin(row->skinName)) Console::Error("找不到--{}--对应皮肤", row->skinName);
    }
    // This skin is added even when `ids` is empty or none of them has a row.
    skeleton->AddSkin("default");
}

bool ClothesChangeHelper::PutOn(Outfit& outfit, int id) {
    const auto row = ClothesCfgManager::Instance().GetConfigByID(id);
    if (!row) return false;
    outfit[WearPart(row->type)] = id;
    ClothesMutexFilter(outfit, id);
    return true;
}

void ClothesChangeHelper::ClothesMutexFilter(Outfit& outfit, int id) {
    const auto row = ClothesCfgManager::Instance().GetConfigByID(id);
    if (!row) return;
    const auto part = WearPart(row->type);
    // Putting on a suit over coat 12 and trousers 14 sets both slots to 0; slots other than these
    // three are never touched.
    if (part == WearPart::Suit) outfit[WearPart::Coat] = outfit[WearPart::Pants] = 0;
    if (part == WearPart::Coat || part == WearPart::Pants) outfit[WearPart::Suit] = 0;
}

ClotheGetType ClothesChangeHelper::OpenWayTo(const ClothesConfig& piece) {
    const auto way = ClotheGetType(piece.geType);
    return HasEnded(way, piece.levelNum) ? RoomStore : way;
}

std::optional<std::string> ClothesChangeHelper::SaleToCome(int id) {
    const int level = LevelThatOpensSaleOf(id);
    if (PlayerMatchInfo::HasReached(level)) return {};
    return Format(CommonMethods::ClientString(OnSaleLaterText), level);
}

std::optional<std::string> ClothesChangeHelper::GetStringByClotheId(int id) {
    const auto row = ClothesCfgManager::Instance().GetConfigByID(id);
    if (!row) return {};
    const ClotheGetType openWay = OpenWayTo(*row);
    // The level text is only for a piece whose open way is the treasure shop. While its first
    // chance lasts, that way is named instead, even if the shop does not sell the piece yet.
    if (const auto later = SaleToCome(id); later && openWay == RoomStore) return later;
    for (const auto& [way, text] : GetWayTexts) {
        if (way == openWay) return Format(CommonMethods::ClientString(text), row->levelNum);
    }
    return {};
}

}  // namespace Game
