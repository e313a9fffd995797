#include "engine/ui/Scroller.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/ui/Component.h"

namespace Engine::UI {
namespace {

constexpr float FrameSeconds = static_cast<float>(Clock::FrameSeconds);

/// A glide starts with the finger's speed over this many frames.
constexpr std::size_t TrailFrames = 5;
// Pixels a second.
constexpr float FastestGlide = 8000;
constexpr float SlowestGlide = 20;
constexpr float AimableGlide = 150;
// The share of its speed that a glide keeps from frame to frame.
constexpr float GlideKeeps = 0.955f;
constexpr float GlideKeepsPastEnd = 0.45f;
/// The share of the remaining way that the wheel and the spring cover in a frame.
constexpr float EasingShare = 0.22f;
constexpr float WheelStep = 120;
/// How far past an end it can be pulled, as a share of the visible length.
constexpr float PullShare = 0.3f;

/// How far it goes past an end for a pull: half as far at first, and never as far as `most`.
float Stretch(float pull, float most) {
    return most * pull / (std::abs(pull) + 2 * most);
}

float PullFor(float stretch, float most) {
    return 2 * most * stretch / std::max(most - std::abs(stretch), 1.0f);
}

}  // namespace

float Scroller::Position() const {
    return owner_.scrolled_.*Along(direction_);
}

float Scroller::LastPosition() const {
    return std::max(owner_.Extent().*Along(direction_) - owner_.Size().*Along(direction_), 0.0f);
}

float Scroller::Limited(float position) const {
    return round_ > 0 ? position : std::clamp(position, 0.0f, LastPosition());
}

float Scroller::MostStretch() const {
    return std::max(owner_.Size().*Along(direction_) * PullShare, 1.0f);
}

void Scroller::SetPosition(float position) {
    if (!std::isfinite(position)) return;
    if (motion_ != Motion::Dragged) motion_ = Motion::Resting;
    MoveTo(target_ = Limited(position));
}

void Scroller::BringIntoView(const Rect& box) {
    const float start = box.Position().*Along(direction_), end = start + box.Size().*Along(direction_);
    SetPosition(std::min(start, std::max(Position(), end - owner_.Size().*Along(direction_))));
}

void Scroller::MoveTo(float position) {
    if (round_ > 0) {
        const float wrapped = std::fmod(std::fmod(position, round_) + round_, round_);
        target_ += wrapped - std::exchange(position, wrapped);
    }
    if (std::exchange(owner_.scrolled_.*Along(direction_), position) != position) owner_.OnScrolled();
}

void Scroller::KeepBetweenEnds() {
    if (motion_ == Motion::Resting && Position() != 0) MoveTo(Limited(Position()));
}

bool Scroller::Catch() {
    if (motion_ != Motion::Gliding) return false;
    EaseTo(Position());
    return std::abs(speed_) > AimableGlide;
}

void Scroller::BeginDrag(float finger) {
    motion_ = Motion::Dragged;
    finger_ = finger;
    trail_ = {finger};
    const float end = Limited(Position());
    target_ = end + PullFor(Position() - end, MostStretch());
}

void Scroller::Drag(float finger) {
    target_ += std::exchange(finger_, finger) - finger;
    const float end = Limited(target_);
    MoveTo(end + Stretch(target_ - end, MostStretch()));
}

void Scroller::EndDrag() {
    const float speed = (trail_.front() - finger_) / (static_cast<float>(trail_.size()) * FrameSeconds);
    speed_ = std::clamp(speed, -FastestGlide, FastestGlide);
    motion_ = Motion::Gliding;
    if (Limited(Position()) != Position()) EaseTo(Position());
}

void Scroller::Wheel(float notches) {
    if (motion_ != Motion::Dragged) EaseTo((motion_ == Motion::Easing ? target_ : Position()) - notches * WheelStep);
}

void Scroller::EaseTo(float target) {
    target_ = Limited(target);
    motion_ = Motion::Easing;
}

void Scroller::Glide() {
    const float next = Position() + speed_ * FrameSeconds, end = Limited(next);
    speed_ *= next == end ? GlideKeeps : GlideKeepsPastEnd;
    if (std::abs(speed_) < SlowestGlide) EaseTo(next);
    MoveTo(std::clamp(next, end - MostStretch(), end + MostStretch()));
}

void Scroller::Step() {
    switch (motion_) {
        case Motion::Resting: return KeepBetweenEnds();
        case Motion::Dragged:
            trail_.push_back(finger_);
            if (trail_.size() > TrailFrames) trail_.pop_front();
            return;
        case Motion::Gliding: return Glide();
        case Motion::Easing:
            const float way = target_ - Position();
            if (std::abs(way) < 0.5f) return SetPosition(target_);
            // Far down a long list, a smaller step would be lost to rounding.
            return MoveTo(Position() + std::copysign(std::max(std::abs(way) * EasingShare, 0.5f), way));
    }
}

}  // namespace Engine::UI
