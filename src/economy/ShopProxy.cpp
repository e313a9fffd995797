/*
 * Sells the shop's goods for gold and for real money, hands over what they contain and counts them
 * against purchase limits. OnBuyAShopGoods splits the two ways. Gold goes through a confirmation
 * to PayGold, while money goes to the IAP tools and returns later as a payback event. Both end in
 * Book, which updates the limit, the daily task and the saved shop data. OnInitShopData has to run
 * first, since it prepares the limit records, which OnServerTime resets when a new day is found.
 */
#include "economy/ShopProxy.h"

#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/PopupManager.h"
#include "economy/RaffleProxy.h"
#include "economy/purchases/IAPTools.h"
#include "economy/shop/Goods.h"
#include "economy/shop/VipManager.h"
#include "engine/base/Console.h"
#include "engine/text/Format.h"
#include "userdata/DailyRenewal.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/StoreHelpers.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

using Event = GameEventType;
using Goods::GoldId;

constexpr int PurchaseTitle = 7010008;
constexpr int ConfirmText = 7010178;
constexpr int NotEnoughGoldText = 7010192;
constexpr int WaitingText = 7010213;

constexpr DailyRenewal DailyLimits{DailyRenewal::Day::Servers, DailyRenewal::Saved::Last,
                                   &ShopDataInfo::LastRefrenshGoodsTime, &ShopDataInfo::SetLastRefrenshGoodsTime};

/// Also for rows that an update has brought. A record whose row has gone stays, since the row may come back.
void AddMissingLimits() {
    const IAPCfgManager& table = IAPCfgManager::Instance();
    for (const auto& limit : ShopDataInfo::GoodsList()) {
        if (!table.GetConfigByID(limit->Id)) Console::Warning("The saved good {} has no IAP row", limit->Id);
    }
    for (const auto& [id, row] : table.TableDataDict()) {
        const ChargeLimitType type{row->limitedType};
        // An existing record keeps its count. Goods without a limit get no record, and LimitOf
        // then returns null for them.
        if (type == ChargeLimitType::Unlimited || ShopProxy::LimitOf(id)) continue;
        // A type that is neither of the two gets a record with nothing but its id. For the known
        // ones a negative limitedNum becomes 0.
        const bool isKnown = type == ChargeLimitType::EveryDay || type == ChargeLimitType::Forever;
        ShopDataInfo::AddShopGoods(
            std::make_shared<ShopData>(isKnown ? ShopData{id, std::max(row->limitedNum, 0), type} : ShopData{id}));
    }
}

/// The row of a good that the player can pay for now. Otherwise none, and the player or the console is told why.
std::shared_ptr<const ShopConfig> AffordableGood(int id, int costNum) {
    const auto row = ShopCfgManager::Instance().GetConfigByID(id);
    if (!row) {
        Console::Error("The Shop table has no row {}", id);
    } else if (PlayerResourceInfo::GetResource(ResourceType::Gold) < costNum) {
        CommonMethods::ShowMiddleTips(NotEnoughGoldText);
        return nullptr;
    }
    return row;
}

// The rewards are received and saved before the window is raised, so the window only shows what
// the player already has.
void ReceiveAndShow(const std::vector<RewardItem>& rewards) {
    if (rewards.empty()) return;
    for (const RewardItem& reward : rewards) reward.Receive();
    UserDataManager::Instance().SerializeAllUserDatas(true);
    Raise(Event::UICommon_ShowRewardWindow, rewards, RewardShowType::Normal);
}

void GrantClothesBag(const IAPConfig& row) {
    std::vector<RewardItem> shown = Goods::ClothesOf(row);
    std::vector<int> missing;
    // Works on the list in place, so that the window shows what was really given. With pieces 11,
    // 12 and 13, of which 12 is owned, missing becomes 11 and 13, and the entry of 12 turns into
    // its exchange, which is received at once.
    for (RewardItem& piece : shown) {
        if (!PlayerClothesInfo::Owns(piece.Id)) {
            missing.push_back(piece.Id);
        } else {
            piece = RaffleProxy::Find()->ExchangeFor(piece.Id);
            piece.Receive();
        }
    }
    // emplace_back returns the element just added, so each resource is listed and received in one
    // step.
    for (const RewardItem& resource : Goods::ResourcesOf(row)) shown.emplace_back(resource).Receive();
    if (shown.empty()) return;
    // The missing pieces were not received in the loop. They are added here, all by one event.
    Raise(Event::ClothesChange_AddClothesMute, missing);
    Raise(Event::UICommon_ShowRewardWindow, shown, RewardShowType::GiftBagClothes);
}

void ChargeReward(const IAPConfig& row) {
    const Goods::Kind kind{row.rewardType};
    if (Goods::HoldsClothes(kind)) return GrantClothesBag(row);
    // A pack differs only in this report. It is paid out below like the other kinds without
    // clothes.
    if (kind == Goods::Kind::Pack) {
        FirebasePoint::ReceiveRewardItem("gold_pack", "mixed", static_cast<int>(row.itemId.size()));
    }
    std::vector<RewardItem> rewards = Goods::ItemsOf(row.itemId, row.itemNum);
    // Items and resources are joined into one list, so that one save and one window cover both.
    std::ranges::move(Goods::ResourcesOf(row), std::back_inserter(rewards));
    ReceiveAndShow(rewards);
}

/// What follows every purchase.
void Book(int id, bool countsAgainstLimit) {
    // A good without a record skips this and still counts for the daily task. With 3 purchases
    // left, a counted one leaves 2. An uncounted one changes nothing, but the views are told all
    // the same.
    if (const auto limit = ShopProxy::LimitOf(id)) {
        if (countsAgainstLimit) ShopDataInfo::SetGoodsItemPurchasingCount(id, limit->PurchasingAmount - 1);
        Raise(Event::Shop_UpdateAGoodsInfo, limit);
    }
    Raise(Event::Task_UpdateTaskDailyProgress, TaskDailyType::BuyInShop, 1);
    UserDataManager::Instance().SerializeShopData();
}

}  // namespace

ShopProxy::ShopProxy() : Proxy(NAME), _androidIAPTools(MakeOwn<IAPTools>()) {}

ShopProxy::~ShopProxy() = default;

void ShopProxy::OnRegister() {
    subscriptions_.Add(Event::Shop_InitShopData, Bind(this, &ShopProxy::OnInitShopData));
    subscriptions_.Add(Event::GameraControl_SynServerTimeComplete, Bind(this, &ShopProxy::OnServerTime));
    subscriptions_.Add(Event::Shop_BuyAGoods, Bind(this, &ShopProxy::OnBuyAShopGoods));
    subscriptions_.Add(Event::Shop_AndroidPayBack, Bind(this, &ShopProxy::OnAndroidPayBack));
    subscriptions_.Add(Event::Shop_ApplePayBack, Bind(this, &ShopProxy::OnApplePayBack));
}

int ShopProxy::GetItemCount(const IAPConfig& row, int id) {
    const bool isItem = StoreHelpers::Contains(row.itemId, id);
    // The items take precedence over the resources. With resourceId {5, 1} and resourceNum {100,
    // 20}, an id of 1 that is no item has index 1 and gives 20. If neither list holds the id, the
    // index is the size of the list, and the answer is left to Goods::At.
    const std::vector<int>& ids = isItem ? row.itemId : row.resourceId;
    return Goods::At(isItem ? row.itemNum : row.resourceNum, std::ranges::find(ids, id) - ids.begin());
}

std::shared_ptr<ShopData> ShopProxy::LimitOf(int id) {
    const auto found = std::ranges::find(GoodsList(), id, &ShopData::Id);
    return found == GoodsList().end() ? nullptr : *found;
}

void ShopProxy::OnInitShopData() {
    if (const auto row = StuffCfgManager::Instance().GetConfigByID(SysStuffIdDefine::SHOP_GIFT_lEFT)) {
        GIFT_LEFT_DAYS = row->config1;
    }
    // The order matters: the saved records are renewed first, then records for new rows are added,
    // and open purchases are resumed last, so that a payback finds its limit in Book.
    OnServerTime();
    AddMissingLimits();
    _androidIAPTools->ResumeOpenPurchases();
}

OfferTime ShopProxy::GiftTime() const {
    // Built anew on each call, so that it takes the GIFT_LEFT_DAYS that OnInitShopData has read
    // from the table.
    return {&ShopDataInfo::GiftBagEndTime, &ShopDataInfo::SetGiftBagEndTime, GIFT_LEFT_DAYS};
}

void ShopProxy::OnServerTime() {
    if (!DailyLimits.Renew()) return;
    // A purchase begun before the renewal may be paid after it. The flag keeps
    // ChargeGoodsItemSucess from charging it to the new day's limit.
    isBuyingOfYesterday_ = _androidIAPTools->IsBuying();
    for (const auto& limit : ShopDataInfo::GoodsList()) {
        limit->Reset();
        Raise(Event::Shop_UpdateAGoodsInfo, limit);
    }
}

void ShopProxy::RecordLXGiftEndTime() {
    GiftLeftTime = GiftTime().Open();
}

void ShopProxy::OnBuyAShopGoods(int id, int costType, int costNum) {
    costType == GoldId ? OfferForGold(id, costNum) : BuyForMoney(id);
}

void ShopProxy::OfferForGold(int id, int costNum) {
    const auto row = AffordableGood(id, costNum);
    if (!row) return;
    // Nothing is paid until the box is confirmed. The id and the price are bound instead of the
    // row, which PayGold looks up again.
    PopupManager::Instance().ShowCommonBoxWindow(PurchaseTitle,
                                                 Format(CommonMethods::ClientString(ConfirmText), costNum, row->name),
                                                 true, Bind(this, &ShopProxy::PayGold, id, costNum), {}, {},
                                                 /*pays=*/true);
}

void ShopProxy::PayGold(int id, int costNum) {
    const auto row = AffordableGood(id, costNum);  // the gold may have gone while the box was open
    if (!row) return;
    FirebasePoint::ShopSpendCash(std::to_string(PlayerMatchInfo::CurrentLevelId()), std::to_string(id), row->name,
                                 std::to_string(costNum), "shop");
    FirebasePoint::PurchaseItemsSuccess("shop", Goods::At(row->itemId, 0), Goods::At(row->num, 0), "match", costNum);
    BuyGoodsItemSucess(*row);
    Raise(Event::MainView_ReduceUserResource, ResourceType::Gold, costNum);
}

void ShopProxy::BuyGoodsItemSucess(const ShopConfig& row) {
    std::vector<RewardItem> rewards = Goods::ItemsOf(row.itemId, row.num);
    // Unlike the items, a Shop row has a single resource. A 0 in either field means that there is
    // none.
    if (row.resourceId != 0 && row.resourceNum != 0) rewards.emplace_back(row.resourceId, row.resourceNum);
    // Read before the number of first charges is reduced below, so that this purchase still gets
    // the bonus.
    const double factor = VipManager::Instance().FirstChargeAddation();
    // The cast drops the fraction: a factor of 1.5 turns a count of 5 into 7.
    for (RewardItem& reward : rewards) reward.Count = static_cast<int>(factor * reward.Count);
    ReceiveAndShow(rewards);
    VipManager::Instance().ReduceFirstChargeTimes(1);
    // Only special goods use up a limit here.
    Book(row.id, GoodsType{row.type} == GoodsType::SpecialGoods);
}

void ShopProxy::BuyForMoney(int id) {
    if (id == 0) return;
    const auto row = IAPCfgManager::Instance().GetConfigByID(id);
    if (!row) return Console::Error("找不到对应Id:{0}的商品", id);
    if (Goods::HoldsGold(*row))
        FirebasePoint::StartPurchaseGold(GoldId, GetItemCount(*row, GoldId), Goods::Price(*row));
    // Shown before the purchase starts, since the payback event is what closes it. The other way
    // round, a quick answer would leave the window standing.
    Raise(Event::Shop_ShowRequestTipsWindow, WaitingText);
    // With no purchase under way, a flag left from the renewal is out of date. With one under way
    // it is kept, because it belongs to that purchase.
    if (!_androidIAPTools->IsBuying()) isBuyingOfYesterday_ = false;
    _androidIAPTools->BuyProductByID(row->AndroidKey);
}

void ShopProxy::OnAndroidPayBack(const std::string& productId, bool success, const std::string& info) {
    // While an older purchase is reported, the player goes on waiting for the present one.
    if (!_androidIAPTools->IsBuying()) Raise(Event::UICommon_CloseRequestTipsWindow);
    const auto row = Goods::OfProduct<IAPCfgManager>(&IAPConfig::AndroidKey, productId);
    if (!row) return;
    // Success returns here, so the line below reports failures alone. A failed purchase may hold
    // no gold, in which case GetItemCount finds the id in neither list.
    if (success) return ChargeGoodsItemSucess(*row);
    FirebasePoint::PurchaseGoldFail(productId, GetItemCount(*row, GoldId), Goods::Price(*row), info);
}

void ShopProxy::OnApplePayBack(const std::string& productId, int code, int /*iapOrsub*/, int /*subCount*/) {
    const auto row = Goods::OfProduct<IAPCfgManager>(&IAPConfig::IosKey, productId);
    // Code 0 counts as paid. Any other code, and a product without a row, ends here without a
    // reward.
    if (row && code == 0) ChargeGoodsItemSucess(*row);
}

void ShopProxy::ChargeGoodsItemSucess(const IAPConfig& row) {
    ShopDataInfo::AddPurchasedGift(row.id);
    if (row.id == LX_GIFT_BAG_ID) {
        // The entrance is hidden and the bag closed before ChargeReward raises the reward window.
        Raise(Event::MainView_SpecialEntranceVisible, SpecialEntranceType::ShopGiftBag, false);
        Raise(Event::Shop_CloseGiftBagMediator);
    }
    if (Goods::HoldsGold(row)) {
        FirebasePoint::PurchaseGoldSuccess(row.AndroidKey, GetItemCount(row, GoldId), Goods::Price(row));
    }
    ChargeReward(row);
    // Read and cleared in one step, so that it excuses one purchase and not the next.
    const bool isOfYesterday = std::exchange(isBuyingOfYesterday_, false);
    // A daily good bought before the renewal is not counted: with a limit of 1, the new day still
    // has its 1 left. A good with a limit for ever is counted in either case.
    Book(row.id, !isOfYesterday || ChargeLimitType{row.limitedType} != ChargeLimitType::EveryDay);
}

}  // namespace Game
