#include "world/camera/CameraRig.h"

#include <algorithm>

#include "engine/app/Screen.h"
#include "engine/base/Clock.h"

namespace Game {
namespace {

using Config = SysConfigDefine;

constexpr float CameraZ = -30;
/// The corners of what may be seen of the map.
constexpr Vec2 SeenFrom{Config::MAP_START_POS_X, Config::MAP_START_POS_Y + 15};
constexpr Vec2 SeenTo{-Config::MAP_START_POS_X + Config::CAMERA_MOVERECT_RIGHTMARGIN, -Config::MAP_START_POS_Y - 2};
constexpr float SpringBackMargin = 3;

/// The share of the way to a goal that one frame covers.
constexpr auto EaseStep = static_cast<float>(Clock::FrameSeconds * 10);
/// Nearer than this, in units, the last step is less than a pixel.
constexpr float Arrived = 0.005f;
constexpr float DragGain = 1.4f;
constexpr float SizePerNotch = 0.5f;

/// A window so wide that the range is empty looks at its middle.
float Within(float value, float low, float high) {
    return low <= high ? std::clamp(value, low, high) : (low + high) / 2;
}

}  // namespace

CameraRig::CameraRig(Ref<Camera> camera, Vec2 position) : camera_(std::move(camera)) {
    SetSize(UsualSize);
    PutAt(position);
}

Vec3 CameraRig::Position() const {
    return {_position.x, _position.y, CameraZ};
}

void CameraRig::PutAt(Vec2 position) {
    _position = _dragWorldPosition1 = _dragWorldPosition2 = position;
    Show();
}

void CameraRig::SetSize(float size) {
    sizeGoal_ = size;
    camera_->SetHalfHeight(size);
}

void CameraRig::SetSwing(Vec2 swing) {
    swing_ = swing;
    Show();
}

void CameraRig::Show() const {
    camera_->Owner().SetLocalPosition(Position() + Vec3{swing_.x, swing_.y, 0});
}

void CameraRig::Catch() {
    PutAt(_position);
}

void CameraRig::Drag(Vec2 pixels) {
    const Vec3 offset = camera_->ScreenToWorld(pixels) - camera_->ScreenToWorld({});
    _dragWorldPosition2 = GetClampedPosition(_dragWorldPosition1 - offset.XY() * DragGain);
}

void CameraRig::SpringBack() {
    _dragWorldPosition2 = GetClampedPosition(_dragWorldPosition2, SpringBackMargin);
}

Vec2 CameraRig::GetClampedPosition(Vec2 position, float inset) const {
    const Vec2 reach = Vec2{Size() * Screen::Size().x / Screen::Size().y, Size()} + Vec2{inset, inset};
    const Vec2 low = SeenFrom + reach, high = SeenTo - reach;
    return {Within(position.x, low.x, high.x), Within(position.y, low.y, high.y)};
}

void CameraRig::ZoomBy(float step) {
    if (step != 0) sizeGoal_ = std::clamp(sizeGoal_ - step, Config::ViewMinScale, Config::ViewFourTimesScale);
}

void CameraRig::TurnWheel(float notches) {
    for (float left = std::abs(notches); left > 0; --left) {
        if (notches < 0 && sizeGoal_ >= Config::ViewFourTimesScale) return ResetCameraZoomSize();
        ZoomBy(std::copysign(std::min(left, 1.0f), notches) * SizePerNotch);
    }
}

bool CameraRig::EasePosition() {
    if (_position == _dragWorldPosition2) return false;
    const bool arrives = (_dragWorldPosition2 - _position).Length() < Arrived;
    _position = arrives ? _dragWorldPosition2 : Lerp(_position, _dragWorldPosition2, EaseStep);
    Show();
    return true;
}

void CameraRig::EaseSize() {
    if (Size() == sizeGoal_) return;
    camera_->SetHalfHeight(std::abs(sizeGoal_ - Size()) < Arrived ? sizeGoal_ : Lerp(Size(), sizeGoal_, EaseStep));
    // A view that grows at the edge would look beyond the ground before the spring has pulled it in.
    _position = GetClampedPosition(_position);
    _dragWorldPosition2 = GetClampedPosition(_dragWorldPosition2);
    Show();
}

}  // namespace Game
