/*
 * Drives an object through named states, each shown by a clip or by a skeleton's animation. Read
 * turns the authored node into a shared Plan. Play finds the state, resets the clock and the
 * flags, and joins the StepList. Advance then adds a frame to seconds_, notes when a pass ends,
 * and one step later asks NextState where to go. Show turns seconds_ into a picture through pose_
 * or the skeleton.
 */
#include "engine/anim/Animator.h"

#include <fmt/core.h>

#include "engine/anim/AnimationClip.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/anim/StepList.h"
#include "engine/base/Clock.h"
#include "engine/iso/Heading.h"
#include "engine/scene/ComponentKinds.h"

namespace Engine {

Animator::Authored Animator::Authored::Read(ComponentReader& reader) {
    Plan plan{.loops = reader.Words("loops")};
    plan.walk = reader.Text("walk", plan.walk);
    plan.headings = reader.Flag("headings");
    plan.mirrors = reader.Flag("mirrors", true);
    for (const DataNode& node : reader.Node().children) {
        ComponentReader line = reader.For(node);
        if (node.tag != "state") line.UnknownTag();
        State state{line.RequiredText("name"), line.Flag("loop"), line.Link<AnimationClip>("clip")};
        // Falls back to the state's own name, so a bare state "run" plays the animation "run".
        if (!line.Has("clip")) state.animation = line.Text("animation", state.name);
        if (std::ranges::count(plan.states, state.name, &State::name) > 0) {
            line.Problem(fmt::format("\"{}\" is there already", state.name));
        }
        plan.states.push_back(std::move(state));
    }
    return {std::make_shared<Plan>(std::move(plan))};
}

Ref<SkeletonPlayer> Animator::Figure() const {
    if (!figure_) figure_ = Owner().FindBelow<SkeletonPlayer>();
    return figure_;
}

std::optional<Animator::State> Animator::FindState(std::string_view name) const {
    State state{.name = std::string(name), .animation = std::string(name)};
    if (plan_->states.empty()) {
        if (!Figure() || !Figure()->HasAnimation(name)) return std::nullopt;
    } else {
        const auto found = std::ranges::find(plan_->states, name, &State::name);
        if (found == plan_->states.end()) return std::nullopt;
        state = *found;
    }
    state.loops |= name == Idle || name == plan_->walk || std::ranges::count(plan_->loops, name) > 0;
    return state;
}

void Animator::Play(std::string_view name) {
    std::optional<State> state = FindState(name);
    if (!state) return;
    state_ = *std::move(state);
    if (state_.clip) {
        length_ = state_.clip->Length();
    } else {
        length_ = Figure() ? Figure()->LengthOf(state_.animation) : 0;
    }
    version_ = state_.animation;
    versionLength_ = length_;
    // Forgets the last picture, so that ChooseVersion chooses afresh for the new animation even
    // when the heading is the same.
    picture_ = -1;
    seconds_ = 0;
    hasEndedPass_ = isResting_ = false;
    pose_.Undo();
    // While it is not running the state is only stored, and OnEnabled shows it later.
    if (IsRunning()) Show();
    StepList<Animator>::Join(*this);
}

float Animator::NormalizedTime() const {
    if (seconds_ == 0) return 0;
    // A state without length takes one frame.
    return static_cast<float>((seconds_ + Clock::Tolerance) / std::max<double>(length_, Clock::FrameSeconds));
}

void Animator::OnCreated() {
    if (plan_->headings) Owner().KeepFacingViewer();
}

void Animator::OnEnabled() {
    if (state_.name.empty()) return Play(Idle);
    Show();
    StepList<Animator>::Join(*this);
}

void Animator::Advance() {
    if (speed_ == 0) return;
    // Acts on the end noted in the previous step, so the last moment of a pass stays visible for
    // one step before another state begins.
    if (std::exchange(hasEndedPass_, false)) {
        if (const std::string_view next = NextState(); !next.empty()) return Play(next);
        isResting_ = !state_.loops;
    }
    // Comparing whole passes finds the end in looping states too: with a length of 1, going from
    // 1.99 to 2.01 lifts the floor from 1 to 2.
    const float passes = std::floor(NormalizedTime());
    seconds_ += speed_ * Clock::FrameSeconds;
    hasEndedPass_ = std::floor(NormalizedTime()) > passes;
    Show();
}

std::string_view Animator::NextState() const {
    if (moving_ && state_.loops) return {};
    // While moving, only a state that does not loop gets this far; it falls through to idle if
    // there is no walking state.
    if (moving_ && HasState(plan_->walk)) return plan_->walk;
    return state_.name != Idle && HasState(Idle) ? Idle : std::string_view();
}

void Animator::Show() {
    const bool wraps = state_.loops && length_ > 0;
    const auto seconds = static_cast<float>(wraps ? std::fmod(seconds_, length_) : seconds_ + Clock::Tolerance);
    if (state_.clip) {
        pose_.Show(Owner(), *state_.clip, seconds_ == 0 ? 0 : seconds);
    } else if (const auto figure = Figure()) {
        if (plan_->headings) ChooseVersion(*figure);
        // Stretches the state's time to the version's length, so that a change of heading keeps
        // the share of the pass: 0.5 of 1 second becomes 0.4 in a version of 0.8 seconds.
        figure->ShowMoment(0, version_, length_ > 0 ? seconds * (versionLength_ / length_) : seconds);
    }
}

void Animator::ChooseVersion(SkeletonPlayer& figure) {
    const int picture = Iso::PictureOf(Owner().LocalAngles().y);
    if (std::exchange(picture_, picture) == picture) return;

    version_ = fmt::format("{}_{}", state_.animation, picture);
    const bool hasOwn = figure.HasAnimation(version_);
    if (!hasOwn) {
        version_ = state_.animation + "_back";
        if (!Iso::LooksAway(picture) || !figure.HasAnimation(version_)) version_ = state_.animation;
    }
    versionLength_ = figure.LengthOf(version_);

    if (!plan_->mirrors) return;
    Vec3 scale = figure.Owner().LocalScale();
    // Sets the sign and keeps the size, so repeated calls do not flip the figure back. A version
    // made for this very picture is never mirrored.
    scale.x = std::copysign(scale.x, !hasOwn && Iso::LooksLeft(picture) ? -1.0f : 1.0f);
    figure.Owner().SetLocalScale(scale);
}

void Animator::Describe(std::string& out) const {
    out += fmt::format(" state {} at {} speed {}{}", state_.name, seconds_, speed_, moving_ ? " moving" : "");
}

}  // namespace Engine
