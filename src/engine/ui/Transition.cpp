#include "engine/ui/Transition.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Clock.h"
#include "engine/base/SlowSteps.h"
#include "engine/ui/Toolkit.h"

namespace Engine::UI {
namespace {

/// How many pixels it moves when the property grows by one: no end of them for what only jumps.
float PixelsForOne(const Property& property, const Widget& widget) {
    // A holder may have no size of its own.
    const float side = std::max(widget.Size().Length(), 400.0f);
    if (property.name == "x" || property.name == "y") return 1;
    if (property.name.starts_with("scale")) return side / 2;
    if (property.name == "rotation") return Radians(side / 2);
    if (property.name == "alpha") return SlowSteps::WayBetween(Color{0, 0, 0, 0}, Color{0, 0, 0, 1});
    return std::numeric_limits<float>::infinity();
}

/// Whether a track that goes on for ever moves so slowly at this time that it waits for a later frame.
bool MayPause(const auto& track, double time) {
    const auto next = std::ranges::upper_bound(track.segments, time, {}, [](const auto& each) { return each.start; });
    if (next == track.segments.begin() || track.resting) return false;
    const auto& now = *std::prev(next);
    // What begins may begin elsewhere.
    if (time < now.start + Clock::FrameSeconds || time >= now.start + now.length) return false;
    const std::int64_t frame = Clock::Frame();
    const double start =
        time - static_cast<double>(frame - SlowSteps::LastStep(frame, SlowSteps::LongestPause)) * Clock::FrameSeconds;
    const auto valueAt = [&](double then) {
        const double share = std::clamp((then - now.start) / now.length, 0.0, 1.0);
        return Lerp(now.from.number, now.to.number, Eased(now.ease, static_cast<float>(share)));
    };
    const float way = std::abs(valueAt(start + SlowSteps::LongestPause * Clock::FrameSeconds) - valueAt(start));
    const int pause = SlowSteps::PauseFor(way * PixelsForOne(*track.property, *track.target));
    return SlowSteps::LastStep(frame, pause) != frame;
}

}  // namespace

void Play(const Ref<Transition>& transition, Delegate<> completion, const PlayOptions& options) {
    if (transition) return transition->Play(std::move(completion), options);
    Guard(completion);
}

void Transition::Add(Widget& target, const Property& property, Segment segment) {
    length_ = std::max(length_, segment.start + segment.length);
    auto track = std::ranges::find_if(
        tracks_, [&](const Track& other) { return other.target == &target && other.property == &property; });
    if (track == tracks_.end()) track = tracks_.insert(track, {&target, &property});
    const auto place = std::ranges::upper_bound(track->segments, segment.start, {}, &Segment::start);
    track->segments.insert(place, std::move(segment));
}

void Transition::Play(Delegate<> completion, const PlayOptions& options) {
    Stop();
    if (!IsAlive()) return;
    // The earlier completion may have played it again. Stopping that play too would never end for a completion that
    // always does, so it is taken over, and calls back with this one.
    completions_.push_back(std::move(completion));
    options_ = options;
    options_.delay = std::max(options.delay, 0.0);
    options_.from = std::clamp(options.from, 0.0, length_);
    options_.to = std::clamp(options.to.value_or(length_), options_.from, length_);
    playing_ = true;
    for (Track& track : tracks_) track.resting = nullptr;
    if (RoundLength() <= 0) return Stop();

    firstFrame_ = Clock::Frame() + Clock::IsPastTweenStart();
    play_ = Toolkit::Instance().Schedule(*this);
    ShowAfter(0);
}

void Transition::Stop() {
    if (!std::exchange(playing_, false)) return;
    const auto completions = std::exchange(completions_, {});
    ShowAfter(RoundLength());
    for (const Delegate<>& completion : completions) {
        if (IsAlive()) Guard(completion);
    }
}

double Transition::RoundLength() const {
    return *options_.to - options_.from;
}

void Transition::Advance() {
    const double time = static_cast<double>(Clock::Frame() - firstFrame_ + 1) * Clock::FrameSeconds - options_.delay;
    if (time <= 0) return;
    const double rounds = std::floor((time + Clock::Tolerance) / RoundLength());
    if (options_.times >= 0 && rounds >= std::max(options_.times, 1)) return Stop();
    const double inRound = std::max(time - rounds * RoundLength(), 0.0);
    if (options_.times >= 0 || options_.reversed) return ShowAfter(inRound);
    for (Track& track : tracks_) {
        if (track.target && !MayPause(track, options_.from + inRound)) Show(track, options_.from + inRound);
    }
}

void Transition::ShowAfter(double seconds) {
    const double time = options_.reversed ? *options_.to - seconds : options_.from + seconds;
    for (Track& track : tracks_) {
        if (track.target) Show(track, time);
    }
}

void Transition::Show(Track& track, double time) {
    const double reached = time + Clock::Tolerance;
    const auto next = std::ranges::upper_bound(track.segments, reached, {}, &Segment::start);
    const PropertyValue* resting = nullptr;
    if (next == track.segments.begin()) {
        // A jump that lies ahead is only undone when this play has been past it.
        if (next->jumps && !track.resting) return;
        resting = &next->from;
    } else if (const Segment& now = *std::prev(next); reached >= now.start + now.length) {
        resting = &now.to;
    } else {
        const float progress = Eased(now.ease, static_cast<float>((time - now.start) / now.length));
        track.resting = nullptr;
        return track.property->set(*track.target, {Lerp(now.from.number, now.to.number, progress),
                                                   Lerp(now.from.color, now.to.color, progress)});
    }
    if (std::exchange(track.resting, resting) != resting) track.property->set(*track.target, *resting);
}

}  // namespace Engine::UI
