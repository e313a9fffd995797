#pragma once

#include <map>
#include <memory>
#include <string>

#include "core/Prelude.h"
#include "engine/base/PerRun.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class Sprite;
}

namespace Game {

enum class MapType { Main, Plant };

/// Lays the ground of the home world, a grid of tiles below the object tagged "WorldMap". The tiles go with their
/// scene; the controller keeps their pictures for the run.
class MapController {
public:
    static MapController& Instacne() { return PerRun<MapController>(); }

    /// On every entry into the scene. Raises `SwitchScene_LoadMapBlockComplete`.
    void Init(MapType mapType);
    void OnDestroy();

private:
    void AddAMapBlock(int col, int row);
    std::shared_ptr<Sprite> LoadSpriteSync(const std::string& name);

    Ref<SceneObject> mapRoot;
    /// By file name; each holds one use.
    std::map<std::string, std::shared_ptr<Sprite>> _mapSpriteCache;
};

}  // namespace Game
