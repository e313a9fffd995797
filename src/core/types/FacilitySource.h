#pragma once

#include <functional>

#include "core/Prelude.h"
#include "engine/base/PerRun.h"

namespace Game {

/// The garden's camera and facilities, for features that come before the world. Its module fills this in when it
/// registers. One for the run.
struct FacilitySource {
    static FacilitySource& Instance() { return PerRun<FacilitySource>(); }

    /// Whether the player may choose a style for the group.
    std::function<bool(int groupId)> checkOpenFacilityChangeView = [](int) { return false; };
    /// Does nothing for a group that stands nowhere.
    std::function<void(int groupId, double seconds)> flyToGroup = [](int, double) {};
};

}  // namespace Game
