/*
 * Plays other timelines as steps of one longer timeline. Adding a step makes the sequence its
 * driver, and the tween list then lets go of it. The eased progress of a round becomes a time in
 * seconds, and each step concerned is sought to that time less its own start. Running backwards or
 * starting a new round goes through the steps from last to first, so that where several write the
 * same property the earliest has the last word.
 */
#include "engine/tween/Sequence.h"

#include <algorithm>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/tween/Timeline.h"

namespace Engine {
namespace {

class SequenceTimeline final : public Timeline {
public:
    ~SequenceTimeline() override {
        // A handle may keep a step alive longer than the sequence. Once stopped, the step answers
        // `IsOver` without following its plain pointer to the sequence.
        for (const Step& step : steps_) step.timeline->Stop();
    }

    void Add(double start, std::shared_ptr<Timeline> step) {
        step->sequence = this;
        // Must come before the length is taken: an endless step would make the sequence infinitely
        // long.
        if (step->loops == ForEver) step->loops = 1;
        seconds = std::max(seconds, start + step->TotalSeconds());
        // Steps with equal starts stay in the order in which they were added.
        const auto place = std::ranges::upper_bound(steps_, start, {}, &Step::start);
        steps_.insert(place, {start, std::move(step)});
    }

    bool IsOrphan() const override {
        return Timeline::IsOrphan() ||
               std::ranges::any_of(steps_, [](const Step& step) { return step.timeline->IsOrphan(); });
    }
    bool Any(const Filter& filter) const override {
        return filter(*this) ||
               std::ranges::any_of(steps_, [&](const Step& step) { return step.timeline->Any(filter); });
    }

private:
    struct Step {
        double start = 0;
        std::shared_ptr<Timeline> timeline;
    };

    void Show(float progress) override {
        const double time = seconds * progress;
        const double before = std::exchange(shownAt_, time);
        // The progress is a float, so long sequences need more slack than the clock gives.
        const double slack = seconds * 1e-7;
        if (time >= before) {
            // Sorted by start, so the loop ends at the first step still to come. A step whose end
            // was jumped over is still sought once, which writes its end and calls its completion.
            for (std::size_t i = 0; i < steps_.size() && steps_[i].start <= time + slack + Clock::Tolerance; ++i) {
                if (!steps_[i].timeline->IsCompleted()) SeekStep(steps_[i], time + slack);
            }
            return;
        }
        for (std::size_t i = steps_.size(); i-- > 0;) {
            const Step& step = steps_[i];
            // Touches the steps that overlap the way back. Going from 5 to 2 seconds, a step from
            // 1 to 3 is sought, but one that ended at 2 is left alone.
            const bool passed = step.start <= before && time < step.start + step.timeline->TotalSeconds();
            if (passed && step.timeline->HasBegun()) SeekStep(step, time);
        }
    }

    // The step is taken by value, so it survives a callback that adds steps and makes the vector
    // move.
    void SeekStep(Step step, double time) {
        if (!step.timeline->IsOver()) step.timeline->Seek(std::max(time - step.start, 0.0));
    }

    void TurnRound(float end, float start) override {
        Show(end);
        // There and back, the next round begins at 1 and just runs on from the end. Only a round
        // that begins at 0 needs its steps rewound.
        if (start == 0 && !IsOver()) ShowStart();
    }

    void ShowStart() override {
        shownAt_ = 0;
        for (std::size_t i = steps_.size(); i-- > 0;) steps_[i].timeline->Rewind();
    }

    std::vector<Step> steps_;  ///< by start
    double shownAt_ = 0;
};

}  // namespace

Sequence::Sequence(TweenTarget target) : Tween(std::make_shared<SequenceTimeline>()) {
    timeline_->target = std::move(target);
    timeline_->ease = Ease::Linear;
    Timeline::Schedule(timeline_, TweenKind::Scene);
}

const Sequence& Sequence::Append(const Tween& step) const {
    // The present length is where the next step starts: after a 2 second step inserted at 1, that
    // is 3.
    return Insert(timeline_->seconds, step);
}

const Sequence& Sequence::Insert(double atSeconds, const Tween& step) const {
    // An empty handle, the sequence itself and a step that already has a sequence are ignored.
    if (step.timeline_ && step.timeline_ != timeline_ && !step.timeline_->sequence) {
        static_cast<SequenceTimeline&>(*timeline_).Add(std::max(atSeconds, 0.0), step.timeline_);
    }
    return *this;
}

const Sequence& Sequence::AppendPause(double seconds) const {
    timeline_->seconds += std::max(seconds, 0.0);
    return *this;
}

}  // namespace Engine
