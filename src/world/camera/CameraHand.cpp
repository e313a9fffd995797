/*
 * Turns the player's input into camera goals and touches on the world. Read runs once a frame: it
 * first asks whether the world may take input at all, then lets the gestures call back into the
 * handlers below, which pass clicks to WorldTouch and movement to the rig. The back key goes
 * through the same gate.
 */
#include "world/camera/CameraHand.h"

#include "core/types/TutorialSource.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/PopupManager.h"
#include "engine/app/App.h"
#include "engine/input/Input.h"
#include "engine/ui/Root.h"
#include "userdata/UserDataManager.h"
#include "world/CameraController.h"
#include "world/WorldFacilityController.h"
#include "world/camera/CameraRig.h"
#include "world/camera/WorldTouch.h"

namespace Game {
namespace {

constexpr int PressBackAgainTip = 7010342, PressEscapeAgainTip = 7010360;
/// How long the tip stays.
constexpr float SecondPressSeconds = 3.5f;
/// A pinch zooms for as long as it is held: fingers this much further apart change the size by one unit a frame.
constexpr float SpreadPerUnit = 1000;

}  // namespace

void CameraHand::Read() {
    // Stands before the gate, so the tutorial hears of presses that the world itself ignores.
    if (Input::PointerWentDown()) WorldTouch::CheckBeginnerTutorial(Input::PointerPosition());
    if (NeedSkipCurrentFarme()) return LetGo();

    gestures_.Read(controller_.LongPressUsable);
    // Held back during a press, so that a drag can go up to the map's edge; on release the goal
    // moves inwards by the rig's margin.
    if (!gestures_.IsPressing()) rig_.SpringBack();
    // Pinch and wheel set the same size goal, so only one of them acts in a frame.
    if (gestures_.IsPinching()) return;
    if (Input::Wheel() != 0 && !UI::IsPointerOverUI()) rig_.TurnWheel(Input::Wheel());
}

bool CameraHand::NeedSkipCurrentFarme() const {
    if (controller_.IsLockCamera()) return true;
    if (TutorialOverlay::IsShowing() && !TutorialOverlay::Find()->IsClickOnWorldObject()) return true;
    for (const char* panel : {"StoryMediator", "LoginViewMediator", "MatchLoadingMediator"}) {
        if (Facade::Instance().HasMediator(panel)) return true;
    }
    return WorldFacilityController::Instance().Preview().IsStoryOpenedBuilding();
}

void CameraHand::OnBackKey() {
    if (NeedSkipCurrentFarme()) return;
    PopupManager& popups = PopupManager::Instance();
    // Another tip in its place makes the press ask again. The first test matters because an empty
    // quitTip_ would equal an empty answer.
    if (quitTip_ && quitTip_ == popups.WindowOf(Popups::MiddleTip)) {
        UserDataManager::Instance().SerializeAllUserDatas(false);
        return App::Quit();
    }
    const int tip = Input::WentDown(Key::Escape) ? PressEscapeAgainTip : PressBackAgainTip;
    popups.ShowMiddleAlertTip(CommonMethods::ClientString(tip), SecondPressSeconds);
    quitTip_ = popups.WindowOf(Popups::MiddleTip);
}

void CameraHand::OnSingleClick(Vec2 place) {
    WorldTouch::OnSingleClick(place);
}

void CameraHand::OnDoubleClick(Vec2 place) {
    WorldTouch::OnDoubleClick(place);
}

void CameraHand::OnLongPress(Vec2 place) {
    WorldTouch::OnLongPress(place);
}

void CameraHand::OnZoomCamera(float spread) {
    // Fingers 100 pixels further apart take 0.1 off the size goal in each frame.
    rig_.ZoomBy(spread / SpreadPerUnit);
}

void CameraHand::OnPress() {
    rig_.Catch();
}

void CameraHand::OnDrag(Vec2 offset) {
    rig_.Drag(offset);
}

void CameraHand::OnGestureEnded() {
    rig_.ResetCameraZoomSize();
}

}  // namespace Game
