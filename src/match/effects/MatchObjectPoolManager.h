#pragma once

#include <vector>

#include "core/Singleton.h"
#include "engine/scene/SceneObject.h"

namespace Game {

/// The match scene's pool of effect objects. Each is either handed out or idle; the scene owns them, and the pool lasts
/// for the run.
class MatchObjectPoolManager : public Singleton<MatchObjectPoolManager> {
public:
    /// Makes the object idle: inactive, below the pool's node and listed once. False for a missing one.
    bool ReturnMatchParticle(const Ref<SceneObject>& particleObject);

private:
    Ref<SceneObject> _matchObjectPoolNode;
    std::vector<Ref<SceneObject>> _playingMatchObjects;
    std::vector<Ref<SceneObject>> _recycledMatchObjects;
};

}  // namespace Game
