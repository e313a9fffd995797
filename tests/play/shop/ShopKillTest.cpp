#include <unistd.h>

#include <filesystem>

#include "ShopFixture.h"
#include "config/EconomyTables.h"
#include "engine/services/NotifyLater.h"
#include "engine/services/Purchases.h"
#include "support/DoomedPlayer.h"
#include "support/FullDisk.h"
#include "support/driver/Treasures.h"
#include "userdata/PlayerAvatarInfo.h"
#include "userdata/PlayerBuildingInfo.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

using Event = GameEventType;

// The moments are dealt out to several tests, which can run side by side.
constexpr int Moments = 120, Shares = 3;
constexpr int KillsOnOneSave = 10;
constexpr int StartGold = 1'000'000, StartDiamonds = 1'000'000;
constexpr int FreeWishes = 1000, WishedDiamonds = 7, DrawnItem = 1020201;

/// One thing that the player pays for, again and again if the game lets them.
struct Deal {
    const char* name;
    /// Begins it. Its effects have to be there, or asked of the store, when this returns.
    std::function<void()> make;
    /// How often the player has got it, by something that no other deal gives.
    std::function<int()> timesGot;
    /// What each time adds to the balances.
    int gold = 0, diamonds = 0;
    /// For money: what the store has to have charged as often.
    std::string product = {};
};

std::function<int()> ItemsBy(int itemId, int eachTime) {
    return [=] { return PlayerPackageInfo::GetItemCount(itemId) / eachTime; };
}

/// As the card does, which takes no touch when it is sold out.
std::function<void()> ForMoney(int id) {
    return [id] {
        const auto limit = ShopProxy::LimitOf(id);
        if (!limit || limit->PurchasingAmount > 0) Shopping::Online([id] { Raise(Event::Shop_BuyAGoods, id, 0, 0); });
    };
}

std::function<void()> ForGold(int id) {
    return [id] {
        const auto row = ShopCfgManager::Instance().GetConfigByID(id);
        Raise(Event::Shop_BuyAGoods, id, row->costType, row->cost);
        Play::Frames(20);
        Play::Press("btn_confirm");
    };
}

void DrawForGold() {
    Raise(Event::Raffle_BuildRaffleGoldMediator);
    Play::Wait(0.4);
    Play::Press("m_btn_raffle");
    Raise(Event::Raffle_CloseRaffleGoldMediator);
}

void WishForFree() {
    if (PlayerFurnishInfo::FreeRaffleCount() > 0) Raise(Event::Raffle_StartRaffle, true);
}

std::function<void()> InRoomStore(int id) {
    return [id] { Raise(Event::RoomStore_BuyGoods, id); };
}

const Deal Deals[] = {
    {"harvest pack", ForMoney(10010009), ItemsBy(1020003, 3), 10000, 1000, "yurbel.pack.harvest"},
    {"breezes", ForGold(1050004), ItemsBy(1020004, 3), -300},
    {"starter pack", ForMoney(10010007), ItemsBy(1020005, 3), 2000, 300, "yurbel.pack.starter"},
    {"gift bag", ForMoney(10010005), [] { return OwnsClothes(10029) ? 1 : 0; }, 2000, 0, "yurbel.pack.blossom"},
    {"gold draw", DrawForGold, ItemsBy(DrawnItem, 1), -200},
    {"free wish", WishForFree, [] { return FreeWishes - PlayerFurnishInfo::FreeRaffleCount(); }, 0, WishedDiamonds},
    {"wellies", InRoomStore(1001), [] { return OwnsClothes(10008) ? 1 : 0; }, 0, -200},
    {"frame", InRoomStore(1015), [] { return PlayerAvatarInfo::HadAAvatarFrame(5040003) ? 1 : 0; }, 0, -300},
    {"swan boat", InRoomStore(1013), [] { return PlayerBuildingInfo::HadSpBuilding(4030124) ? 1 : 0; }, 0, -900},
};

/// What the deals' modules hear when the player starts to play.
void BeginPlay() {
    Shopping::Online([] { Raise(Event::Shop_InitShopData); });
    Treasures::Rig(RaffleType::AD, {.rewardType = {2}, .resourceIds = 1010001, .resourceNum = WishedDiamonds});
    Treasures::Rig(RaffleType::Gold, {.rewardType = {3}, .rewardItems = {DrawnItem}, .itemNum = {1}});
}

/// The books of a store, which outlives the game and has a disk of its own.
struct Ledger {
    struct Charge {
        int deal;
        bool isComplete;
    };
    Charge charges[1000];
    int count;
};

/// Charges at once, and reports in a later frame.
class Store final : public Purchases {
public:
    Store(Ledger& ledger, std::function<void()> charged) : ledger_(ledger), charged_(std::move(charged)) {}

    void Initialise(const std::vector<std::string>&) override {
        NotifyLater(*this, initialised);
        for (int index = 0; index < ledger_.count; ++index) {
            if (!ledger_.charges[index].isComplete) Report(index);
        }
    }
    bool IsAvailable(const std::string&) const override { return true; }
    void Buy(const std::string& productId) override {
        // A player on a fast machine may outrun the kill.
        if (ledger_.count == std::ssize(ledger_.charges)) return Purchases::Buy(productId);
        ledger_.charges[ledger_.count] = {
            static_cast<int>(std::ranges::find(Deals, productId, &Deal::product) - Deals)};
        std::atomic_signal_fence(std::memory_order_release);  // a kill finds the charge whole, or not at all
        Report(ledger_.count++);
        charged_();
    }
    void Complete(const Purchase& purchase) override {
        ledger_.charges[std::stoi(purchase.transactionId)].isComplete = true;
    }

private:
    void Report(int index) {
        NotifyLater(*this, bought, Purchase{Deals[ledger_.charges[index].deal].product, std::to_string(index)});
    }

    Ledger& ledger_;
    std::function<void()> charged_;
};

/// The whole game runs in a process of its own, makes one deal after the other and is killed without warning, again
/// and again on the same folder. After each kill a new start has to find what was paid for, no more and no less.
class ShopKillTest : public EngineTest, public testing::WithParamInterface<int> {
protected:
    /// Step 0 is the start of play; then each deal takes one step to begin and one to settle.
    static constexpr int LastStep = 2 * std::size(Deals);
    /// The first deal is for money.
    static constexpr int StepAfterCharge = 2;

    void KillAgainAndAgain(bool withFullDisk) {
        MakeNewSave();
        player_.MeasureSteps(LastStep, [this] { MakeDeals(-1, 0); });
        int caughtPending = 0;
        for (int kill = 0; kill < Moments / Shares && !HasFailure(); ++kill) {
            const int moment = GetParam() * Moments / Shares + kill;
            SCOPED_TRACE(moment);
            if (kill % KillsOnOneSave == 0) MakeNewSave();
            // The disk fills mostly in one of the first steps, and has room for some of the files or none.
            const int fullFromStep = moment % (moment % 3 == 0 ? LastStep - 1 : 7);
            // However slow the machine is, the first kill falls between a charge and its report.
            waitsOnceCharged_ = kill == 0;
            const bool diskFills = withFullDisk && !waitsOnceCharged_;
            player_.PlayAndKill(waitsOnceCharged_ ? StepAfterCharge : moment, Moments,
                                [&] { MakeDeals(diskFills ? fullFromStep : -1, moment * 37 % 900); });
            caughtPending += Pending() > 0;

            // The next player gets the wreck as it was, so that recovering is killed too.
            const Ledger books = *ledger_;
            CopyFolder("user", "wreck");
            ExpectWhatWasPaidFor();
            EndRun();
            CopyFolder("wreck", "user");
            *ledger_ = books;
        }
        EXPECT_GT(caughtPending, 0);
    }

private:
    void StartGame() {
        NewRun();
        InstallService<Purchases, Store>(*ledger_, [this] { OnCharged(); });
        Play::StartGame();
        Play::WaitFor("btn_startGame");
    }

    void OnCharged() {
        if (!waitsOnceCharged_) return;
        player_.NextStep();
        while (true) pause();
    }

    void MakeNewSave() {
        EndRun();
        std::filesystem::remove_all(DataFolder() + "/user");
        ledger_->count = 0;
        StartGame();
        for (const auto& [type, amount] :
             {std::pair(ResourceType::Gold, StartGold), {ResourceType::Diamond, StartDiamonds}}) {
            PlayerResourceInfo::AddResource(type, amount - PlayerResourceInfo::GetResource(type));
        }
        PlayerFurnishInfo::SetFreeRaffleCount(FreeWishes);
        UserDataManager::Instance().SaveNow();
    }

    void CopyFolder(const std::string& from, const std::string& to) const {
        std::filesystem::remove_all(DataFolder() + "/" + to);
        std::filesystem::copy(DataFolder() + "/" + from, DataFolder() + "/" + to);
    }

    void MakeDeals(int fullFromStep, size_t room) {
        std::optional<FullDisk> disk;
        const auto nextStep = [&] {
            if (player_.NextStep() == fullFromStep) disk.emplace(room);
        };
        StartGame();
        nextStep();
        BeginPlay();
        Settle();
        while (true) {
            for (const Deal& deal : Deals) {
                nextStep();
                deal.make();
                RunFrames();
                nextStep();
                Settle();
            }
        }
    }

    static void Settle() {
        RunFrames(3);
        for (const auto& child : UI::Root::Instance().Children()) {
            if (const auto window = child.As<UI::Window>()) window->HideImmediately();
        }
    }

    int Pending() const {
        return std::ranges::count(ledger_->charges, ledger_->charges + ledger_->count, false,
                                  &Ledger::Charge::isComplete);
    }

    void ExpectWhatWasPaidFor() {
        StartGame();
        BeginPlay();
        Settle();
        EXPECT_EQ(Pending(), 0);

        int gold = StartGold, diamonds = StartDiamonds;
        for (const Deal& deal : Deals) {
            const int times = deal.timesGot();
            gold += times * deal.gold;
            diamonds += times * deal.diamonds;
            if (deal.product.empty()) continue;
            EXPECT_EQ(times, std::ranges::count(ledger_->charges, ledger_->charges + ledger_->count, &deal - Deals,
                                                &Ledger::Charge::deal))
                << deal.name;
        }
        EXPECT_EQ(PlayerResourceInfo::GetResource(ResourceType::Gold), gold);
        EXPECT_EQ(PlayerResourceInfo::GetResource(ResourceType::Diamond), diamonds);
    }

    DoomedPlayer player_;
    SharedMemory<Ledger> ledger_;
    bool waitsOnceCharged_ = false;
};

TEST_P(ShopKillTest, NothingIsLostOrDoubled) {
    KillAgainAndAgain(false);
}

TEST_P(ShopKillTest, NothingIsLostOrDoubledOnAFullDisk) {
    KillAgainAndAgain(true);
}

INSTANTIATE_TEST_SUITE_P(Share, ShopKillTest, testing::Range(0, Shares));

}  // namespace
}  // namespace Game
