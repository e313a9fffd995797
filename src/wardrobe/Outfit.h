#pragma once

#include <vector>

#include "core/types/ClothesTypes.h"
#include "engine/base/OrderedMap.h"

namespace Game {

/// The clothes id in each slot, 0 for none.
using Outfit = Engine::OrderedMap<WearPart, int>;

/// In the outfit's order, zeros included.
inline std::vector<int> IdsOf(const Outfit& outfit) {
    std::vector<int> ids;
    for (const auto& [part, id] : outfit) ids.push_back(id);
    return ids;
}

}  // namespace Game
