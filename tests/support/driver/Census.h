#pragma once

#include <map>
#include <string>

namespace Game {

/// How many of each thing the run holds at one moment, for all tests that say "nothing is left":
///
///     const Census before = Census::Take();   // after a first round, which fills the pools and caches
///     …
///     EXPECT_EQ(Census::Take().GrowthSince(before), "");
struct Census {
    static Census Take();
    /// First empties the caches that have a limit: parked assets, silent sound players, idle UI packages, the assets
    /// that the scenes keep, and the parked instances, which go after every level. That takes a few frames.
    static Census TakeWithoutCaches();

    /// "tweens: 0 -> 2; holds: 1 -> 2" for all that has become more; empty when nothing has.
    std::string GrowthSince(const Census& before) const;

    std::map<std::string, int> counts;
};

}  // namespace Game
