#pragma once

#include "core/Prelude.h"
#include "engine/ui/Graph.h"

namespace Engine {
class SkeletonPlayer;
}

namespace Game {

/// The finger that taps on the task button, again and again while it is shown. The main view owns it.
class FingerHint final : public Object {
public:
    /// It begins hidden.
    explicit FingerHint(const Ref<UI::Graph>& holder);

    void SetShown(bool shown);

private:
    void OnDestroying() override;
    void Tap();
    void ShowRipple();

    Ref<UI::Wrapper> wrapper_;
    Ref<SceneObject> _gestureObject, clickParticle_;
    Ref<SkeletonPlayer> skeleton_;
};

}  // namespace Game
