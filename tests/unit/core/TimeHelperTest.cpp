/*
 * Checks when timers and frame counters fire, how they stop, and how they treat a paused app or a
 * changed clock. The fixture hooks TimerUpdate to the end of the frame, so running frames drives
 * the timers, and the bound callbacks count their calls. Ordinary timers follow the time of the
 * frames run, while real timers also count time skipped by the clock.
 */
#include "core/time/TimeHelper.h"

#include "core/GameLoopEvents.h"
#include "engine/app/Frame.h"
#include "support/EngineTest.h"

namespace Game {
namespace {

class TimeHelperTest : public EngineTest {
protected:
    TimeHelperTest() {
        TimeHelper::TimerInit();
        Frame::AtEnd().Add(Bind(&TimeHelper::TimerUpdate));
    }
    Delegate<> Count(int& count) {
        return Bind(scope_, [&count] { ++count; });
    }
    // Skips the clock and then reports the end of the pause, which is the call that makes real
    // timers catch up.
    static void ComeBackAfter(double seconds) {
        Clock::Skip(seconds);
        GameLoopEvents::OnAppPause().Call(false);
    }
};

TEST_F(TimeHelperTest, ACountAboveZeroLimitsATimerAndAnyOtherRepeatsIt) {
    for (const auto [count, expected] : {std::pair{1, 1}, {3, 3}, {0, 5}, {-1, 5}, {-4, 5}}) {
        int bySeconds = 0, byFrames = 0;
        const int timer = TimeHelper::AddTimer(Count(bySeconds), 1, TimeUnit::Second, count);
        const int framer = TimeHelper::AddFramer(Count(byFrames), 60, count);
        RunSeconds(5);
        EXPECT_EQ(bySeconds, expected) << count;
        EXPECT_EQ(byFrames, expected) << count;
        // A used-up timer has already left, so cancelling it gives false. Endless ones must be
        // cancelled here, since their callbacks refer to the two counters of this round.
        EXPECT_EQ(TimeHelper::ContainTimer(timer), count <= 0);
        EXPECT_EQ(TimeHelper::CancelTimer(timer), count <= 0);
        EXPECT_EQ(TimeHelper::CancelFramer(framer), count <= 0);
    }
}

TEST_F(TimeHelperTest, RealTimersMakeUpAPauseUntilTheyEndOrCancelThemselvesAndOthersStandStill) {
    int endless = 0, limited = 0, cancelling = 0, id = 0, standing = 0;
    TimeHelper::AddTimer(Count(standing), 1, TimeUnit::Second, 0);
    TimeHelper::AddRealTimer(Count(endless), 1, TimeUnit::Second, 0);
    TimeHelper::AddRealTimer(Count(limited), 1, TimeUnit::Second, 4);
    // Captures id by reference, since it gets its value when AddRealTimer returns, before the
    // first call.
    id = TimeHelper::AddRealTimer(Bind(scope_, [&] { ++cancelling == 2 && TimeHelper::CancelTimer(id); }), 1,
                                  TimeUnit::Second, -1);
    RunFrames();
    ComeBackAfter(10.5);
    // Ten calls are due after 10.5 seconds: nine are made up at once and the tenth comes with the
    // next frames.
    EXPECT_EQ(endless, 9);
    RunFrames(2);
    EXPECT_EQ(endless, 10);
    EXPECT_EQ(limited, 4);
    EXPECT_EQ(cancelling, 2);

    ComeBackAfter(86'400);
    RunFrames(20);
    // Making up stops after 100 calls, and one more comes with the frames after it. The rest of
    // the day is dropped.
    EXPECT_EQ(endless, 10 + 100 + 1) << "a day is not made up, neither at once nor frame by frame";
    EXPECT_EQ(standing, 0);
    RunSeconds(1);
    // The 23 frames so far are about 0.4 seconds, so the ordinary timer fires for the first time
    // within this second.
    EXPECT_EQ(standing, 1);
}

TEST_F(TimeHelperTest, SettingTheWallClockMovesNoTimer) {
    int fired = 0;
    TimeHelper::AddTimer(Count(fired), 1, TimeUnit::Second, 0);
    // Jumps 1e9 milliseconds, more than eleven days, ahead; the timer still fires once a second.
    Clock::SetVirtualUtc(Clock::UtcMilliseconds() + 1e9);
    RunSeconds(1);
    Clock::SetVirtualUtc(0);
    RunSeconds(1);
    EXPECT_EQ(fired, 2);
}

TEST_F(TimeHelperTest, ACallbackMayThrowAndAddTimersForTheNextTick) {
    int added = 0;
    TimeHelper::AddTimer(Bind(scope_,
                              [&] {
                                  // Added before the throw, so it must survive it, and it waits
                                  // for a later tick even with a delay of 0.
                                  TimeHelper::AddTimer(Count(added), 0, TimeUnit::MilliSecond, 1);
                                  throw std::runtime_error("broken");
                              }),
                         0, TimeUnit::MilliSecond, 1);
    RunFrames();
    EXPECT_EQ(added, 0);
    RunFrames(2);
    EXPECT_EQ(added, 1);
    EXPECT_EQ(TakeMessages("Timer Info:broken"), 1);
}

TEST_F(TimeHelperTest, IdsWrapAroundWithoutZero) {
    BaseTimer timers(0x7FFFFFFD);
    EXPECT_EQ(timers.AddFramerTask({}, 1, 1), 0x7FFFFFFE);
    // Both kinds of task share one counter, which restarts at 1 after 0x7FFFFFFE.
    EXPECT_EQ(timers.AddTimerTask({}, 1, TimeUnit::Day, 1), 1);
}

TEST_F(TimeHelperTest, StampsCountLocalTimeFromEightInTheMorning) {
    Clock::SetVirtualUtc(Clock::ToUtc({1970, 1, 2, 8, 0, 2, 500000}));
    EXPECT_EQ(TimeHelper::TimeStamp(), 86402);
    EXPECT_EQ(TimeHelper::TimeStampMilli(), 86402500);
    // The coming midnight: 08:00 plus 16 hours (57600 seconds) ends the day, on top of the one
    // full day before it.
    EXPECT_EQ(TimeHelper::TimeStamp24(), 86400 + 57600);
    EXPECT_EQ(TimeHelper::GetTimeStamp24(0), 57600);
}

TEST_F(TimeHelperTest, EachUnitHasItsLength) {
    using enum TimeUnit;
    for (const auto [unit, seconds] : {std::pair{Minute, 60}, {Hour, 3600}, {Day, 86400}}) {
        int fired = 0;
        TimeHelper::AddRealTimer(Count(fired), 1, unit, 1);
        // For a minute: 59 skipped and 0.9 run make 59.9 seconds, too early; 0.2 more make 60.1.
        Clock::Skip(seconds - 1);
        RunSeconds(0.9);
        EXPECT_EQ(fired, 0) << seconds;
        RunSeconds(0.2);
        EXPECT_EQ(fired, 1) << seconds;
    }
}

}  // namespace
}  // namespace Game
