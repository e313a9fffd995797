/*
 * Plays three days of random spending, gains, unlimited power, pauses and restarts, and compares
 * the game's power with a ledger after every action. Whatever an action does to the game it also
 * does to ledger_, over the same seconds. AwaitAnswers then lets the server answer, after which
 * the ledger starts its waiting countdowns, and only then are the two compared. The run is
 * repeated with no server, a prompt one and a late one.
 */
#include <optional>
#include <random>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/base/Inbox.h"
#include "engine/http/Http.h"
#include "play/economy/EconomyFixture.h"
#include "support/ServerStub.h"

namespace Game {
namespace {

/// What the player is owed, in plain arithmetic.
struct Ledger {
    static constexpr int Limit = 5, Interval = 600;

    // A countdown moves on by whole intervals, so the remainder counts towards the next point.
    // With power 3, start 0 and time 1300, start goes to 600 and 1200, power reaches 5 and start
    // is cleared. Start has to move before Add, which may empty it.
    void AdvanceTo(int64_t time) {
        now = time;
        for (; start && now - *start >= Interval; Add(1)) *start += Interval;
    }
    // Gains may go past Limit; only the countdown stops there.
    void Add(int points) {
        power += points;
        if (power >= Limit) start.reset();
    }
    // Leaves start alone: a new countdown has to wait for OnServerAnswered.
    void Spend(int points) {
        if (Unlimited() == 0) power = std::max(power - points, 0);
    }
    // An item extends time that is still running; otherwise its seconds pile up until the server
    // answers.
    void UseItem(int seconds) { (end > now ? end : unstarted) += seconds; }
    /// Countdowns that start anew start now.
    void OnServerAnswered() {
        if (power < Limit && !start) start = now;
        if (unstarted > 0) end = now + std::exchange(unstarted, 0);
    }

    int64_t NextPoint() const { return start ? *start + Interval - now : PlayerResourceInfo::NoRecovery; }
    int64_t Unlimited() const { return std::max<int64_t>(end - now, 0) + unstarted; }

    int power = Limit;
    int64_t now = 0, end = 0, unstarted = 0;
    std::optional<int64_t> start;
};

enum class Server { Absent, Prompt, Late };
constexpr const char* ServerNames[] = {"Absent", "Prompt", "Late"};

/// Runs one frame to the second, so that hours of play are short.
class EnergySoak : public EconomyFixture, public testing::WithParamInterface<Server> {
protected:
    int Draw(int least, int most) { return least + static_cast<int>(random_() % (most - least + 1)); }

    /// Frames that stand for no time must not add up on the wall clock.
    void SetWallClock() const {
        Clock::SetVirtualUtc(Clock::DefaultVirtualUtc + static_cast<double>(ledger_.now) * 1000 + 300);
    }
    void Step(int seconds) {
        SetWallClock();
        // The frame that follows takes FrameSeconds itself, so the skip is that much shorter;
        // Step(0) skips backwards by one frame.
        Clock::Skip(seconds - Clock::FrameSeconds);
        Play::Frames();
        ledger_.AdvanceTo(ledger_.now + seconds);
    }
    void Connect() {
        SetWallClock();
        if (GetParam() != Server::Absent) server_.Use();
    }
    /// Sockets work in real time, which must not show in the game's.
    void Settle() {
        while (Http::Unanswered() > 0) {
            for (; Http::Unanswered() > 0; std::this_thread::sleep_for(std::chrono::microseconds(200))) {
                Inbox::Instance().Collect();
                Inbox::Instance().Deliver();
            }
            Step(0);  // whoever has got an answer may ask again
        }
    }
    void AwaitAnswers() {
        Step(0);
        if (Http::Unanswered() > 0) {
            // The answer is held meanwhile, so a late server leaves the game without one for 2 to
            // 25 seconds.
            for (int wait = GetParam() == Server::Late ? Draw(2, 25) : 0; wait > 0; --wait) Step(1);
            // The server's clock is nowhere near the device's.
            server_.SetData(ServerStub::TimeRoute,
                            fmt::format(R"({{"current_timestamp":{}}})", ServerStub::TimeMilli + ledger_.now * 1000));
            server_.Release();
            Settle();
            server_.Hold();
        }
        ledger_.OnServerAnswered();
    }
    void Restart(Play::Ending ending, int secondsAway) {
        Step(0);
        // With no server there is no answer to wait for, so the countdowns start before the player
        // leaves and run while he is away.
        if (GetParam() == Server::Absent) ledger_.OnServerAnswered();
        ledger_.AdvanceTo(ledger_.now + secondsAway);
        // The time away reaches the game through Connect, which sets the wall clock from the
        // ledger; hence the 0, and the ledger has to be advanced first.
        Play::Restart(ending, 0, [this] { Connect(); });
    }

    void ChangeBalance() {
        const int kind = Draw(0, 9), amount = Draw(1, 3);
        if (kind < 7) {
            Raise(Event::MainView_ReduceUserResource, Power, amount);
            ledger_.Spend(amount);
        } else if (kind < 9) {
            Raise(Event::MainView_AddUserResource, Power, amount);
            ledger_.Add(amount);
        } else {
            RewardItem(QuarterHour, amount).Receive();
            ledger_.UseItem(900 * amount);
        }
    }
    void Act() {
        const int kind = Draw(0, 19);
        if (kind < 10) {
            ChangeBalance();
            if (kind == 0) Restart(Play::Ending::Kill, Draw(0, 2000));  // before the server has answered
        } else if (kind < 15) {
            for (int seconds = Draw(1, 900); seconds > 0; --seconds) {
                Step(1);
                if (Http::Unanswered() > 0) AwaitAnswers();
            }
        } else if (kind < 18) {
            const int seconds = Draw(0, 3) == 0 ? Draw(10'000, 40'000) : Draw(1, 2500);
            Play::Pause(seconds);
            ledger_.AdvanceTo(ledger_.now + seconds);
        } else {
            Restart(kind == 18 ? Play::Ending::Kill : Play::Ending::Quit, Draw(0, 3000));
        }
    }

    ServerStub server_;
    Ledger ledger_;
    // Fixed seeds, 7 to 9 by server, repeat the same draws in each run.
    std::mt19937 random_{static_cast<unsigned>(GetParam()) + 7};
};

TEST_P(EnergySoak, IsExactOverDaysOfPlay) {
    server_.SetManner(ServerStub::TimeRoute, ServerStub::Manner::Late);
    Connect();
    Play::StartGame();
    AwaitAnswers();
    for (int action = 0; ledger_.now < 3 * 86'400; ++action) {
        Act();
        AwaitAnswers();
        SCOPED_TRACE(fmt::format("action {}, second {}", action, ledger_.now));
        ASSERT_EQ(Balance(Power), ledger_.power);
        ASSERT_EQ(PlayerResourceInfo::LeftPowerRecoveryTime(), ledger_.NextPoint());
        ASSERT_EQ(PlayerResourceInfo::UnLimitPowerTime(), ledger_.Unlimited());
    }
}

// Names are found by position, so this list and ServerNames need the same order.
INSTANTIATE_TEST_SUITE_P(Economy, EnergySoak, testing::Values(Server::Absent, Server::Prompt, Server::Late),
                         [](const auto& info) { return ServerNames[info.index]; });

}  // namespace
}  // namespace Game
