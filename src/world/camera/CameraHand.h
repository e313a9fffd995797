#pragma once

#include "engine/base/Object.h"
#include "engine/ui/Window.h"
#include "world/camera/Gestures.h"

namespace Game {

class CameraController;
class CameraRig;

/// The player's hand on the home world: it decides whether the world takes input in this frame, and passes gestures and
/// the wheel on to what they concern. The camera's controller owns it.
class CameraHand final : public Object, private ICameraEvent {
public:
    CameraHand(const CameraController& controller, CameraRig& rig) : controller_(controller), rig_(rig) {}

    /// Once a frame.
    void Read();
    /// In the bare garden: the first press asks, and a second one while the question shows ends the game.
    void OnBackKey();
    void LetGo() { gestures_.Forget(); }

private:
    bool NeedSkipCurrentFarme() const;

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
    Ref<UI::Window> quitTip_;
};

}  // namespace Game
