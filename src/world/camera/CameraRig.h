#pragma once

#include "core/Prelude.h"
#include "core/defines/SysConfigDefine.h"
#include "engine/scene/Camera.h"

namespace Game {

/// Where the world's camera stands and how much it shows, and what it is easing towards. The player's gestures only set
/// goals, so the picture never jumps. The camera's controller owns it.
class CameraRig {
public:
    /// Half the visible height, in units.
    static constexpr float UsualSize = SysConfigDefine::ViewTwiceScale;

    CameraRig(Ref<Camera> camera, Vec2 position);

    Vec3 Position() const;
    float Size() const { return camera_->HalfHeight(); }

    // At once, and without regard to the map's edge.
    void PutAt(Vec2 position);
    void SetSize(float size);
    /// Shown on top of the position.
    void SetSwing(Vec2 swing);

    /// A finger has come down: the world stops under it.
    void Catch();
    /// By how many screen pixels the finger has moved since `Catch`.
    void Drag(Vec2 pixels);
    /// Heads for a place that is clear of the map's edge.
    void SpringBack();

    /// Inwards for a positive step, and within the close range.
    void ZoomBy(float step);
    /// Inwards for positive notches. Outwards from the end of the close range lies the usual size.
    void TurnWheel(float notches);
    void ResetCameraZoomSize() { sizeGoal_ = UsualSize; }

    // One frame's step each. The first answers whether the camera has moved.
    bool EasePosition();
    void EaseSize();

private:
    /// The nearest place from which the view keeps `inset` units inside the map.
    Vec2 GetClampedPosition(Vec2 position, float inset = 0) const;
    void Show() const;

    Ref<Camera> camera_;
    Vec2 _position;
    /// At the moment of the press.
    Vec2 _dragWorldPosition1;
    /// What the position eases towards.
    Vec2 _dragWorldPosition2;
    Vec2 swing_;
    float sizeGoal_ = UsualSize;
};

}  // namespace Game
