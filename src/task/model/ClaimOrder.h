#pragma once

#include <utility>

namespace Game {

/// The key by which daily and room tasks are sorted: claimable, unfinished, claimed, and by id within each.
inline std::pair<int, int> ClaimOrder(bool isComplete, bool isClaimed, int id) {
    return {isClaimed ? 2 : isComplete ? 0 : 1, id};
}

}  // namespace Game
