#pragma once

#include "core/SceneSingleton.h"
#include "engine/scene/Camera.h"

namespace Game {

/// The board's input object in the scene "Match", and the host of the tasks that end with a level. It reads no touches
/// yet, as there is no board.
class MatchInput final : public SceneSingleton<MatchInput> {
public:
    void SetEffectCamera(Ref<Camera> camera) { _matchTopCamera = std::move(camera); }

private:
    Ref<Camera> _matchTopCamera;
};

}  // namespace Game
