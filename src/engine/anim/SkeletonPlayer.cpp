/*
 * Keeps the plays of each track, moves their time on once per step, and works out the drawn pieces
 * from those times on demand. `Play`, `Queue` and `ShowMoment` change the tracks; `Advance` adds
 * the time, drops what has blended out, calls the handlers and starts what is due in the queues.
 * `PoseAt` lays the tracks over the set-up pose from the lowest up, `PiecesAt` turns that pose
 * into placed pictures, and `Pieces` chooses whether an earlier frame will do in place of this
 * one. Drawing changes no state, so a pose depends only on the plays, the time scale and the
 * clock.
 */
#include "engine/anim/SkeletonPlayer.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>

#include "engine/anim/Skeleton.h"
#include "engine/anim/StepList.h"
#include "engine/base/Clock.h"
#include "engine/base/SlowSteps.h"
#include "engine/scene/ComponentKinds.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
namespace {

/// Whose lips move may still breathe in every second frame.
constexpr float WayOfASwap = 6;

}  // namespace

// A loop of 2 seconds stands at 1 after 5 seconds, while a single play stays at 2. A length of 0
// takes the second way, as `fmod` by 0 gives no number. A moment before the play began counts as
// its start.
float SkeletonPlay::TimeInPass(double ago) const {
    const double length = motion_->length, time = std::max(Time() - ago, 0.0);
    return static_cast<float>(loops_ && length > 0 ? std::fmod(time, length) : std::min(time, length));
}

// Grows evenly over `BlendSeconds`: 0.1 seconds after the start it is about a half.
float SkeletonPlay::Weight(double ago) const {
    return std::clamp(static_cast<float>((Time() - ago + Clock::Tolerance) / Skeleton::BlendSeconds), 0.0f, 1.0f);
}

bool SkeletonPlay::TakeEndedPass() {
    const double length = motion_->length;
    // Measured from the start of the play and not from the last pass, so no error adds up: with a
    // length of 2 and one pass counted, the next ends at 4.
    if (IsOver() || Time() + Clock::Tolerance < length * static_cast<double>(passes_ + 1)) return false;
    ++passes_;
    return true;
}

SkeletonPlayer::Authored SkeletonPlayer::Authored::Read(ComponentReader& reader) {
    return {RendererLook::Read(reader), reader.Link<Skeleton>("data"), reader.Text("play"), reader.Flag("loop", true),
            reader.Words("skins")};
}

// The skeleton has to be set first, because `Play` and `AddSkin` look names up in it at once.
SkeletonPlayer::SkeletonPlayer(const Authored& authored) : Renderer(authored.look), skeleton_(authored.skeleton) {
    if (!authored.animation.empty()) Play(0, authored.animation, authored.loop);
    for (const std::string& skin : authored.skins) AddSkin(skin);
}

// The plays point to motions found in the old rig and the skins are indices into it, so both must
// go along with it.
void SkeletonPlayer::SetSkeleton(std::shared_ptr<const Skeleton> skeleton) {
    Reset();
    ClearSkins();
    skeleton_ = std::move(skeleton);
}

bool SkeletonPlayer::Track::IsMoving() const {
    // Relies on a track having a play whenever its queue is empty; `plays.back()` would otherwise
    // be undefined.
    return !queue.empty() || plays.size() > 1 || !plays.back()->IsOver();
}

// The new play becomes the current one, and the older ones stay to blend from until `Advance`
// drops them.
void SkeletonPlayer::Track::Begin(Own<SkeletonPlay> play) {
    // One that never advanced has never been seen: there is nothing to blend from.
    if (!plays.empty() && plays.back()->seconds_ == 0) plays.pop_back();
    plays.push_back(std::move(play));
}

// Joins the step list for a missing animation too, since `Advance` still has to complete its play.
Own<SkeletonPlay> SkeletonPlayer::NewPlay(std::string_view animation, bool loop) {
    Own<SkeletonPlay> play = MakeOwn<SkeletonPlay>();
    play->name_ = animation;
    play->loops_ = loop;
    play->motion_ = FindMotion(animation);
    StepList<SkeletonPlayer>::Join(*this);
    return play;
}

Ref<SkeletonPlay> SkeletonPlayer::Play(int trackIndex, std::string_view animation, bool loop) {
    Own<SkeletonPlay> play = NewPlay(animation, loop);
    // Leaves before `tracks_[trackIndex]` can create a track, so a missing animation neither
    // disturbs what runs nor leaves an empty track behind.
    if (!play->motion_) return missing_.emplace_back(std::move(play));
    Track& track = tracks_[trackIndex];
    track.queue.clear();
    track.Begin(std::move(play));
    return track.plays.back();
}

Ref<SkeletonPlay> SkeletonPlayer::Queue(int trackIndex, std::string_view animation, bool loop, double delay) {
    // A missing animation goes to `Play`, which puts it among the missing ones; on an unused track
    // without a delay there is nothing to wait for, so it begins at once.
    if (!HasAnimation(animation) || (!tracks_.contains(trackIndex) && !(delay > 0))) {
        return Play(trackIndex, animation, loop);
    }
    const Ref<SkeletonPlay> play = tracks_[trackIndex].queue.emplace_back(NewPlay(animation, loop));
    play->delay_ = delay;
    return play;
}

// Can be called every frame with a new time: the play is made only when another animation is
// current, and otherwise just moved. A missing animation leaves the track as it was.
void SkeletonPlayer::ShowMoment(int trackIndex, std::string_view animation, float seconds) {
    if (const auto current = Current(trackIndex); !current || current->name_ != animation) {
        if (!HasAnimation(animation)) return;
        Play(trackIndex, animation, false);
    }
    auto& [plays, queue] = tracks_[trackIndex];
    queue.clear();
    // With only the current play left, `PoseAt` applies it in full and no blending takes place.
    plays.erase(plays.begin(), plays.end() - 1);
    // A single play that has ended stands still.
    plays.back()->loops_ = false;
    plays.back()->passes_ = 1;
    plays.back()->seconds_ = seconds;
}

// None also while a track has only queued plays that wait for their delay.
Ref<SkeletonPlay> SkeletonPlayer::Current(int track) const {
    const auto found = tracks_.find(track);
    return found == tracks_.end() || found->second.plays.empty() ? nullptr : found->second.plays.back().Get();
}

void SkeletonPlayer::ClearSkins() {
    skins_.clear();
}

bool SkeletonPlayer::AddSkin(std::string_view name) {
    const int skin = skeleton_ ? skeleton_->Rig().FindSkin(name) : -1;
    if (skin < 0) return false;
    // A skin that is already worn moves to the end: adding 1 to {1, 2} gives {2, 1}, and 1 now
    // wins.
    std::erase(skins_, skin);
    skins_.push_back(skin);
    return true;
}

std::vector<std::string> SkeletonPlayer::Skins() const {
    std::vector<std::string> names;
    // There is a skeleton whenever `skins_` holds something, as `AddSkin` demands one and
    // `SetSkeleton` clears the list.
    for (const int skin : skins_) names.push_back(skeleton_->Rig().skins[skin].name);
    return names;
}

const SkeletonMotion* SkeletonPlayer::FindMotion(std::string_view animation) const {
    return skeleton_ ? skeleton_->Rig().FindMotion(animation) : nullptr;
}

bool SkeletonPlayer::HasAnimation(std::string_view animation) const {
    return FindMotion(animation) != nullptr;
}

float SkeletonPlayer::LengthOf(std::string_view animation) const {
    const SkeletonMotion* motion = FindMotion(animation);
    return motion ? motion->length : 0;
}

void SkeletonPlayer::Reset() {
    tracks_.clear();
    missing_.clear();
}

void SkeletonPlayer::OnDestroyed() {
    Reset();
}

bool SkeletonPlayer::IsAnimating() const {
    return !missing_.empty() || std::ranges::any_of(tracks_, [](const auto& entry) { return entry.second.IsMoving(); });
}

bool SkeletonPlayer::IsAwake() const {
    if (IsRunning() || !IsEnabled()) return IsRunning();
    // No hook tells of what happens below a hidden UI object, so it stays on the list and looks each time.
    Ref<SceneObject> object = &Owner();
    while (object && (object->IsActive() || object->Host())) object = object->Parent();
    return !object;
}

// Works in two rounds: the first moves the time and only notes what ended or is due, the second
// calls handlers and starts plays. A handler may add or clear tracks, which must not happen while
// the loop goes over them.
void SkeletonPlayer::Advance() {
    if (!IsAwake()) return;
    const double step = timeScale_ * Clock::FrameSeconds;
    std::vector<std::pair<int, Ref<SkeletonPlay>>> ended, due;
    for (auto& [index, track] : tracks_) {
        auto& [plays, queue] = track;
        if (!track.IsMoving()) continue;
        for (const auto& play : plays) play->seconds_ += step;
        // Only the current play counts its passes; those blending out move on without completing.
        const bool endsPass = !plays.empty() && plays.back()->TakeEndedPass();
        if (endsPass) ended.emplace_back(index, plays.back());
        while (plays.size() > 1 && plays[1]->Weight(0) >= 1) plays.erase(plays.begin());
        if (queue.empty()) continue;
        // An empty track counts down the delay of its first queued play. Otherwise the change
        // comes when the current pass ends, so a loop gives way there too, or at once if a single
        // play is already over.
        if (plays.empty() ? (queue.front()->delay_ -= step) <= Clock::Tolerance : endsPass || plays.back()->IsOver()) {
            due.emplace_back(index, queue.front());
        }
    }

    // A handler may replace or reset what has ended beside it, which is then silent.
    const std::vector<Ref<SkeletonPlay>> missing(missing_.begin(), missing_.end());
    for (const auto& [index, play] : ended) {
        if (play && !IsDying() && play == Current(index)) play->onComplete_.Call();
    }
    for (const auto& [index, play] : due) {
        // Gone if a handler has emptied the queue. If it is still there it is still the first,
        // because the queue otherwise only grows at its end.
        if (!play) continue;
        Track& track = tracks_[index];
        track.Begin(std::move(track.queue.front()));
        track.queue.erase(track.queue.begin());
    }
    // Goes over a copy made before the handlers ran, so a missing animation that a handler plays
    // waits for the next step and cannot keep this loop going.
    for (const auto& play : missing) {
        if (play && !IsDying()) play->onComplete_.Call();
        std::erase_if(missing_, [&](const auto& other) { return play == other.Get(); });
    }
}

SkeletonPose SkeletonPlayer::Pose() const {
    return PoseAt(Clock::Frame());
}

SkeletonPose SkeletonPlayer::PoseAt(std::int64_t frame) const {
    if (!skeleton_) return {};
    const SkeletonPose& setUp = skeleton_->Rig().setUp;
    SkeletonPose pose = setUp;
    for (const auto& entry : tracks_) {
        const Plays& track = entry.second.plays;
        if (track.empty()) continue;
        const double step = entry.second.IsMoving() ? timeScale_ * Clock::FrameSeconds : 0;
        // Seconds of animation between that frame and now, negative for a coming one. Three frames
        // back at a time scale of 0.25 is three quarters of a frame's time; on a track that stands
        // still it is 0.
        const auto ago = [&](std::int64_t then) { return step * static_cast<double>(Clock::Frame() - then); };
        const auto apply = [&](const SkeletonPlay& play, SkeletonPose& to) {
            const int pause = play.motion_->FramesToAPose();
            play.motion_->Apply(play.TimeInPass(ago(SlowSteps::LastStep(frame, pause))), setUp, to);
        };
        // Each newer play is applied to the pose of the lower tracks and not to that of the play
        // before it, so what only the older one had keys for fades out with it.
        const SkeletonPose below = track.size() > 1 ? pose : SkeletonPose();
        apply(*track.front(), pose);
        for (auto play = track.begin() + 1; play != track.end(); ++play) {
            SkeletonPose next = below;
            apply(**play, next);
            pose.BlendTowards(next, (*play)->Weight(ago(frame)));
        }
    }
    return pose;
}

std::vector<SkeletonPlayer::Piece> SkeletonPlayer::PiecesAt(std::int64_t frame, const Affine& toTarget) const {
    const SkeletonRig& rig = skeleton_->Rig();
    const SkeletonPose pose = PoseAt(frame);
    const std::vector<Affine> boneMaps = rig.BoneMaps(pose);
    std::vector<Piece> pieces;
    pieces.reserve(rig.slots.size());
    for (int index = 0; index < std::ssize(rig.slots); ++index) {
        const auto& [color, shown] = pose.slots[index];
        const SheetPart* part = skeleton_->PartOf(index, shown, skins_);
        const Picture* sheet = part ? skeleton_->Sheet(part->sheet) : nullptr;
        // Slots that show nothing are left out, so a place in `pieces` is not a slot number, and
        // `Distance` has to compare the parts themselves.
        if (!sheet) continue;
        const SkeletonRig::Slot& slot = rig.slots[index];
        pieces.push_back({part, sheet, toTarget * boneMaps[slot.bone] * slot.attachments[shown].toBone, color});
    }
    return pieces;
}

float SkeletonPlayer::Distance(std::span<const Piece> from, std::span<const Piece> to) {
    float farthest = from.size() == to.size() ? 0 : WayOfASwap;
    for (std::size_t i = 0; i < from.size(); ++i) {
        const SheetPart& part = *from[i].part;
        const bool isInPlace = i < to.size() && to[i].part == &part;
        // A part usually keeps its place in the list; when another slot has appeared or vanished
        // before it, it is searched for.
        const auto other =
            isInPlace ? to.begin() + static_cast<std::ptrdiff_t>(i) : std::ranges::find(to, &part, &Piece::part);
        if (other == to.end()) {
            farthest = std::max(farthest, WayOfASwap);
            continue;
        }
        const Vec2 corner = part.area.Position() - part.pivot, size = part.area.Size();
        // The part's box round its pivot with y up, hence the negative height: a corner at (-15,
        // -20) with size (30, 40) gives a box from y 20 down to -20.
        const Rect area{corner.x, -corner.y, size.x, -size.y};
        farthest = std::max({farthest, SlowSteps::WayBetween(from[i].color, other->color),
                             SlowSteps::WayBetween(from[i].toTarget, other->toTarget, area)});
    }
    return farthest;
}

std::vector<SkeletonPlayer::Piece> SkeletonPlayer::Pieces(const Affine& toTarget) const {
    const std::int64_t frame = Clock::Frame(), start = SlowSteps::LastStep(frame, SlowSteps::LongestPause);
    std::vector<Piece> now = PiecesAt(frame, toTarget);
    if (!IsAnimating()) return now;
    std::vector<Piece> first = start == frame ? now : PiecesAt(start, toTarget);
    // Measures how far the pieces get over the longest pause, looking ahead if need be, and takes
    // the pause that this way allows.
    const int pause = SlowSteps::PauseFor(Distance(first, PiecesAt(start + SlowSteps::LongestPause, toTarget)));
    const std::int64_t step = SlowSteps::LastStep(frame, pause);
    if (step == frame) return now;
    std::vector<Piece> last = step == start ? std::move(first) : PiecesAt(step, toTarget);
    // It may have been somewhere else in between.
    const float wayInPause = Distance(last, now) * static_cast<float>(SlowSteps::LongestPause / pause);
    // The way since the last step is scaled up to the longest pause: if `pause` is a third of
    // that, a way of 1 counts as 3. Only if this still allows so long a pause are the older pieces
    // drawn.
    return SlowSteps::PauseFor(wayInPause) >= pause ? last : now;
}

// Taken from the set-up pose with the worn skins, so it does not follow the animation.
Rect SkeletonPlayer::Bounds() const {
    const Rect pixels = skeleton_ ? skeleton_->Bounds(skins_) : Rect();
    const Vec2 corner = pixels.Position() / PixelsPerUnit, size = pixels.Size() / PixelsPerUnit;
    return {corner.x, corner.y, size.x, size.y};
}

void SkeletonPlayer::Draw(Batch& batch, const DrawPlace& place) const {
    if (!skeleton_) return;
    for (const auto& [part, sheet, toTarget, color] : Pieces(place.localToTarget * PixelsToUnits)) {
        // The pivot is passed relative to the part's own corner: (25, 40) in an area at (10, 20)
        // becomes (15, 20).
        AddPicture(batch, place, sheet->Region().Part(part->area), part->pivot - part->area.Position(), toTarget,
                   color);
    }
}

void SkeletonPlayer::Describe(std::string& out) const {
    Renderer::Describe(out);
    if (skeleton_) out += " skeleton " + skeleton_->Name();
    // A track reads like "track 0 walk at 1.5 then run", with plays that are blending out before
    // the current one.
    for (const auto& [index, track] : tracks_) {
        for (const auto& play : track.plays)
            out += fmt::format(" track {} {} at {}", index, play->name_, play->seconds_);
        for (const auto& play : track.queue) out += " then " + play->name_;
    }
    for (const std::string& skin : Skins()) out += " skin " + skin;
}

}  // namespace Engine
