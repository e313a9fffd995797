/*
 * Turns game happenings into analytics events and user properties. The event methods pass a name
 * and parameters to `Log`, either directly or through a helper that also refreshes the user
 * properties, adds the player's state or remembers where a panel was opened from. Small builders
 * give related events the same parameters, so that the steps of a purchase or an ad can be
 * compared. The only state is the table of panel refers, so a panel's showing must be logged
 * before the clicks and purchases that report its refer.
 */
#include "core/services/FirebasePoint.h"

#include <fmt/ranges.h>

#include <map>

#include "core/Prelude.h"
#include "engine/services/Reporting.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {
namespace {

using std::string;
using std::to_string;

// These are keys of the refer table. Code that calls `CatchPanelRefer` or `GetPanelRefer` for one
// of these panels must use the same text.
constexpr const char* ShopPanel = "ShopMediator";
constexpr const char* GiftPanel = "ShopGiftMediator";
constexpr const char* GoldRafflePanel = "RaffleGoldMediator";

// Holds the latest refer for each panel. `PerRun` supplies the one instance that `CatchPanelRefer`
// writes and `GetPanelRefer` reads.
struct PanelRefers {
    std::map<string, string> _panelShowReferDic;
};

string Level() {
    return to_string(PlayerMatchInfo::CurrentLevelId());
}

// Gives the amount as text, which user properties need. An event parameter built from it is
// therefore text as well, not a number.
string Balance(ResourceType type) {
    return to_string(PlayerResourceInfo::GetResource(type));
}

void SetProperty(const string& name, const string& value) {
    Service<Analytics>().SetUserProperty(name, value);
}

void Log(const string& event, const EventParameters& parameters = {}) {
    Service<Analytics>().LogEvent(event, parameters);
}

/// For the events around which level and balances change.
void LogAndRefresh(const string& event, const EventParameters& parameters = {}) {
    // The event goes out before the properties are refreshed. The new level and balances are thus
    // set for what is logged after it.
    Log(event, parameters);
    FirebasePoint::SetUserProperty();
}

/// The ads' events carry the player's state themselves.
void LogAd(const string& event, EventParameters parameters) {
    // `parameters` is taken by value because it is extended here. The ad's own entries stay in
    // front; of the three added, life and level are text while gold keeps the type that
    // `GetResource` returns.
    parameters.insert(parameters.end(), {{"player_life", Balance(ResourceType::Power)},
                                         {"player_gold", PlayerResourceInfo::GetResource(ResourceType::Gold)},
                                         {"player_match_level", Level()}});
    Log(event, parameters);
}

void LogPanelShown(const string& event, const string& panelName, const string& refer) {
    // Stores the refer first, so that later events of the same panel can report it through
    // `ReferOf` without being told it again.
    FirebasePoint::CatchPanelRefer(panelName, refer);
    LogAndRefresh(event, {{"refer", refer}});
}

// If the panel has not been shown in this run, the parameter is still sent, with an empty refer.
EventParameter ReferOf(const string& panelName) {
    return {"refer", FirebasePoint::GetPanelRefer(panelName)};
}

EventParameters AdStep(const string& adSpace, const string& network) {
    return {{"ad_space", adSpace}, {"ad_network_name", network}};
}

EventParameters AdFailure(const string& adSpace, int code, const string& network) {
    return {{"ad_space", adSpace}, {"ad_fail_info", code}, {"ad_network_name", network}};
}

// Win, fail and quit all use this set, so the three outcomes differ only in the event's name. A
// field added here reaches all of them.
EventParameters MatchEnd(const MatchReport& report) {
    return {{"match_start_type", report.matchStartType},          {"match_moves_target", report.matchMovesTarget},
            {"match_moves_left", report.matchMovesLeft},          {"match_moves_add", report.matchMovesAdd},
            {"match_moves_add_times", report.matchMovesAddTimes}, {"match_used_items_1", report.matchUsedItems1},
            {"match_used_items_2", report.matchUsedItems2},       {"match_goals_target", report.matchGoalsTarget},
            {"match_goals_left", report.matchGoalsLeft},          {"match_duration", report.matchDuration}};
}

// The price is in gold and stays a number, unlike the price in `ItemsPurchase`, which is sent as
// text.
EventParameters MovesPurchase(const string& productId, int productValue, int price) {
    return {{"product_id", productId},
            {"product_value", productValue},
            {"purchase_type", "gold"},
            {"purchase_value", price}};
}

// The refer is not passed in but read from the shop panel's last showing. After
// `ShowShopItems("home")`, a gold purchase reports "home". The price is text and is sent just as
// the caller gives it.
EventParameters GoldPurchase(const string& productId, int productValue, const string& price) {
    return {ReferOf(ShopPanel),
            {"product_id", productId},
            {"product_value", productValue},
            {"purchase_type", "paid"},
            {"purchase_value", price}};
}

// The refer comes from the caller, not from the table. Product 7 at a price of 300 is sent as "7"
// and "300", while `product_value` stays a number.
EventParameters ItemsPurchase(const string& refer, int productId, int productValue, const string& position, int price) {
    return {{"refer", refer},
            {"product_id", to_string(productId)},
            {"product_value", productValue},
            {"product_position", position},
            {"purchase_type", "gold"},
            {"purchase_value", to_string(price)}};
}

EventParameters Reward(const string& source, const string& id, int value) {
    return {{"reward_source", source}, {"reward_id", id}, {"reward_value", value}};
}

// The balance is read when the event is logged. Whether it includes `coinNum` depends on whether
// the caller has already added the coins.
EventParameters Harvest(int coinNum) {
    return {{"player_skin_coin", Balance(ResourceType::Diamond)}, {"skin_coin", to_string(coinNum)}};
}

}  // namespace

// The ad space is a number here and becomes text, so that `ad_space` has the same type as in the
// other ad events.
void FirebasePoint::ADClickShowAds(int adSpace) {
    LogAd("click_button_for_ad", {{"ad_space", to_string(adSpace)}});
}

void FirebasePoint::DisplayAdsOK(const string& adSpace, const string& adNetworkName) {
    LogAd("ad_display_ok", AdStep(adSpace, adNetworkName));
}

void FirebasePoint::DisplayAdsFail(const string& adSpace, int adFailInfo, const string& adNetworkName) {
    LogAd("ad_display_fail", AdFailure(adSpace, adFailInfo, adNetworkName));
}

void FirebasePoint::LoadAdsFail(const string& adSpace, int adFailInfo, const string& adNetworkName) {
    LogAd("ad_load_fail", AdFailure(adSpace, adFailInfo, adNetworkName));
}

void FirebasePoint::HideAds(const string& adSpace, const string& adNetworkName) {
    LogAd("ad_hide_ok", AdStep(adSpace, adNetworkName));
}

// The entries of `AdStep` with the revenue added, which is sent as a number.
void FirebasePoint::ShowAdsSuccessful(const string& adSpace, const string& adNetworkName, double adRevenue) {
    LogAd("ad_play_ok", {{"ad_space", adSpace}, {"ad_network_name", adNetworkName}, {"ad_revenue", adRevenue}});
}

void FirebasePoint::RewardedAdloandingSuccessful(const string& adSpace, const string& adNetworkName) {
    LogAd("player_received_reward", AdStep(adSpace, adNetworkName));
}

void FirebasePoint::ClickAdsLink(const string& adSpace, const string& adNetworkName) {
    LogAd("click_ad_link", AdStep(adSpace, adNetworkName));
}

// The refer goes into this event only; it is not kept for later ones.
void FirebasePoint::LogEventClickMatch(const string& refer) {
    LogAndRefresh("click_match", {{"refer", refer}});
}

void FirebasePoint::LogEventStartMatch(const string& matchStartType, int matchMovesTarget,
                                       const string& matchUsedItems1, const string& matchGoalsTarget) {
    LogAndRefresh("start_match", {{"match_start_type", matchStartType},
                                  {"match_moves_target", matchMovesTarget},
                                  {"match_used_items_1", matchUsedItems1},
                                  {"match_goals_target", matchGoalsTarget}});
}

void FirebasePoint::LogEventMatchWin(const MatchReport& report) {
    LogAndRefresh("match_win", MatchEnd(report));
}

void FirebasePoint::LogEventMatchFail(const MatchReport& report) {
    LogAndRefresh("match_fail", MatchEnd(report));
}

void FirebasePoint::LogEventMatchQuit(const MatchReport& report) {
    LogAndRefresh("match_quit", MatchEnd(report));
}

void FirebasePoint::ShowPurchaseMoves() {
    LogAndRefresh("show_purchase_moves");
}

void FirebasePoint::StartPurchaseMove(const string& productId, int productValue, int purchaseValue) {
    LogAndRefresh("start_purchase_moves", MovesPurchase(productId, productValue, purchaseValue));
}

void FirebasePoint::PurchaseMoveSuccess(const string& productId, int productValue, int purchaseValue) {
    LogAndRefresh("purchase_moves_ok", MovesPurchase(productId, productValue, purchaseValue));
}

// Sets the level it is given. The next `SetUserProperty` replaces it with the level from
// `PlayerMatchInfo`.
void FirebasePoint::PlayerUpdateMatchLevel(const string& currentLevel) {
    SetProperty("player_match_level", currentLevel);
}

// Does not refresh the user properties; the event carries the level and the diamond balance
// itself.
void FirebasePoint::ShopGoShop(const string& refer) {
    Log("go_shop", {{"match_level", Level()}, {"player_cash", Balance(ResourceType::Diamond)}, {"refer", refer}});
}

// Reports only what the caller passes, so `matchLevel` and `cashCount` must be right for the
// moment of spending.
void FirebasePoint::ShopSpendCash(const string& matchLevel, const string& productID, const string& productName,
                                  const string& cashCount, const string& refer) {
    Log("spend_cash", {{"match_level", matchLevel},
                       {"product_id", productID},
                       {"product_name", productName},
                       {"cash_count", cashCount},
                       {"refer", refer}});
}

void FirebasePoint::ShowShopGold(const string& refer) {
    LogPanelShown("show_shop_gold", ShopPanel, refer);
}

// Shares its key with `ShowShopGold`. Whichever of the two was logged last decides the refer of
// the gold purchases that follow.
void FirebasePoint::ShowShopItems(const string& refer) {
    LogPanelShown("show_shop_items", ShopPanel, refer);
}

// Does not store its refer, so gold purchases go on reporting that of the shop panel.
void FirebasePoint::ShowPurchaseGold(const string& refer) {
    LogAndRefresh("show_purchase_gold", {{"refer", refer}});
}

// Takes the product as a number, while the success and failure events take text. The conversion
// makes 5 here match "5" there.
void FirebasePoint::StartPurchaseGold(int productId, int productValue, const string& purchaseValue) {
    LogAndRefresh("start_purchase_gold", GoldPurchase(to_string(productId), productValue, purchaseValue));
}

void FirebasePoint::PurchaseGoldSuccess(const string& productId, int productValue, const string& purchaseValue) {
    LogAndRefresh("purchase_gold_ok", GoldPurchase(productId, productValue, purchaseValue));
}

void FirebasePoint::PurchaseGoldFail(const string& productId, int productValue, const string& purchaseValue,
                                     const string& failInfo) {
    EventParameters parameters = GoldPurchase(productId, productValue, purchaseValue);
    // Follows the five entries that the start and success events have too, so a failure can be
    // compared with them.
    parameters.push_back({"purchase_fail_info", failInfo});
    LogAndRefresh("purchase_gold_fail", parameters);
}

// Logs that the purchase view was shown, not a purchase. The purchase itself is logged by
// `StartPurchaseItems` and `PurchaseItemsSuccess`.
void FirebasePoint::PurchaseShopItems(const string& refer, int productId, int productValue) {
    LogAndRefresh("show_purchase_items",
                  {{"refer", refer}, {"product_id", to_string(productId)}, {"product_value", productValue}});
}

void FirebasePoint::StartPurchaseItems(const string& refer, int productId, int productValue, const string& productPos,
                                       int purchaseValue) {
    LogAndRefresh("start_purchase_items", ItemsPurchase(refer, productId, productValue, productPos, purchaseValue));
}

void FirebasePoint::PurchaseItemsSuccess(const string& refer, int productId, int productValue, const string& productPos,
                                         int purchaseValue) {
    LogAndRefresh("purchase_items_ok", ItemsPurchase(refer, productId, productValue, productPos, purchaseValue));
}

// Reports the refer that `ShowLXGiftbagPanel` stored last.
void FirebasePoint::LXGiftbagClick() {
    LogAndRefresh("click_money_m2hrlx", {ReferOf(GiftPanel)});
}

void FirebasePoint::ShowLXGiftbagPanel(const string& refer) {
    LogPanelShown("show_money_m2hrlx", GiftPanel, refer);
}

void FirebasePoint::GoldRaffleClick() {
    LogAndRefresh("click_coin_m2clothes", {ReferOf(GoldRafflePanel)});
}

void FirebasePoint::ShowGoldRaffle(const string& refer) {
    LogPanelShown("show_coin_m2clothes", GoldRafflePanel, refer);
}

// Has the same refer as the click before it, unless `ShowGoldRaffle` has stored another in
// between.
void FirebasePoint::GoldRaffleResult(const string& islucky) {
    LogAndRefresh("coin_m2clothes_finished", {ReferOf(GoldRafflePanel), {"is_lucky", islucky}});
}

void FirebasePoint::ShowWishPanel() {
    Log("show_wish_panel");
}

// Gold has no item id, so "none" fills the place and the parameters match those of the other
// rewards.
void FirebasePoint::ReceiveRewardGold(const string& rewardSource, int rewardValue) {
    LogAndRefresh("player_reward_gold", Reward(rewardSource, "none", rewardValue));
}

void FirebasePoint::ReceiveRewardItem(const string& rewardSource, const string& rewardId, int rewardValue) {
    LogAndRefresh("player_reward_items", Reward(rewardSource, rewardId, rewardValue));
}

void FirebasePoint::ReceiveRewardClothes(const string& rewardSource, int rewardId, int rewardValue) {
    LogAndRefresh("player_reward_clothes", Reward(rewardSource, to_string(rewardId), rewardValue));
}

// The ids and the flag are sent as text: a task finished with an ad has `is_use_ad` "1", any other
// "0".
void FirebasePoint::TaskDailyComplete(int taskType, int taskId, bool userAd) {
    Log("daily_task_ok", {{"task_type", to_string(taskType)},
                          {"task_id", to_string(taskId)},
                          {"is_use_ad", userAd ? "1" : "0"},
                          {"match_level", Level()}});
}

void FirebasePoint::TaskMainComplete(int taskId) {
    Log("main_task_run", {{"task_id", to_string(taskId)}, {"match_level", Level()}});
}

// The level comes from the caller and is sent as a number, whereas `TaskMainComplete` reads the
// current one and sends text.
void FirebasePoint::FinishRoomTask(int taskId, int matchLevel) {
    Log("room_task_ok", {{"task_id", taskId}, {"match_level", matchLevel}});
}

void FirebasePoint::OpenRoomTaskView() {
    Log("click_room_task_panel");
}

void FirebasePoint::BeignnerTutorialTrigger(int btCfgId) {
    Log("game_tutorial_start", {{"task_id", to_string(btCfgId)}});
}

// Uses the same `task_id` text as `BeignnerTutorialTrigger`, by which start and completion can be
// paired.
void FirebasePoint::BeginnerTutorialComplete(int btCfgId) {
    Log("game_tutorial_ok", {{"task_id", to_string(btCfgId)}});
}

// Only logs the refer. A panel whose later events need it must go through `CatchPanelRefer`.
void FirebasePoint::PanelShow(const string& refer) {
    Log("panel_show", {{"refer", refer}});
}

void FirebasePoint::EnterFurnish(const string& refer) {
    Log("click_room", {{"match_level", Level()}, {"refer", refer}});
}

void FirebasePoint::StartFurnish() {
    Log("start_furnish_ok");
}

void FirebasePoint::FurnishComplete() {
    Log("furnish_ok");
}

void FirebasePoint::EnterPlant() {
    Log("start_merge_ok");
}

void FirebasePoint::GenerateMergeSeed() {
    Log("generate_merge_seed");
}

void FirebasePoint::GetMergeCoins(int coinNum) {
    Log("get_merge_coins", Harvest(coinNum));
}

void FirebasePoint::GetTreeCoins(int coinNum) {
    Log("get_tree_coins", Harvest(coinNum));
}

void FirebasePoint::ShowSkinCoinPanel() {
    Log("show_skin_coin_panel");
}

void FirebasePoint::OpenClothesView() {
    Log("click_clothes_room");
}

void FirebasePoint::VisitClothes() {
    Log("visit_clothes");
}

void FirebasePoint::OnClickWearBtn() {
    Log("click_equip_button");
}

void FirebasePoint::OnGetClothesByMatch(const string& clotheId) {
    // The name identifies the event, so it has to stay exactly as spelled: another spelling would
    // be counted as a separate event.
    Log("get_clothes_by_macth", {{"product_id", clotheId}});
}

void FirebasePoint::GoPreciousByclothesroom() {
    Log("go_precious_by_clothesroom");
}

void FirebasePoint::ShowClothesBook() {
    Log("show_clothes_book");
}

void FirebasePoint::OpenRoomStoreView() {
    Log("click_precious_room");
}

void FirebasePoint::ShowPreciousSoom() {
    Log("show_precious_room");
}

void FirebasePoint::GetPrecious(const string& product_id) {
    Log("get_precious", {{"product_id", product_id}});
}

void FirebasePoint::GameInit() {
    Log("game_init");
}

void FirebasePoint::UserLogin(const string& device) {
    Log("login", {{"method", device}});
}

void FirebasePoint::UserSignUp(const string& device) {
    Log("sign_up", {{"method", device}});
}

void FirebasePoint::PlayerSetUserID(const string& userID) {
    Service<Analytics>().SetUserId(userID);
}

void FirebasePoint::SetCampaignId(const string& msg) {
    SetProperty("campaign_id", msg);
}

// Sets a fixed value instead of leaving the property out, so players without a campaign form a
// group of their own.
void FirebasePoint::CampaignIdIsNull() {
    SetCampaignId("unknown");
}

// Runs after each event sent through `LogAndRefresh`, and reads the values afresh each time. The
// property `player_Gold` and the ad events' parameter `player_gold` differ in case and are
// separate names.
void FirebasePoint::SetUserProperty() {
    PlayerUpdateMatchLevel(Level());
    SetProperty("player_life", Balance(ResourceType::Power));
    SetProperty("player_Gold", Balance(ResourceType::Gold));
    SetProperty("player_yurbel", Balance(ResourceType::Yurbel));
}

void FirebasePoint::CatchPanelRefer(const string& panelName, const string& refer) {
    // A later showing of the same panel overwrites the earlier refer; no history is kept.
    PerRun<PanelRefers>()._panelShowReferDic[panelName] = refer;
}

string FirebasePoint::GetPanelRefer(const string& panelName) {
    const auto& refers = PerRun<PanelRefers>()._panelShowReferDic;
    // Looks up with `find`, since `[]` would add an empty entry for each panel that was only asked
    // about.
    const auto found = refers.find(panelName);
    return found == refers.end() ? "" : found->second;
}

// The numbers 3, 1 and 2 give "3_1_2", a single number stands without an underscore, and an empty
// span gives an empty string.
string FirebasePoint::NumberConnectWithUnderLine(std::span<const int> numbers) {
    return fmt::format("{}", fmt::join(numbers, "_"));
}

}  // namespace Game
