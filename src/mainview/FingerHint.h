#pragma once

#include "core/Prelude.h"
#include "engine/ui/Graph.h"

namespace Engine {
class SkeletonPlayer;
}

namespace Game {

/// The finger that shows what to do, again and again, with its tip at a graph's corner. The main view owns one for its
/// task button, and the tutorial one for each step.
class FingerHint final : public Object {
public:
    explicit FingerHint(const Ref<UI::Graph>& holder);

    // One of these, once.
    void StartTapping();
    /// By so many UI pixels, y down.
    void StartSliding(Vec2 way);

    void SetShown(bool shown);

private:
    void OnDestroying() override;
    void KeepHandOnScreen();
    void ShowGestureClickPosition();
    void ShowGestureFingerSlide(Vec2 way);
    /// Nothing follows an animation that the finger lacks.
    void Play(std::string_view animation, Delegate<> then) const;
    void MoveTo(Vec3 place, double seconds, Delegate<> then = {}) const;

    Ref<UI::Graph> holder_;
    Ref<UI::Wrapper> _gestureWrapper;
    Ref<SceneObject> _gestureObject, _gestureClickParticle, _gestureDragParticle;
    Ref<SkeletonPlayer> _gestureSkelAnimation;
};

}  // namespace Game
