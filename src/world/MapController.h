#pragma once

#include "core/Prelude.h"
#include "engine/base/PerRun.h"

namespace Game {

enum class MapType { Main, Plant };

/// The keeper of the ground picture below the object tagged "WorldMap", for the run. It lays no tiles yet, and so never
/// raises `SwitchScene_LoadMapBlockComplete`: the lawn is scenery.
class MapController {
public:
    static MapController& Instacne() { return PerRun<MapController>(); }

    void Init(MapType /*mapType*/) {}
    void OnDestroy() {}
};

}  // namespace Game
