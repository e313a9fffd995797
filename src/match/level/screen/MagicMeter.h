#pragma once

#include "core/events/Subscriptions.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/base/Task.h"
#include "engine/ui/ProgressBar.h"

namespace Game {

/// The bar that matches fill, and the butterfly that leaves its ring for the board when it is full. A part of the
/// in-level screen, which owns it.
class MagicMeter final : public Object {
public:
    explicit MagicMeter(const Ref<UI::Component>& screen);

    void HideButterfly() const;

private:
    void OnDestroying() override { subscriptions_.RemoveAll(); }

    void OnUpdateInstanceMagicPoint(int points);
    void OnResetMagicPoint();
    Task PlayButterlyFlyingToTarget();
    /// None when the butterfly lacks the animation.
    Ref<SkeletonPlay> PlayButterfly(std::string_view animation, bool loop) const;

    Ref<UI::ProgressBar> _magicPointPrs;
    Ref<UI::Widget> _progressFollowLabel;
    Ref<SceneObject> _powerProgressCircleObject, _powerProgressPointObject, _butterflyObject;
    Vec3 _butterflyOriginalRotation;
    int _currentMagicPoint = 0;
    bool _isCraneFlying = false;
    Subscriptions subscriptions_;
};

}  // namespace Game
