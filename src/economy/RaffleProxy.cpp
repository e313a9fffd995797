/*
 * Draws, grants and announces the prizes of both raffles. A start event leads to CheckCanDraw,
 * Draw and ReceiveReward, which grants the prize at once and returns the call that opens its
 * window. For free and gold draws that call waits in showPrize_ until the panel has played; a wish
 * paid with an ad shows it straight away. When the player has seen the prize, OnGetRewardComplete
 * may bring the panel back. End times and free wishes live in PlayerFurnishInfo.
 */
#include "economy/RaffleProxy.h"

#include "config/SystemTables.h"
#include "config/WardrobeTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/services/FirebasePoint.h"
#include "core/types/Pictures.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/PopupManager.h"
#include "economy/shop/Goods.h"
#include "engine/base/Console.h"
#include "userdata/DailyRenewal.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int WishAgainText = 7010326;

constexpr DailyRenewal FreeWishes{DailyRenewal::Day::Devices, DailyRenewal::Saved::Last,
                                  &PlayerFurnishInfo::LastRaffleResetTime, &PlayerFurnishInfo::SetRaffleResetTime};

// Serves both raffle tables: it gathers the rows without their ids and moves the list into the
// Jackpot.
template <class Manager>
Jackpot JackpotFrom() {
    Jackpot::Rows rows;
    for (const auto& [id, row] : Manager::Instance().TableDataDict()) rows.push_back(row);
    return Jackpot(std::move(rows));
}

}  // namespace

// A missing row leaves the defaults of the header in place. The second row is shared with
// MainViewProxy, which reads its config2.
RaffleProxy::RaffleProxy() : Proxy(NAME) {
    const StuffCfgManager& stuff = StuffCfgManager::Instance();
    if (const auto row = stuff.GetConfigByID(SysStuffIdDefine::RAFFLE_BASE)) {
        _exchangeResourceId = row->config1;
        _exchangeResourceNum = row->config2;
        RAFFLE_LEFT_DAYS = row->config4;
    }
    if (const auto row = stuff.GetConfigByID(SysStuffIdDefine::SHOP_GIFT_lEFT)) {
        GoldRaffleNum = row->config3;
        GOLD_RAFFLE_LEFT = row->config4;
        FREE_RAFFLE_COUNT = row->config5;
    }
}

void RaffleProxy::OnRegister() {
    subscriptions_.Add(Event::Raffle_InitRaffleData, Bind(this, &RaffleProxy::OnInitRaffleData));
    subscriptions_.Add(Event::GameraControl_SynServerTimeComplete, Bind(this, &RaffleProxy::OnServerTime));
    subscriptions_.Add(Event::Raffle_StartRaffle, Bind(this, &RaffleProxy::OnStartRaffle));
    subscriptions_.Add(Event::Raffle_StartGoldRaffle, Bind(this, &RaffleProxy::OnStartGoldRaffle));
    subscriptions_.Add(Event::Ad_OnADPlayComplete, Bind(this, &RaffleProxy::OnADPlayComplete));
    subscriptions_.Add(Event::Raffle_GetRewardComplete, Bind(this, &RaffleProxy::OnGetRewardComplete));
}

void RaffleProxy::OnInitRaffleData() {
    InitRaffleData();
    InitGoldRaffleData();
}

void RaffleProxy::InitRaffleData() {
    wishes_ = JackpotFrom<RaffleCfgManager>();
    // Renewal is tried here as well as on the server's time, so it works whichever of the two
    // comes first.
    OnServerTime();
}

void RaffleProxy::InitGoldRaffleData() {
    goldDraws_ = JackpotFrom<GoldRaffleCfgManager>();
}

OfferTime RaffleProxy::WishTime() const {
    return {&PlayerFurnishInfo::RaffleEndTime, &PlayerFurnishInfo::SetRaffleEndTime, RAFFLE_LEFT_DAYS};
}

OfferTime RaffleProxy::GoldTime() const {
    return {&PlayerFurnishInfo::GoldRaffleEndTime, &PlayerFurnishInfo::SetGoldRaffleEndTime, GOLD_RAFFLE_LEFT};
}

void RaffleProxy::OnServerTime() const {
    // The count is set, not added to: with FREE_RAFFLE_COUNT at 1, a player who still has an
    // unused wish stays at 1.
    if (FreeWishes.Renew()) PlayerFurnishInfo::SetFreeRaffleCount(FREE_RAFFLE_COUNT);
}

void RaffleProxy::RecordRaffleEndTime() {
    // An end time of 0 means that the raffle has not begun, so its first opening brings the free
    // wishes. The test must precede Open, which begins the days.
    if (PlayerFurnishInfo::RaffleEndTime() == 0) PlayerFurnishInfo::SetFreeRaffleCount(FREE_RAFFLE_COUNT);
    RaffLeftTime = WishTime().Open();
}

void RaffleProxy::RecordRaffleGoldEndTime() {
    GoldRaffleTime = GoldTime().Open();
}

bool RaffleProxy::CheckCanDraw(RaffleType type) const {
    if (JackpotOf(type).IsUsable()) return true;
    Console::Error("The table {} has no row that can be drawn",
                   type == RaffleType::AD ? RaffleCfgManager::Name : GoldRaffleCfgManager::Name);
    return false;
}

Prize RaffleProxy::Draw(RaffleType type) {
    Prize prize = JackpotOf(type).Draw();
    // Kept for OnGetRewardComplete; a later draw overwrites it, with 0 if it wins no piece.
    AwardClotheId = prize.clothesId;
    return prize;
}

// With beFree the caller vouches that a free wish is left, and it is used up and saved before the
// draw. Otherwise only the ad starts here, and OnADPlayComplete makes the draw.
void RaffleProxy::OnStartRaffle(bool beFree) {
    if (!CheckCanDraw(RaffleType::AD)) return;
    if (beFree) {
        PlayerFurnishInfo::SetFreeRaffleCount(PlayerFurnishInfo::FreeRaffleCount() - 1);
        UserDataManager::Instance().SerializeFurnishData();
        // The prize is granted in this call; only its window waits for ShowPrize.
        showPrize_ = ReceiveReward(Draw(RaffleType::AD), RewardShowType::Raffle);
        return;
    }
    Raise(Event::Ad_StartToWatchADs, ADType::Raffle, static_cast<int>(ADType::Raffle));
}

void RaffleProxy::OnADPlayComplete(ADType type, int /*argument*/) {
    if (type != ADType::Raffle || !CheckCanDraw(RaffleType::AD)) return;
    // It may come late, while another draw's prize still waits for its window.
    ReceiveReward(Draw(RaffleType::AD), RewardShowType::Raffle)();
}

void RaffleProxy::OnStartGoldRaffle() {
    if (!CheckCanDraw(RaffleType::Gold)) return;
    const Prize prize = Draw(RaffleType::Gold);
    showPrize_ = ReceiveReward(prize, RewardShowType::GoldRaffle);
    // A piece of clothing is reported as 0, a draw without one as 1.
    FirebasePoint::GoldRaffleResult(prize.clothesId != 0 ? "0" : "1");
}

Delegate<> RaffleProxy::ReceiveReward(Prize prize, RewardShowType showType) {
    lastPrize_ = prize;
    if (prize._currentAwardType == AwardType::Clothe) {
        // A clothes prize without a piece wins nothing. Callers invoke the result without testing
        // it, so calling an empty delegate has to do nothing.
        if (prize.clothesId == 0) return {};
        if (!PlayerClothesInfo::Owns(prize.clothesId)) {
            Raise(Event::ClothesChange_AddClothesMute, std::vector{prize.clothesId});
            using From = AddClothesWinodwFrom;
            const From from = showType == RewardShowType::Raffle ? From::Raffle : From::GoldRaffle;
            return Bind(this, [from, id = prize.clothesId] { PopupManager::Instance().ShowClohteGetWindow(from, id); });
        }
        // An owned piece turns into the exchange resource. This goes into the local copy, which is
        // granted and shown below; lastPrize_ was copied earlier and needs its own entry.
        prize._rewards.push_back(ExchangeFor(prize.clothesId));
        // Without the piece's picture, which would keep a package loaded.
        lastPrize_._rewards.emplace_back(_exchangeResourceId, _exchangeResourceNum);
    }
    for (const RewardItem& reward : prize._rewards) reward.Receive();
    // Saves after the grants, so the new balances are included even if the window is never opened.
    UserDataManager::Instance().SerializeAllUserDatas(false);
    return Bind(this,
                [rewards = prize._rewards, showType] { Raise(Event::UICommon_ShowRewardWindow, rewards, showType); });
}

// Without a config row for the piece the reward keeps its amount and merely lacks the replacement
// picture.
RewardItem RaffleProxy::ExchangeFor(int clothesId) const {
    RewardItem reward(_exchangeResourceId, _exchangeResourceNum);
    if (const auto piece = ClothesCfgManager::Instance().GetConfigByID(clothesId)) {
        reward.SetReplaceAward(SmallClothesPicture(piece->iconRes), ClothesPackage);
    }
    return reward;
}

void RaffleProxy::OnGetRewardComplete(RaffleType type, int clotheId) {
    // Cleared even when the next test fails. If piece 12 was won, a call with 12 goes on, while
    // one with 15 stops, as that piece is not from this draw. A clotheId of 0 always goes on.
    const int won = std::exchange(AwardClotheId, 0);
    if (clotheId != 0 && clotheId != won) return;
    // The panel returns only while its raffle can still be played; the tip is for a wish that
    // brought no piece.
    if (type == RaffleType::AD && WithinPeriod()) {
        Raise(Event::Raffle_BuildRaffleMediator);
        if (clotheId == 0) CommonMethods::ShowMiddleTips(WishAgainText);
    } else if (type == RaffleType::Gold && CanGoldRaffle()) {
        Raise(Event::Raffle_BuildRaffleGoldMediator);
        FirebasePoint::ShowGoldRaffle("pop_up");
    }
}

}  // namespace Game
