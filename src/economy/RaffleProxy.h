#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/Facade.h"
#include "core/module/Proxy.h"
#include "economy/raffle/Jackpot.h"
#include "economy/shop/OfferTime.h"
#include "userdata/RafflePeriod.h"

namespace Game {

/// The rules of the two raffles: their periods, the free wishes, and what a draw grants. `RaffleFacade` registers it
/// for the whole run.
class RaffleProxy final : public Proxy {
public:
    static constexpr const char* NAME = "RaffleProxy";

    static Ref<RaffleProxy> Find() { return MediatorFacadeHelper::GetProxy<RaffleProxy>(NAME); }
    static bool WithinPeriod() { return RafflePeriod::WithinPeriod(); }
    static bool CanGoldRaffle() { return RafflePeriod::CanGoldRaffle(); }

    RaffleProxy();

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

    /// Sets `RaffLeftTime`. The raffle's days begin at the first call.
    void RecordRaffleEndTime();
    /// The same for `GoldRaffleTime`.
    void RecordRaffleGoldEndTime();

    const Jackpot& JackpotOf(RaffleType type) const { return type == RaffleType::AD ? wishes_ : goldDraws_; }
    /// To be asked before a price is taken. Writes a console line when the table has nothing to draw.
    bool CheckCanDraw(RaffleType type) const;

    /// What the last draw has won. It is granted and saved already.
    const Prize& LastPrize() const { return lastPrize_; }
    /// Opens the window of the last one that a panel has played, once.
    void ShowPrize() { std::exchange(showPrize_, {})(); }

    /// What the player gets for a piece that is owned already.
    RewardItem ExchangeFor(int clothesId) const;

    int AwardClotheId = 0;  ///< the piece of the last draw, until the player has seen it
    int RaffLeftTime = 0;   ///< seconds
    int GoldRaffleTime = 0;
    int GoldRaffleNum = 0;  ///< the price of a gold draw

private:
    void OnInitRaffleData();
    void InitRaffleData();
    void InitGoldRaffleData();
    OfferTime WishTime() const;
    OfferTime GoldTime() const;
    void OnServerTime() const;
    Prize Draw(RaffleType type);
    void OnStartRaffle(bool beFree);
    void OnStartGoldRaffle();
    void OnADPlayComplete(ADType type, int argument);
    /// Grants and saves it. The call that it returns tells the player.
    Delegate<> ReceiveReward(Prize prize, RewardShowType showType);
    void OnGetRewardComplete(RaffleType type, int clotheId);

    int RAFFLE_LEFT_DAYS = 5;
    int GOLD_RAFFLE_LEFT = 5;
    int FREE_RAFFLE_COUNT = 1;
    int _exchangeResourceId = 0;
    int _exchangeResourceNum = 0;
    Jackpot wishes_;
    Jackpot goldDraws_;
    Prize lastPrize_;
    Delegate<> showPrize_;
    Subscriptions subscriptions_;
};

}  // namespace Game
