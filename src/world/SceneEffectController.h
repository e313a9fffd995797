#pragma once

#include "core/Singleton.h"

namespace Game {

/// The keeper of the effects that stories leave in the home world (`PlayerSceneEffectInfo`), for the run. It shows none
/// yet.
class SceneEffectController : public Singleton<SceneEffectController> {
public:
    void InitSceneEffect() {}
};

}  // namespace Game
