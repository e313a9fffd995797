#pragma once

#include <optional>

#include "engine/base/PerRun.h"
#include "userdata/records/WorldRecords.h"

namespace Game {

/// Which areas of the home world still lie under clouds, for the run. The world's close-shot controller fills and
/// changes the map in place; it must not empty it when it is torn down, since a later save would keep that.
class PlayerCloudInfo {
public:
    /// None until the world has been shown for the first time.
    static std::optional<CloudVisibleMap>& CloudVisibleDic() { return Data().cloudVisibleDic; }

private:
    struct State {
        std::optional<CloudVisibleMap> cloudVisibleDic;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game
