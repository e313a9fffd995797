/*
 * Checks what a new day gives back to the player when the device's or the server's clock is right,
 * wrong or put right again. A table lists the daily things, each with a way to use it up and a way
 * to see that it is back. The tests use everything up, move a clock with the game closed, paused
 * or running, and compare the names that came back with those expected. Using up must come before
 * each move, since a thing that was never spent would look like one that had returned.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <ctime>
#include <optional>
#include <random>

#include "core/module/Facade.h"
#include "core/time/TimeHelper.h"
#include "core/ui/CommonMethods.h"
#include "economy/RaffleProxy.h"
#include "economy/ShopProxy.h"
#include "engine/app/Lifecycle.h"
#include "engine/base/Clock.h"
#include "engine/ui/Component.h"
#include "net/SynServerTime.h"
#include "plant/PlantProxy.h"
#include "play/economy/EconomyFixture.h"
#include "services/ADProxy.h"
#include "support/ServerStub.h"
#include "support/driver/Shopping.h"
#include "task/model/RoomTasks.h"
#include "userdata/ADDataInfo.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/RoomStoreInfo.h"
#include "userdata/ShopDataInfo.h"

namespace Game {
namespace {

using testing::ElementsAre;

constexpr double Day = 86'400, Year = 365 * Day;
constexpr int DailyPack = 10010008;

Ref<ADProxy> Ads() {
    return MediatorFacadeHelper::GetProxy<ADProxy>(ADProxy::NAME);
}

/// What a new day brings back, and how a player uses it up.
constexpr struct {
    const char* name;
    // True where the day follows the device's own clock and time zone. The others turn at midnight
    // eight hours ahead of UTC, wherever the device is, and can follow the server's time.
    bool goesByTheDevice;
    void (*useUp)();
    bool (*isBack)();
} Things[] = {
    {"ads", false,
     [] {
         // Clears both the stored record and the proxy's own item, because the check below wants 5
         // from each of them.
         for (const ADData& record : ADDataInfo::ADList()) {
             ADDataInfo::SetAdTimes(record.Id, 0);
             if (const auto item = Ads()->GetADInfo(static_cast<ADType>(record.Id))) item->SetTimes(0);
         }
     },
     [] { return ADDataInfo::GetLeftTimes(8010002) == 5 && Ads()->GetLeftTimes(ADType::RewardGold) == 5; }},
    {"packs", false,
     [] {
         for (const auto& limit : ShopDataInfo::GoodsList()) limit->PurchasingAmount = 0;
     },
     [] {
         return std::ranges::any_of(ShopDataInfo::GoodsList(), [](auto& limit) { return limit->PurchasingAmount; });
     }},
    {"goods", false, [] { RoomStoreInfo::SetCurGoods({}); },
     [] { return !RoomStoreInfo::CurRoomStoreGoods().empty(); }},
    {"tasks", false,
     [] {
         // Counts the other way round from the rest: 1 is used up, and the new day sets it back to
         // 0.
         for (const auto& task : RoomTasks::RoomTaskDatas()) task->Progress = 1;
     },
     [] { return RoomTasks::RoomTaskDatas().front()->Progress == 0; }},
    {"wishes", true, [] { PlayerFurnishInfo::SetFreeRaffleCount(0); },
     [] { return PlayerFurnishInfo::FreeRaffleCount() > 0; }},
};

class DailyThings : public EconomyFixture {
protected:
    enum class Way { Closed, Minimised, ServerOnly };

    DailyThings() {
        // Copies the text, since the pointer from getenv may not outlive a later setenv. An empty
        // optional stands for a variable that was not set, which the destructor must unset again.
        if (const char* zone = std::getenv("TZ")) zoneBefore_ = zone;
    }
    ~DailyThings() override {
        zoneBefore_ ? setenv("TZ", zoneBefore_->c_str(), 1) : unsetenv("TZ");
        // The C library keeps the zone it has read, so each change of TZ needs this call to take
        // effect.
        tzset();
    }

    static void SetTimeZone(const char* zone) {
        setenv("TZ", zone, 1);
        tzset();
    }
    static void Start() {
        Play::StartGame();
        Travel::ThroughLogin();
        Play::Wait(1);
        Open(Event::Raffle_BuildRaffleMediator);
        Travel::CloseWishPanel();
        UseUp();
    }
    static void UseUp() {
        for (const auto& thing : Things) thing.useUp();
    }
    // Keeps the order of the table, so the result can be compared directly with All or with a list
    // written in that order.
    static Lines Back() {
        Lines names;
        for (const auto& thing : Things) {
            if (thing.isBack()) names.emplace_back(thing.name);
        }
        return names;
    }
    static const Lines& All() {
        static const Lines names = [] {
            Lines all;
            for (const auto& thing : Things) all.emplace_back(thing.name);
            return all;
        }();
        return names;
    }
    /// The device's clock jumps while the game is away.
    static void Jump(double seconds, Way way) {
        // Worked out before the game goes away, so the new time is measured from the moment of the
        // call and not from somewhere within the restart.
        const double utc = Clock::UtcMilliseconds() + seconds * 1000;
        if (way == Way::Closed) {
            Play::Restart(Play::Ending::Quit, 0, [=] { Clock::SetVirtualUtc(utc); });
            Travel::ThroughLogin();
        } else {
            Lifecycle::Pause();
            Clock::SetVirtualUtc(utc);
            Lifecycle::Resume();
        }
        Play::Frames(2);
    }

private:
    std::optional<std::string> zoneBefore_;
};

TEST_F(DailyThings, AClockThatWasWrongGivesNothingWhenItIsPutRightAndKeepsNothingBackForLongerThanADay) {
    struct Jumped {
        double seconds;
        bool bringsAllBack;
    };
    // The jumps of a case follow one another, and each case starts where the last one left the
    // clock. After a month ahead and back, one more day must bring everything again, although the
    // wrong clock had already been past that date.
    const std::pair<const char*, std::vector<Jumped>> cases[] = {
        {"a day ahead and back", {{Day, true}, {-Day, false}, {Day, true}}},
        {"a month ahead and back", {{30 * Day, true}, {-30 * Day, false}, {Day, true}}},
        {"ten years ahead and back", {{10 * Year, true}, {-10 * Year, false}, {Day, true}, {Day, true}}},
        {"back by a year", {{-Year, false}, {Day, true}, {Year, true}}},
    };
    Start();
    // POSIX zones carry the opposite sign: UTC+5 lies five hours behind UTC and UTC-8 eight hours
    // ahead.
    for (const char* zone : {"UTC+5", "UTC-8"}) {
        SetTimeZone(zone);
        for (const Way way : {Way::Closed, Way::Minimised}) {
            for (const auto& [name, jumps] : cases) {
                for (const auto& [seconds, bringsAllBack] : jumps) {
                    Jump(seconds, way);
                    EXPECT_EQ(Back(), bringsAllBack ? All() : Lines())
                        << zone << ", " << name << ", " << seconds / Day << " days, " << static_cast<int>(way);
                    UseUp();
                }
            }
        }
    }
}

TEST_F(DailyThings, OffersAndUnlimitedPowerOutliveAStartWithAWrongClock) {
    const struct {
        const char* name;
        double begun;
        // Pairs of a time, counted from the start of the case by a right clock, and the whole days
        // that must then be left.
        std::vector<std::pair<double, int>> daysLeftAt;
    } cases[] = {
        {"behind at one start", 0, {{-Year, 4}, {1.5 * Day, 3}}},
        {"ahead as they began", 10 * Day, {{0, 4}, {12.5 * Day, 2}}},
        {"behind as they began", -Year, {{0, 0}}},
    };
    const auto daysLeft = [] {
        // Recorded again at each look. An offer that has begun must keep its end, or the days
        // would not go down from 4 to 3.
        RaffleProxy::Find()->RecordRaffleEndTime();
        RaffleProxy::Find()->RecordRaffleGoldEndTime();
        ShopProxy::Find()->RecordLXGiftEndTime();
        std::vector<int> days;
        for (const int seconds :
             {RaffleProxy::Find()->RaffLeftTime, RaffleProxy::Find()->GoldRaffleTime, ShopProxy::Find()->GiftLeftTime,
              static_cast<int>(PlayerResourceInfo::UnLimitPowerTime())})
            days.push_back(seconds / static_cast<int>(Day));
        return days;
    };
    Start();
    for (const auto& [name, begun, daysLeftAt] : cases) {
        // Clears all four ends, so that each case begins its offers at its own clock.
        for (const auto set : {&PlayerFurnishInfo::SetRaffleEndTime, &PlayerFurnishInfo::SetGoldRaffleEndTime,
                               &ShopDataInfo::SetGiftBagEndTime, &PlayerResourceInfo::SetUnLimitPowerTime})
            set(0);
        Jump(begun, Way::Closed);
        // 119 hours, an hour short of five days, so that the seconds a start takes cannot move the
        // result across a whole day.
        RewardItem(Hour, 5 * 24 - 1).Receive();
        EXPECT_THAT(daysLeft(), ElementsAre(4, 4, 6, 4)) << name;

        double clock = begun;
        for (const auto& [time, days] : daysLeftAt) {
            // The exchange returns the previous time and stores the new one, so the clock moves by
            // the difference: from -365 days to 1.5 it jumps 366.5. For the case begun at day 10,
            // day 12.5 leaves 59 of 119 hours, which is 2 days.
            Jump(time - std::exchange(clock, time), Way::Closed);
            EXPECT_THAT(daysLeft(), ElementsAre(days, days, days == 0 ? 0 : days + 2, days))
                << name << ", at day " << time / Day;
        }
        // Takes the clock back to where the case found it.
        Jump(-clock, Way::Closed);
    }
}

TEST_F(DailyThings, AServersTimeThatJumpsIsNoBetterThanAClock) {
    ServerStub server;
    // Held before the game starts, so the server's first answer is the one given by hear(0).
    server.HoldAll();
    server.Use();
    Start();
    // The wishes are missing because they go by the device, whose clock does not jump here.
    const Lines online{"ads", "packs", "goods", "tasks"};
    double ahead = 0;
    const auto hear = [&](double seconds, ServerStub::Manner manner = ServerStub::Manner::Normal) {
        // Adds up over the calls: 30 days ahead, then -30 brings the server level again, and one
        // more day counts as a new one.
        ahead += seconds;
        UseUp();
        SynServerTime::Instance().SynchronousServerTime();
        server.AnswerAll(manner, ahead);
        Play::Frames(2);
        return Back();
    };
    hear(0);
    EXPECT_EQ(hear(30 * Day), online);
    EXPECT_EQ(hear(0, ServerStub::Manner::ErrorStatus), Lines()) << "its lead holds while it is away";
    EXPECT_EQ(hear(-30 * Day), Lines());
    EXPECT_EQ(hear(Day), online);
    TakeMessages("");
}

TEST_F(DailyThings, MidnightChangesWhatIsOpenOnTheScreen) {
    // Puts the device eight hours ahead of UTC, so its midnight falls together with that of the
    // other things and one wait covers both.
    SetTimeZone("UTC-8");
    Start();
    const std::tuple<const char*, void (*)(), bool (*)()> windows[] = {
        {"nothing", [] {}, [] { return Back() == All(); }},
        {"the Yurbels", [] { Raise(Event::UICommon_ShowPowerAlertWindow, Yurbel); },
         [] { return Play::Texts("btn_adGetYurbel/m_count") == Lines{"2/2"}; }},
        {"the free gold", [] { Raise(Event::Furnish_ShowFreeVoucherWindow, false, Gold); },
         [] { return Play::Find("btn_goldAd")->IsEnabled(); }},
        {"the shop", [] { Shopping::Open(); },
         [] { return Shopping::Card(DailyPack)->IsTouchable() && Shopping::Card(Shopping::AdCard)->IsTouchable(); }},
        {"the wishing well", [] { Raise(Event::Raffle_BuildRaffleMediator); },
         [] { return Play::Texts("m_btnraffle").at(0) == CommonMethods::ClientString(7010325); }},
    };
    for (const auto& [name, open, showsTheNewDay] : windows) {
        // Stops 10 seconds before midnight. The window opens while all is used up, and the 1 and
        // 10 seconds of waiting carry it past midnight, so it has to change without being opened
        // again.
        Play::Pause(static_cast<double>(TimeHelper::TimeStamp24() - TimeHelper::TimeStamp()) - 10);
        UseUp();
        open();
        Play::Wait(1);
        EXPECT_FALSE(showsTheNewDay()) << name;
        Play::Wait(10);
        EXPECT_TRUE(showsTheNewDay()) << name;
        EXPECT_EQ(Back(), All()) << name;
        // Gets rid of the open window before the next one is tried.
        Play::Restart();
        Travel::ThroughLogin();
        Play::Wait(1);
    }
}

TEST_F(DailyThings, ARandomWalkOfTheClockGivesOnlyWhatPassedDaysDo) {
    Start();
    double unlimitedUntil = 0;
    // The fixed seed gives the same stream of numbers in each run.
    std::mt19937 random(27);
    const auto draw = [&](int count) { return static_cast<int>(random() % count); };
    // Numbers the days, so that a higher number means a new day. At 57,600 seconds, 16:00 UTC, a
    // thing that goes by the device is still in day 0 while the others are in day 1.
    const auto dayOf = [](double utcSeconds, const auto& thing) {
        return std::floor((utcSeconds + (thing.goesByTheDevice ? 0 : 8 * 3600)) / Day);
    };
    const auto now = [] { return Clock::UtcMilliseconds() / 1000; };
    for (int jump = 0; jump < 400; ++jump) {
        UseUp();
        if (jump % 7 == 0) {
            // Follows beside the game when unlimited power should end: from now if none is left,
            // otherwise 900 seconds after the former end.
            if (PlayerResourceInfo::UnLimitPowerTime() == 0) unlimitedUntil = now();
            unlimitedUntil += 900;
            RewardItem(QuarterHour, 1).Receive();
        }
        Raise(Event::Plant_ReceiveDiamond);
        Play::Frames(2);
        const int power = Balance(Power);
        const auto unlimited = static_cast<double>(PlayerResourceInfo::UnLimitPowerTime());

        const double before = now(), most = std::array{600.0, 36'000.0, 3 * Day, 60 * Day, 10 * Year}[draw(5)];
        // Within the century, or the years would run out.
        const double seconds =
            (before > 3e9 || (before > 1e9 && draw(2) == 0) ? -1 : 1) * most * (1 + draw(1000)) / 1000;
        Jump(seconds, jump % 50 == 49 ? Way::Closed : Way::Minimised);
        SCOPED_TRACE(fmt::format("jump {} from {:.0f} by {:.0f}", jump, before, seconds));

        Lines expected;
        for (const auto& thing : Things) {
            // A jump back, or one within the same day, must bring nothing.
            if (dayOf(now(), thing) > dayOf(before, thing)) expected.emplace_back(thing.name);
        }
        ASSERT_EQ(Back(), expected);
        // Where its start lies ahead, it waits for that.
        constexpr double SecondsToEnter = 10;
        ASSERT_NEAR(static_cast<double>(PlayerResourceInfo::UnLimitPowerTime()),
                    std::clamp(unlimitedUntil - now(), 0.0, unlimited), SecondsToEnter);
        // Going back counts as no time at all, so no diamond may appear. 600 seconds forward allow
        // at most 5.
        const double passed = std::max(now() - before, 0.0);
        Raise(Event::Plant_GetSeedRecoverTime);
        ASSERT_LE(PlantProxy::Find()->DiamondGenerateCount, passed / 120);
        if (seconds < 0) ASSERT_EQ(Balance(Power), power);
    }
    // After all the jumps an ordinary day must still bring everything back, so no far date reached
    // on the way may hold it up.
    UseUp();
    Jump(Day, Way::Minimised);
    EXPECT_EQ(Back(), All());
}

}  // namespace
}  // namespace Game
