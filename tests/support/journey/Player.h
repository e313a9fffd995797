#pragma once

#include <bitset>
#include <cstdint>
#include <string>
#include <string_view>

#include "core/Prelude.h"
#include "engine/base/Random.h"

namespace Game {

class Ledger;

/// How a player goes about the game. Whatever this leaves open is settled by the seed.
struct Habits {
    std::uint64_t seed = 1;
    /// Taps through every line instead of skipping.
    bool readsStories = false;
    /// Also does the side tasks, and tries the nursery, the shop, a wish, the wardrobe and the albums.
    bool runsErrands = true;
    /// Plays no level, and is handed the Yurbel that it would have earned.
    bool isHandedYurbels = false;
    /// Cancels every choice of styles once.
    bool cancelsStyles = false;
    /// Plays levels as most people do, and not as well as the robot can.
    bool isCasual = false;
    /// Taps twice, or anywhere, now and then.
    bool fumbles = false;
    /// Swaps two pieces in vain before one move in ten.
    bool misjudges = false;
    /// Taps as soon as a passed level lets it, which costs some gold.
    bool skipsFinales = false;
    /// Leaves a chapter's boxes until it ends.
    bool leavesBoxes = false;
    /// Of two open tasks it takes the later.
    bool goesBackwards = false;
    /// How it thanks Rowan, from 0.
    int thanks = 0;

    /// Lets it choose the last four as well.
    void TakeSeed(int newSeed);
};

/// Plays the whole game by touches, from whatever is on the screen. It follows no script: at each step it takes the
/// first of its `Goals` that is due and does on the front screen what that one says, or else what the table of
/// `Screens` says, which is mostly to close it. So it can be left, and the game restarted, between any two frames.
class Player {
public:
    /// What it remembers, as plain data that can pass to another process.
    struct Memory {
        Random random{0};
        int moves = 0, refusedSwaps = 0, waits = 0;
        double secondsWaited = 0;
        bool hasRestyled = false, hasSeenTheEnd = false;
        std::bitset<128> seenScreens;
        std::bitset<1000> cancelledTasks;
    };

    Player(const Habits& itsHabits, Memory& itsMemory, Ledger& itsLedger)
        : habits(itsHabits), memory(itsMemory), ledger(itsLedger) {}

    /// Looks, does at most one thing, and lets a moment pass.
    void Step();
    /// Closes or sees through whatever is open, a level included, until the garden's buttons work. Throws when
    /// they do not within ten minutes.
    void ReturnToGarden();

    /// The garden's buttons have been in front for a while, and no task is under way.
    bool IsAtRest() const;
    bool HasNothingToDo() const;
    /// What it wants and where it is, for a report.
    std::string Describe() const;

    // For goals and screens.

    bool HasSeen(std::string_view screen) const;
    bool OneIn(int count) { return memory.random.Range(0, count) == 0; }
    /// Puts the game away for that long.
    void WaitFor(double seconds);

    const Habits habits;
    Memory& memory;
    Ledger& ledger;

private:
    void Look();
    double SecondsInFront() const;
    void Act(bool hasGoals);
    void Fumble();

    std::string front_;
    double frontSince_ = 0;
    std::string_view goal_;
};

}  // namespace Game
