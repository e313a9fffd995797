#pragma once

#include <algorithm>
#include <optional>
#include <string_view>

#include "engine/base/Math.h"
#include "userdata/records/WorldRecords.h"

namespace Game {

/// Where nobody can walk, in iso units. None for what lies flat and for what is made to be walked through.
inline std::optional<Engine::Rect> GroundOf(const MapFacilityData& facility) {
    constexpr std::string_view Passages[] = {"_gate", "_bridge", "_banner"};  // in the templates' names
    const auto isPassage = [&](auto word) { return facility.PrefabName.find(word) != std::string::npos; };
    const auto &at = facility.FacilityPosition, &size = facility.FacilitySize;
    if (at.size() < 2 || size.size() < 2 || size[0] * size[1] == 0 || std::ranges::any_of(Passages, isPassage))
        return std::nullopt;
    return Engine::Rect{at[0], at[1], size[0], size[1]};
}

}  // namespace Game
