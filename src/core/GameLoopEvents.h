#pragma once

#include "core/Prelude.h"
#include "engine/base/HandlerList.h"
#include "engine/base/PerRun.h"

namespace Game {

/// The side of the entry component `GameLoop` that the layers below it may know.
class GameLoopEvents {
public:
    /// Hears `true` when the app is paused and `false` when it comes back, in the order of subscribing.
    static HandlerList<bool>& OnAppPause() { return PerRun<Listeners>().onAppPause; }

private:
    struct Listeners {
        HandlerList<bool> onAppPause;
    };
};

}  // namespace Game
