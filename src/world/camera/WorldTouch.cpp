/*
 * Turns a press at a screen place into an act on what lies there in the home world. The handlers
 * pick afresh through the main camera: clouds and characters by their bodies, facilities by what
 * stands at the point and then by the flat ground, with the tag of the hit deciding whether it
 * counts. A single tap stops at its first taker, in the order lock, facility, character. A long
 * press leads over an arrow's animation to the style panel, while the tutorial check only raises
 * events.
 */
#include "world/camera/WorldTouch.h"

#include "core/defines/SysPathDefine.h"
#include "core/events/EventCenter.h"
#include "core/resources/ObjectManager.h"
#include "core/types/TutorialSource.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/idle/MainViewIdle.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/iso/IsoBox.h"
#include "engine/scene/Box.h"
#include "engine/scene/CameraStack.h"
#include "world/CameraController.h"
#include "world/CloseShotController.h"
#include "world/FacilityComponent.h"
#include "world/RoleComponent.h"

namespace Game::WorldTouch {
namespace {

constexpr int NotYetTip = 7010016;
constexpr const char* ArrowAnimation = "shengzhang";

Vec3 InWorld(Vec2 place) {
    return CameraStack::Main()->ScreenToWorld(place);
}

template <class T>
Ref<T> Tagged(const Ref<SceneObject>& hit, std::string_view tag) {
    return hit && hit->Tag() == tag ? hit->Find<T>() : nullptr;
}

/// What stands hides the land below it, whether it is a facility or not.
Ref<FacilityComponent> FacilityAt(Vec2 place) {
    const Vec2 point = InWorld(place).XY();
    const Ref<SceneObject> standing = Picking::IsoAt(point);
    return Tagged<FacilityComponent>(standing ? standing : Picking::FlatAt(point), "Facility");
}

Ref<SceneObject> BodyAt(Vec2 place) {
    return Picking::BodyAt(CameraStack::Main(), place);
}

Ref<RoleComponent> RoleAt(Vec2 place) {
    return Tagged<RoleComponent>(BodyAt(place), "Role");
}

/// False unless a cloud's lock lies there. What lies below a cloud is out of reach.
bool TellWhatOpensTheLock(Vec2 place) {
    // A task id of 0 means that no lock was hit, and the caller then goes on to its own picks.
    const int task = CloseShotController::Instance().UnlockTaskOf(BodyAt(place));
    if (task) Raise(GameEventType::UICommon_ShowMiddleAlertTip, CommonMethods::UnlockTip(task));
    return task != 0;
}

// The panel opens from the end of the arrow's animation, so without an arrow nothing opens. The
// ids are copied into the closure, which therefore needs no facility to be there still when the
// arrow is full.
void OnOpenBuildingPanel(int groupId, int optionId, Vec2 place) {
    const Ref<SceneObject> arrow = ObjectManager::Instance().InstantiateObject(SysPathDefine::BUILDING_ARROW_PATH);
    if (!arrow) return;
    arrow->SetPosition(InWorld(place));
    const auto open = [arrow, groupId, optionId] {
        // Released before the check below, so that the arrow also goes when the panel stays shut.
        ObjectManager::Instance().ReleaseObject(arrow, /*destoryCache=*/true);
        // The buttons work while the arrow grows, and what one of them has opened comes first.
        if (MainViewIdle::Solo()) return;
        CameraController::Instance()->MakeRoomForStyles(groupId);
        Raise(GameEventType::Facility_BuildBuildingMediator, optionId, 0, false, false);
    };
    arrow->FindBelow<SkeletonPlayer>()->Play(0, ArrowAnimation, false)->OnComplete().Add(Bind(arrow, open));
}

}  // namespace

void OnSingleClick(Vec2 place) {
    if (TellWhatOpensTheLock(place)) return;
    if (const auto facility = FacilityAt(place)) return facility->OnClickFacility();
    if (const auto role = RoleAt(place)) role->CharacterSingleClick();
}

void OnDoubleClick(Vec2 place) {
    if (TellWhatOpensTheLock(place)) return;
    // No facility is looked up here, so a character who overlaps one gets the double tap, unlike a
    // single tap.
    if (const auto role = RoleAt(place)) role->CharacterDoubleClick();
}

void OnLongPress(Vec2 place) {
    const Ref<FacilityComponent> facility = FacilityAt(place);
    if (!facility) return;
    // Asked before the arrow is made: a refused group gets only the tip.
    if (!CameraController::CheckOpenFacilityChangeView(facility->GroupId))
        return CommonMethods::ShowMiddleTips(NotYetTip);
    OnOpenBuildingPanel(facility->GroupId, facility->OptionId, place);
}

void CheckBeginnerTutorial(Vec2 place) {
    const TutorialOverlay* tutorial = TutorialOverlay::Find();
    if (!tutorial) return;
    if (tutorial->EndsAtAnyPress()) {
        Raise(GameEventType::BeginnerTutorial_SetCurrentUIWidgetClicked);
    } else if (tutorial->CurrentGestureType() == GestureType::ClickSolidArea) {
        // Only the flat ground is picked, unlike in `FacilityAt`, so a thing that stands over the
        // field does not hide it from the tutorial.
        const auto field = Tagged<FacilityComponent>(Picking::FlatAt(InWorld(place).XY()), "Facility");
        if (field && field->Owner().Child("FieldUI") && field->GroupId == tutorial->GetTypeParam()) {
            Raise(GameEventType::Plant_ClickOnFieldUIWithGuide);
        }
    }
}

}  // namespace Game::WorldTouch
