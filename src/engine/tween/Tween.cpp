/*
 * Keeps the lists of running tweens and implements the handles that steer them. A new timeline
 * enters the list of its kind, and `Tweens::Step` then seeks it once a frame until it is over or a
 * sequence takes it on. Stopping only sets a flag, and the entry is removed during a later step.
 * The list and the handles share ownership, so a tween runs on without its handle, and a handle
 * stays usable after the tween has ended.
 */
#include "engine/tween/Tween.h"

#include <fmt/core.h>

#include <algorithm>
#include <array>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Guard.h"
#include "engine/base/PerRun.h"
#include "engine/tween/Timeline.h"

namespace Engine {
namespace {

using Timelines = std::vector<std::shared_ptr<Timeline>>;

struct TweenLists {
    // Indexed by `TweenKind`, so the size must match the number of kinds.
    std::array<Timelines, 2> byKind;  ///< each in start order
};

class TrackTimeline final : public Timeline {
public:
    explicit TrackTimeline(std::unique_ptr<TweenTrack> track) : track_(std::move(track)) {}

private:
    void Begin() override { track_->Begin(); }
    void Show(float progress) override { track_->Write(progress); }
    void ShowStart() override { track_->Write(0); }

    std::unique_ptr<TweenTrack> track_;
};

/// Ends with the receiver of its setter too.
class NumberTimeline final : public Timeline {
public:
    NumberTimeline(float from, float to, Delegate<float> set) : from_(from), to_(to), set_(std::move(set)) {}
    bool IsOrphan() const override { return Timeline::IsOrphan() || set_.IsOrphan(); }

private:
    // At 1 the end value itself is written, since interpolation could miss it by a rounding error.
    void Show(float progress) override { set_(progress == 1 ? to_ : Lerp(from_, to_, progress)); }
    void ShowStart() override { set_(from_); }

    float from_, to_;
    Delegate<float> set_;
};

Tween Start(std::shared_ptr<Timeline> timeline, TweenTarget target, double seconds, TweenKind kind) {
    timeline->target = std::move(target);
    // Negative lengths and NaN become 0, and such a tween reaches its end in its first step.
    timeline->seconds = seconds > 0 ? seconds : 0;
    Timeline::Schedule(timeline, kind);
    return Tween(std::move(timeline));
}

/// A copy, since callbacks may start further tweens.
Timelines Running(const Timeline::Filter& filter = [](const Timeline&) { return true; }) {
    Timelines found;
    for (const Timelines& list : PerRun<TweenLists>().byKind) {
        for (const auto& timeline : list) {
            // Steps of a sequence are left out, because the sequence answers for them through
            // `Any`. A match on one step thus finds the whole sequence.
            if (!timeline->sequence && !timeline->IsOver() && timeline->Any(filter)) found.push_back(timeline);
        }
    }
    return found;
}

Timelines RunningOn(const TweenTarget& target) {
    // A target whose span does not last finds nothing, even if tweens would compare equal to it.
    if (!target.span.Lasts()) return {};
    // The aspect is compared too, so a search for an object's placement passes over tweens that
    // belong to the object as a whole.
    return Running([&](const Timeline& timeline) { return timeline.target == target; });
}

}  // namespace

TweenTarget::TweenTarget(const Object* object, Aspect which)
    : span(object ? object->OwnScope().Span() : Lifetime::Begin()), aspect(which) {
    // Begun and ended at once, the span counts as gone. A default one would mean a tween that
    // belongs to nobody, and it would run.
    if (!object) span.End();
}

void Timeline::Schedule(std::shared_ptr<Timeline> timeline, TweenKind kind) {
    // The flag adds 0 or 1: made in frame 100 after the tween start has passed, a tween first runs
    // in frame 101.
    timeline->firstFrame = Clock::Frame() + Clock::IsPastTweenStart();
    PerRun<TweenLists>().byKind[static_cast<std::size_t>(kind)].push_back(std::move(timeline));
}

const Tween& Tween::WithEase(Ease ease) const {
    if (timeline_) timeline_->ease = ease;
    return *this;
}

const Tween& Tween::WithLoops(int times, LoopKind kind) const {
    if (timeline_) {
        // Any negative count means endless, and 0 becomes a single round.
        timeline_->loops = times < 0 ? ForEver : std::max(times, 1);
        timeline_->loopKind = kind;
    }
    return *this;
}

const Tween& Tween::OnUpdate(Delegate<> update) const {
    if (IsRunning()) timeline_->update = std::move(update);
    return *this;
}

const Tween& Tween::OnComplete(Delegate<> completion) const {
    if (IsRunning()) timeline_->completion = std::move(completion);
    return *this;
}

void Tween::Kill() const {
    if (timeline_) timeline_->Stop();
}

void Tween::Complete() const {
    // The local copy keeps the timeline alive if a callback destroys or reassigns this handle.
    if (const auto timeline = timeline_) timeline->Complete();
}

bool Tween::IsRunning() const {
    // Both checks are needed: a completed step of a sequence is not over while the sequence runs,
    // as it may be played again.
    return timeline_ && !timeline_->IsOver() && !timeline_->IsCompleted();
}

std::shared_ptr<Activity> Tween::AsActivity() const {
    return timeline_;
}

Tween StartTween(TweenTarget target, double seconds, std::unique_ptr<TweenTrack> track, TweenKind kind) {
    return Start(std::make_shared<TrackTimeline>(std::move(track)), std::move(target), seconds, kind);
}

Tween TweenNumber(TweenTarget target, float from, float to, double seconds, Delegate<float> set) {
    return Start(std::make_shared<NumberTimeline>(from, to, std::move(set)), std::move(target), seconds,
                 TweenKind::Scene);
}

void KillTweens(const TweenTarget& target) {
    // Works on a copy of the list that shares ownership, as does `CompleteTweens`, whose callbacks
    // may start or end other tweens meanwhile.
    for (const auto& timeline : RunningOn(target)) timeline->Stop();
}

void CompleteTweens(const TweenTarget& target) {
    for (const auto& timeline : RunningOn(target)) timeline->Complete();
}

void Tweens::Step(TweenKind kind) {
    Timelines& list = PerRun<TweenLists>().byKind[static_cast<std::size_t>(kind)];
    const std::int64_t frame = Clock::Frame();
    bool anyToDrop = false;
    // The count is fixed beforehand, so tweens started by callbacks wait for a later step. An
    // index is used because adding them may move the vector's storage.
    for (std::size_t i = 0, count = list.size(); i < count; ++i) {
        Timeline& timeline = *list[i];
        if (timeline.sequence || timeline.IsOver()) {
            anyToDrop = true;
        } else if (frame >= timeline.firstFrame) {
            // Counted in whole frames, not summed up, so no rounding error builds up. The first
            // step already shows one frame's length.
            const double time = static_cast<double>(++timeline.framesRun) * Clock::FrameSeconds;
            // A failure stops this tween alone, and the rest of the list still takes its step.
            if (!Guard([&] { timeline.Seek(time); })) timeline.Stop();
        }
    }
    // Erased only after the loop, which keeps the indexes valid and the others in start order.
    if (anyToDrop) std::erase_if(list, [](const auto& timeline) { return timeline->sequence || timeline->IsOver(); });
}

int Tweens::RunningCount() {
    return static_cast<int>(Running().size());
}

void Tweens::Dump(std::string& out) {
    for (const auto& timeline : Running()) {
        out += fmt::format("tween {} s x {}, frame {}\n", timeline->seconds, timeline->loops, timeline->framesRun);
    }
}

}  // namespace Engine
