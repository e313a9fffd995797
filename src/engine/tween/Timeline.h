#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "engine/tween/Tween.h"

namespace Engine {

/// What tweens and sequences have in common: a length, loops, callbacks and a place in time. The tween list, or the
/// sequence that it is a step of, shares it with the handles. For the tween library only.
class Timeline : public Activity {
public:
    using Filter = std::function<bool(const Timeline&)>;

    /// Enters the list of its kind.
    static void Schedule(std::shared_ptr<Timeline> timeline, TweenKind kind);

    void Stop() override { stopped_ = true; }
    bool IsOver() const override { return stopped_ || (sequence ? sequence->IsOver() : completed_) || IsOrphan(); }
    /// Its target or one of its receivers has gone.
    virtual bool IsOrphan() const { return target.span.HasEnded() || update.IsOrphan() || completion.IsOrphan(); }
    /// Whether it, or a step of it, passes the filter.
    virtual bool Any(const Filter& filter) const { return filter(*this); }

    /// Over all loops; infinite for an endless one.
    double TotalSeconds() const;
    /// Goes to a time since its start, forwards or backwards, writing values and calling back on the way.
    void Seek(double time);
    /// Writes its start values without a call back, ready for another round.
    void Rewind();
    void Complete();

    bool HasBegun() const { return begun_; }
    bool IsCompleted() const { return completed_; }

    TweenTarget target;
    double seconds = 0;  ///< of one round
    Ease ease = DefaultEase;
    int loops = 1;
    LoopKind loopKind = LoopKind::Restart;
    /// Drives it in place of the list, and stops it before going.
    const Timeline* sequence = nullptr;
    std::int64_t firstFrame = 0;
    std::int64_t framesRun = 0;
    Delegate<> update;
    Delegate<> completion;

protected:
    virtual void Begin() {}
    /// Shows one round at the eased progress.
    virtual void Show(float progress) = 0;
    /// A round has ended between two steps, and the next begins at `start`, which is 0 or 1.
    virtual void TurnRound(float /*end*/, float /*start*/) {}
    virtual void ShowStart() = 0;

private:
    bool RunsBackIn(std::int64_t round) const { return loopKind == LoopKind::ThereAndBack && round % 2 == 1; }

    std::int64_t round_ = 0;
    bool begun_ = false;
    bool completing_ = false;
    bool completed_ = false;
    bool stopped_ = false;
};

}  // namespace Engine
