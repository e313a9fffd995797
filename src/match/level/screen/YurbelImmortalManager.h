#pragma once

#include "core/Singleton.h"
#include "core/types/MatchTypes.h"
#include "engine/anim/SkeletonPlayer.h"

namespace Game {

/// The moods of the mascot beside the board. Each reaction plays once and falls back to what suits the steps that are
/// left: thinking, anxious or in despair. It lasts for the run, and knows the mascot of the last in-level screen.
class YurbelImmortalManager : public Singleton<YurbelImmortalManager> {
public:
    void SetSkeleton(const Ref<SceneObject>& mascot);
    void PlayAnimation(ImmortalAnimState animState);

private:
    void Loop(ImmortalAnimState mood) const;

    Ref<SkeletonPlayer> _yurbelSkeletonAnim;
};

}  // namespace Game
