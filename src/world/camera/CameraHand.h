#pragma once

#include "engine/base/Object.h"
#include "world/camera/Gestures.h"

namespace Game {

class CameraController;
class CameraRig;

/// The player's hand on the home world: it decides whether the world takes input in this frame, and passes gestures,
/// the wheel and the back key on to what they concern. The camera's controller owns it.
class CameraHand final : public Object, private ICameraEvent {
public:
    CameraHand(const CameraController& controller, CameraRig& rig) : controller_(controller), rig_(rig) {}

    /// Once a frame.
    void Read();
    void LetGo() { gestures_.Forget(); }

private:
    bool NeedSkipCurrentFarme() const;
    void OnBackKey();
    void Exitgame() { IsExit = false; }

    void OnSingleClick(Vec2 place) override;
    void OnDoubleClick(Vec2 place) override;
    void OnZoomCamera(float spread) override;
    void OnLongPress(Vec2 place) override;
    void OnPress() override;
    void OnDrag(Vec2 offset) override;
    void OnGestureEnded() override;

    const CameraController& controller_;
    CameraRig& rig_;
    Gestures gestures_{*this};
    /// The back key has just been pressed once.
    bool IsExit = false;
};

}  // namespace Game
