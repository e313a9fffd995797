#pragma once

namespace Game {

/// What a row of a raffle can give.
enum class AwardType { None = 0, Clothe = 1, Resource = 2, MatchProp = 3 };

}  // namespace Game
