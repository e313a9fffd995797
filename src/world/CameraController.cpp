/*
 * Moves, zooms and shakes the home world's camera through a `CameraRig`, while `CameraHand` reads
 * the player's input each frame. Flights and the zoom are kept as `Motion` records of tween, lock
 * and callback, so whatever ends one can release the lock and call back in the same way. After
 * each update the rig eases towards its goals, unless a running zoom or a lock forbids it. The
 * place is written to `PlayerCameraInfo` at the points where it must survive, such as a teleport
 * or the camera's end.
 */
#include "world/CameraController.h"

#include <algorithm>

#include "config/WorldTables.h"
#include "core/defines/SysConfigDefine.h"
#include "engine/base/Guard.h"
#include "engine/iso/Iso.h"
#include "engine/tween/PathTweens.h"
#include "engine/ui/Root.h"
#include "userdata/PlayerCameraInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "world/WorldFacilityController.h"
#include "world/camera/CameraHand.h"
#include "world/camera/CameraRig.h"

namespace Game {
namespace {

constexpr double GroupFlightSeconds = 0.5;
/// What the resource bar covers at the top of the screen and the style panel at the bottom, in UI pixels.
constexpr float BarHeight = 100, StylePanelHeight = 330;

// Short numbers are raised by the base and full ids pass unchanged: 3 becomes the base plus 3, and
// that sum stays as it is. An id equal to the base still counts as short.
int FullGroupId(int groupId) {
    return groupId <= SysConfigDefine::FacilityGroupBaseId ? groupId + SysConfigDefine::FacilityGroupBaseId : groupId;
}

/// Of the UI, at the usual size.
float UnitsPerPixel() {
    // The camera's size is half the visible height, hence the factor 2. Were the usual size 5 and
    // the root 1000 pixels high, a pixel would be 0.01 units.
    return 2 * CameraRig::UsualSize / UI::Root::Instance().Height();
}

/// From where, at the usual size, the group stands midway between the bar and the style panel. None for the positions
/// that stand for "nowhere".
std::optional<Vec2> CameraPlaceForGroup(int groupId, Vec3 isoPosition) {
    if (isoPosition == Vec3{99, 99, 99} || !std::isfinite(isoPosition.Length())) return std::nullopt;
    const std::optional<Rect> bounds = WorldFacilityController::Instance().GetGroupBounds(groupId);
    // (330 - 100) / 2 puts the camera 115 pixels below the group's centre, so the group appears
    // 115 pixels above the middle of the screen. That is midway between the panel's top and the
    // bar's lower edge.
    return (bounds ? bounds->Centre() : Iso::ToWorld(isoPosition)) -
           Vec2{0, (StylePanelHeight - BarHeight) / 2 * UnitsPerPixel()};
}

}  // namespace

// Defined here because `std::unique_ptr` needs the complete `CameraRig`, which the header only
// declares.
CameraController::CameraController() = default;
CameraController::~CameraController() = default;

Hold::Token CameraController::Lock(const Ref<Object>& owner) {
    const Ref<CameraController> camera = Instance();
    return camera ? camera->OwnScope().Keep(camera->lock_.Take(owner)) : Hold::Token();
}

bool CameraController::CheckOpenFacilityChangeView(int groupId) {
    const auto group = FacilityGroupCfgManager::Instance().GetConfigByID(FullGroupId(groupId));
    return group && PlayerTaskInfo::IsTaskFinished(group->taskId);
}

Vec3 CameraController::Position() const {
    return rig_->Position();
}

void CameraController::OnCreated() {
    SceneSingleton::OnCreated();
    // The rig must exist before the hand, which is given a reference to it.
    rig_ = std::make_unique<CameraRig>(Owner().Find<Camera>(), PlayerCameraInfo::GetCameraLastPosition().XY());
    hand_ = MakeOwn<CameraHand>(*this, *rig_);
    subscriptions_.Add(GameEventType::Task_MoveToModelPosition, Bind(this, &CameraController::OnMoveToModelPosition));
}

void CameraController::OnDestroyed() {
    // Needs the rig, which lives on until the destructor; the hand is let go before that.
    StorePosition();
    subscriptions_.RemoveAll();
    hand_.Reset();
}

void CameraController::OnBackKey() {
    hand_->OnBackKey();
}

void CameraController::OnFrame() {
    hand_->Read();
}

void CameraController::OnAfterUpdate() {
    // A running zoom sets the size itself, and easing would pull against it.
    if (!zoom_.tween.IsRunning()) rig_->EaseSize();
    // The save at quit comes before the camera's end, so the store follows the player's hand.
    if (!IsLockCamera() && rig_->EasePosition()) StorePosition();
}

void CameraController::StorePosition() const {
    const Vec3 position = Position();
    PlayerCameraInfo::SetCameraPosition({position.x, position.y, position.z});
}

// The lock is released before the callback runs, so the callback does not find the camera held by
// the motion that has just ended.
void CameraController::Motion::End() const {
    tween.Kill();
    lock.End();
    Guard(callback);
}

void CameraController::OnMoveToPositionInTime(Vec3 target, double duration, Delegate<> callback) {
    // Stores the place before the flight; the steering itself stores nothing.
    StorePosition();
    // Each flight keeps its own number. When flight 2 starts, `latestFlight_` is 2, so flight 1 no
    // longer moves the camera but runs on, and keeps its lock and callback until its time is up.
    const auto steer = [this, number = ++latestFlight_, from = Position().XY(), to = target.XY()](float progress) {
        // The last step uses the target itself, so rounding in the interpolation cannot leave the
        // camera beside it.
        if (number == latestFlight_) rig_->PutAt(progress == 1 ? to : Lerp(from, to, progress));
    };
    // A `std::list` iterator stays valid while other flights are added or erased, so the
    // completion handler can hold it.
    const auto flight = flights_.insert(
        flights_.end(), {TweenNumber(this, 0, 1, duration, Bind(this, steer)), Lock(this), std::move(callback)});
    flight->tween.OnComplete(Bind(this, [this, flight] {
        // Copied and erased before it ends: the callback may start a flight or teleport, and must
        // not meet this one in the list.
        const Motion landed = *flight;
        flights_.erase(flight);
        landed.End();
    }));
}

void CameraController::OnMoveCameraTeleport(Vec3 position) {
    rig_->PutAt(position.XY());
    StorePosition();
    // The list is emptied first, so a flight that a callback starts goes into the new list and is
    // not ended by this loop.
    for (const Motion& flight : std::exchange(flights_, {})) flight.End();
}

void CameraController::OnSetCameraSizeInTime(float targetSize, double duration, Delegate<> callback) {
    // The jump comes before the size is read below, so the new zoom starts from the usual size and
    // not from where the old one had got to.
    if (zoom_.tween.IsRunning()) rig_->SetSize(CameraRig::UsualSize);
    const auto resize = Bind(this, [this](float size) { rig_->SetSize(size); });
    const Tween tween = TweenNumber(this, rig_->Size(), targetSize, duration, resize);
    tween.OnComplete(Bind(this, [this] { std::exchange(zoom_, {}).End(); }));
    // The new zoom is in place, with its lock taken, before the old one ends and calls back. With
    // no zoom before it, an empty `Motion` is ended.
    std::exchange(zoom_, {tween, Lock(this), std::move(callback)}).End();
}

// What shakes is an unseen object whose swings are added to the camera's place, so a flight or a teleport during the
// shake is not undone by it.
void CameraController::OnShakeCameraScreen(double duration, float strength, int vibrato, float randomness,
                                           Delegate<> callback) {
    const Ref<SceneObject> shaker = SceneObject::Create("Shaker", &Owner());
    TweenShake(shaker, {strength, vibrato, randomness}, duration)
        .OnUpdate(Bind(this, [this, shaker] { rig_->SetSwing(shaker->LocalPosition().XY()); }))
        .OnComplete(Bind(this, [shaker, callback] {
            shaker->DestroyLater();
            callback();
        }));
}

void CameraController::OnStoryFinsied() {
    hand_->LetGo();
    rig_->ResetCameraZoomSize();
    StorePosition();
}

void CameraController::FlyToGroup(int groupId, Vec3 isoPosition) {
    const auto place = CameraPlaceForGroup(groupId, isoPosition);
    if (!place) return;
    // The place was worked out for the usual size, so the zoom has to return to it.
    rig_->ResetCameraZoomSize();
    OnMoveToPositionInTime({place->x, place->y, 0}, GroupFlightSeconds);
}

void CameraController::MakeRoomForStyles(int groupId) {
    const std::optional<Rect> bounds = WorldFacilityController::Instance().GetGroupBounds(groupId);
    const float panelTop = Position().y - CameraRig::UsualSize + StylePanelHeight * UnitsPerPixel();
    // The group counts as covered when its lower edge lies below the panel's top. The empty
    // position is only a fallback for missing bounds, and these are known here.
    if (bounds && bounds->y < panelTop) FlyToGroup(groupId, {});
}

void CameraController::OnMoveToModelPosition(int groupId, Vec3 modelPosition, int taskId) {
    const int group = FullGroupId(groupId);
    FlyToGroup(group, modelPosition);
    // The panel opens without waiting for the flight, and also when the position stood for
    // "nowhere" and no flight began. The flags mark a story's opening and no scene package.
    Raise(GameEventType::Facility_BuildBuildingMediator, group, taskId, true, false);
}

}  // namespace Game
