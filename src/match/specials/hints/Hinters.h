#pragma once

#include <optional>

#include "match/specials/hints/MatchGroup.h"

// The four searches for a move, best first. They change nothing, and draw among moves that are equally good.
namespace Game {

/// Two specials side by side.
struct DoubleCombineMatchesHinter {
    static std::optional<MatchGroup> GetMatchedGroup();
};

/// A swap that makes a special.
struct MatchesBombHinter {
    static std::optional<MatchGroup> GetMatchedGroup();
};

/// A swap that makes a line of three.
struct MatchesHinter {
    static std::optional<MatchGroup> GetMatchedGroup();
};

/// A special to tap.
struct SingleBombHinter {
    static std::optional<MatchGroup> GetMatchedGroup();
};

/// The move of the first of them that has one.
std::optional<MatchGroup> FindBestMove();

}  // namespace Game
