/*
 * Draws the goods of the room store, sells them for diamonds or watched ads, and hands them over.
 * A finished synchronisation of the server time leads to RefreshGoods, which draws only if the
 * offer is due. A purchase starts in OnBuyRoomStoreGoods and ends in OnPurchaseSucceeded, for
 * diamonds at once and for ads through OnAdCallBack and CountAd. The offer and the ad records live
 * in RoomStoreInfo, and views are told of changes by RoomStore_RefreshGoods.
 */
#include "economy/RoomStoreProxy.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "config/EconomyTables.h"
#include "core/services/FirebasePoint.h"
#include "core/types/RoomStoreTypes.h"
#include "engine/base/Console.h"
#include "engine/base/Random.h"
#include "net/SynServerTime.h"
#include "userdata/DailyRenewal.h"
#include "userdata/PlayerAvatarInfo.h"
#include "userdata/PlayerBuildingInfo.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/RoomStoreInfo.h"
#include "userdata/StillToCome.h"
#include "userdata/UserDataManager.h"

namespace Game::inline Module::inline SpecialShop {
namespace {

using Event = GameEventType;

// The saved time is that of the next renewal, which is why RefreshForAd can make the goods due by
// writing 0.
constexpr DailyRenewal Offer{DailyRenewal::Day::Servers, DailyRenewal::Saved::Next, &RoomStoreInfo::NextRefreshTime,
                             &RoomStoreInfo::SetNextRefreshTime};

bool IsNew(int id) {
    return !RoomStoreProxy::CheckHad(*RoomstoreCfgManager::Instance().GetConfigByID(id));
}

bool IsAskedFor(int id) {
    const auto row = RoomstoreCfgManager::Instance().GetConfigByID(id);
    return RoomStoreItem{row->itemType} == RoomStoreItem::Clothes && StillToCome::AsksForPiece(row->itemId);
}

/// One of those drawn is a piece that a task asks for, or the player might wait for it for weeks. What the player owns
/// already is drawn only when nothing else is left.
void ChooseGoods() {
    std::vector<int> ids;
    for (const auto& [id, row] : RoomstoreCfgManager::Instance().TableDataDict()) {
        // The fixed goods are left out of the draw, since they are put in front of it afterwards
        // and would otherwise appear twice.
        if (std::ranges::count(FixedRoomStoreGoods, id) == 0 && PlayerMatchInfo::HasReached(row->unlockLevel))
            ids.push_back(id);
    }
    Random::Rules().Shuffle(ids);
    // The new goods now come first and the owned ones after them. As the list was shuffled before,
    // both groups are in random order.
    const auto owned = std::ranges::partition(ids, IsNew);
    // The search stops where the owned goods begin, so a piece that the player has already is not
    // preferred.
    const auto askedFor = std::ranges::find_if(ids.begin(), owned.begin(), IsAskedFor);
    // Moved to the front so that the cut below can't drop it. With seven new goods and the piece
    // at index 5, it changes places with the good at index 0.
    if (askedFor != owned.begin()) std::iter_swap(ids.begin(), askedFor);
    if (std::ssize(ids) > DrawnRoomStoreGoods) ids.resize(DrawnRoomStoreGoods);
    ids.insert(ids.begin(), std::begin(FixedRoomStoreGoods), std::end(FixedRoomStoreGoods));

    RecordList<RoomStoreGoodData> goods;
    for (const int id : ids) goods.push_back(std::make_shared<RoomStoreGoodData>(RoomStoreGoodData{.Id = id}));
    RoomStoreInfo::SetCurGoods(std::move(goods));
}

void RefreshGoods() {
    if (!Offer.Renew()) return;
    ChooseGoods();
    Raise(Event::RoomStore_RefreshGoods);
}

void OnRequestRefresh() {
    // A refresh concerns no single good. OnAdCallBack doesn't read the id for this type of ad.
    Raise(Event::Ad_StartToWatchADs, ADType::RoomStoreRefresh, std::numeric_limits<int>::min());
}

/// Saved as due first, so that the ad is not lost if the game ends before the server has answered.
void RefreshForAd() {
    RoomStoreInfo::SetNextRefreshTime(0);
    UserDataManager::Instance().SerializeRoomStoreData();
    SynServerTime::Instance().SynchronousServerTime();
}

// The one place where a bought good is handed over, for both ways of paying. The save follows the
// grant, and the refresh comes last so that views find the good owned.
void OnPurchaseSucceeded(const RoomstoreConfig& row) {
    switch (RoomStoreItem{row.itemType}) {
        case RoomStoreItem::AvatarFrame: PlayerAvatarInfo::AddOrUnlockAnAvatarFrame(row.itemId); break;
        case RoomStoreItem::Clothes:
            Raise(Event::ClothesChange_AddClotheWithFrom, AddClothesWinodwFrom::RoomStore, row.itemId);
            break;
        case RoomStoreItem::Building:
            Raise(Event::ScenePackage_UnlockSceneItem, row.itemId);
            Raise(Event::UICommon_ShowRewardWindow, std::vector{RewardItem(row, 1)}, RewardShowType::Normal);
            break;
    }
    UserDataManager::Instance().SerializeAllUserDatas(false);
    FirebasePoint::GetPrecious(std::to_string(row.id));
    Raise(Event::RoomStore_RefreshGoods);
}

void OnDiamondsBuy(const RoomstoreConfig& row) {
    // A balance equal to the price is enough. With less, nothing is taken and the voucher window
    // opens instead.
    if (PlayerResourceInfo::GetResource(ResourceType::Diamond) < row.buyNum) {
        return Raise(Event::Furnish_ShowFreeVoucherWindow, false, ResourceType::Diamond);
    }
    // Taken before the good is granted, so that the save in OnPurchaseSucceeded comes after both.
    Raise(Event::MainView_ReduceUserResource, ResourceType::Diamond, row.buyNum);
    OnPurchaseSucceeded(row);
}

/// Also for a good that has left the offer while the player was asked.
void OnAdBuy(const RoomstoreConfig& row) {
    // For these goods buyNum counts ads. With a buyNum of 3, a player who has watched 2 gets
    // another ad, and one who has watched 3 gets the error.
    if (RoomStoreInfo::AdsWatchedFor(row.id) >= row.buyNum) return Console::Error("购买错误--Id:{0}", row.id);
    Raise(Event::Ad_StartToWatchADs, ADType::RoomStore, row.id);
}

/// Also for a good that has left the offer while its ad played.
void CountAd(const RoomstoreConfig& row) {
    RoomStoreInfo::AddADRecord({.Id = row.id});
    RoomStoreInfo::SetCurGoods(RoomStoreInfo::CurRoomStoreGoods());  // takes the new count from the record
    UserDataManager::Instance().SerializeRoomStoreData();
    // The ad that reaches the number buys the good: with a buyNum of 3 that is the third. The
    // check for ownership keeps a further ad from granting it again.
    if (RoomStoreInfo::AdsWatchedFor(row.id) >= row.buyNum && !RoomStoreProxy::CheckHad(row))
        return OnPurchaseSucceeded(row);
    Raise(Event::RoomStore_RefreshGoods);
}

}  // namespace

bool RoomStoreProxy::CheckHad(const RoomstoreConfig& row) {
    switch (RoomStoreItem{row.itemType}) {
        case RoomStoreItem::Building: return PlayerBuildingInfo::HadSpBuilding(row.itemId);
        case RoomStoreItem::Clothes: return PlayerClothesInfo::Owns(row.itemId);
        case RoomStoreItem::AvatarFrame: return PlayerAvatarInfo::HadAAvatarFrame(row.itemId);
    }
    // The draw calls this for its candidates too, so a new itemType needs a case here before its
    // rows enter the table.
    throw std::out_of_range(fmt::format("The Roomstore row {} has an unknown itemType", row.id));
}

void RoomStoreProxy::OnRegister() {
    subscriptions_.Add(Event::GameraControl_SynServerTimeComplete, Bind(RefreshGoods));
    subscriptions_.Add(Event::RoomStore_RequestRefreshGoods, Bind(OnRequestRefresh));
    subscriptions_.Add(Event::RoomStore_BuyGoods, Bind(this, &RoomStoreProxy::OnBuyRoomStoreGoods));
    subscriptions_.Add(Event::Ad_OnADPlayComplete, Bind(this, &RoomStoreProxy::OnAdCallBack));
}

int64_t RoomStoreProxy::RestTime() {
    return Offer.SecondsLeft();
}

void RoomStoreProxy::OnBuyRoomStoreGoods(int id) {
    const auto row = RoomstoreCfgManager::Instance().GetConfigByID(id);
    if (!row) return Console::Error("The Roomstore table has no row {}", id);
    // A repeated request for an owned good ends here, before anything is paid.
    if (CheckHad(*row)) return;
    switch (RoomStorePrice{row->buyType}) {
        case RoomStorePrice::Diamonds: return OnDiamondsBuy(*row);
        case RoomStorePrice::Ads: return OnAdBuy(*row);
    }
    throw std::out_of_range(fmt::format("The Roomstore row {} has an unknown buyType", id));
}

void RoomStoreProxy::OnAdCallBack(ADType type, int goodId) {
    if (type == ADType::RoomStoreRefresh) return RefreshForAd();
    if (type != ADType::RoomStore) return;
    if (const auto row = RoomstoreCfgManager::Instance().GetConfigByID(goodId)) CountAd(*row);
}

}  // namespace Game::inline Module::inline SpecialShop
