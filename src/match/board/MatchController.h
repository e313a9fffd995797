#pragma once

#include <string_view>

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"
#include "match/MatchDefines.h"

namespace Game {

struct StuffConfig;

/// What the board's controllers share: objects, effects, sounds and tuning. Missing content costs one console line and
/// counts as ended at once. An effect's position is local to its parent, which is the board's piece node unless given.
class MatchController {
public:
    /// A copy of a template at the scene root, or below `parent` with its authored local values.
    static Ref<SceneObject> GetSceneObject(std::string_view assetPath, const Ref<SceneObject>& parent = {});
    /// Destroys such a copy at once. False for none.
    static bool ReturnSceneObject(const Ref<SceneObject>& object);

    /// A pooled effect that goes back by itself. Answers the duration of its emitter.
    static float PlayParticleOnce(std::string_view particlePath, Vec3 playPosition,
                                  const Ref<SceneObject>& parent = {});
    /// The same, for a caller that wants the effect itself, to colour it.
    static Ref<SceneObject> ShowParticleOnce(std::string_view particlePath, Vec3 playPosition,
                                             const Ref<SceneObject>& parent = {});
    /// A pooled effect that the caller gives back. One that hangs on a piece goes with the piece.
    static Ref<SceneObject> PlayParticleLoop(std::string_view particlePath, Vec3 playPosition,
                                             const Ref<SceneObject>& parent = {});
    static bool ReturnParticleLoop(const Ref<SceneObject>& particleObject);

    /// Plays a pooled skeleton once and gives it back. Answers the animation's length.
    static float PlaySkeletonAnimation(std::string_view path, std::string_view animationName, Vec3 playPosition,
                                       const Ref<SceneObject>& parent = {}, Delegate<> playCompleteCB = {});

    /// A name within the group "Match".
    static void PlayAudioOnce(std::string_view audioName);

    /// A row of the Stuff table that must exist; a missing one reads as zeros.
    static const StuffConfig& Tuning(int stuffId);
};

}  // namespace Game
