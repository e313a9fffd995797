#pragma once

#include <memory>
#include <string>

#include "engine/base/Delegate.h"
#include "engine/base/Math.h"
#include "engine/tween/Ease.h"

namespace Engine {

class Timeline;

/// What a tween belongs to: it ends with that object or scope, and is found by it.
struct TweenTarget {
    /// A scene object's placement is a target apart from the object itself.
    enum class Aspect { Whole, Placement };

    /// Belongs to nobody; only its handle and its receivers end it.
    TweenTarget() = default;
    TweenTarget(const Scope& scope, Aspect which = Aspect::Whole) : span(scope.Span()), aspect(which) {}
    /// A missing object is a target that has gone.
    TweenTarget(const Object* object, Aspect which = Aspect::Whole);
    template <class T>
    TweenTarget(const Ref<T>& object, Aspect which = Aspect::Whole) : TweenTarget(object.Get(), which) {}

    bool operator==(const TweenTarget&) const = default;

    Lifetime span;
    Aspect aspect = Aspect::Whole;
};

/// Scene tweens take their step before those of the UI.
enum class TweenKind { Scene, UI };
enum class LoopKind { Restart, ThereAndBack };
inline constexpr int ForEver = -1;

/// The handle of a tween or sequence, which runs by itself from the next tween step on, whether the handle is kept or
/// not. It ends silently with its target and with the receiver of either callback. An empty handle ignores every call.
class Tween {
public:
    Tween() = default;
    explicit Tween(std::shared_ptr<Timeline> timeline) : timeline_(std::move(timeline)) {}

    /// `DefaultEase` for a tween; a sequence runs evenly unless it is given one.
    const Tween& WithEase(Ease ease) const;
    const Tween& WithLoops(int times, LoopKind kind = LoopKind::Restart) const;
    /// After each step has written its value.
    const Tween& OnUpdate(Delegate<> update) const;
    /// Once, after the last update of the last loop.
    const Tween& OnComplete(Delegate<> completion) const;

    /// Everything stays where it is, and nobody is called.
    void Kill() const;
    /// Writes the exact end and calls back inside the call. An endless one is only killed.
    void Complete() const;

    /// Neither completed nor killed.
    bool IsRunning() const;
    std::shared_ptr<Activity> AsActivity() const;

private:
    friend class Sequence;
    std::shared_ptr<Timeline> timeline_;
};

/// What a tween moves. Its target is alive whenever these are called.
class TweenTrack {
public:
    virtual ~TweenTrack() = default;
    /// Once, before the first write: the moment to read start values.
    virtual void Begin() {}
    /// 0 is the start and 1 the exact end; an easing may overshoot both.
    virtual void Write(float progress) = 0;
};

Tween StartTween(TweenTarget target, double seconds, std::unique_ptr<TweenTrack> track,
                 TweenKind kind = TweenKind::Scene);

/// Moves any number, vector or colour from what `get()` answers when it begins to `to`, through `set(value)`.
template <class Value, class Get, class Set>
Tween TweenValue(TweenTarget target, Get get, Set set, Value to, double seconds, TweenKind kind = TweenKind::Scene) {
    struct Track final : TweenTrack {
        Track(Get getter, Set setter, Value end) : get(std::move(getter)), set(std::move(setter)), from(end), to(end) {}
        void Begin() override { from = get(); }
        void Write(float progress) override { set(progress == 1 ? to : Lerp(from, to, progress)); }
        Get get;
        Set set;
        Value from, to;
    };
    return StartTween(std::move(target), seconds, std::make_unique<Track>(std::move(get), std::move(set), to), kind);
}

/// A plain number through a setter, with whose receiver it also ends.
Tween TweenNumber(TweenTarget target, float from, float to, double seconds, Delegate<float> set);

/// A sequence goes with each of its steps' targets.
void KillTweens(const TweenTarget& target);
void CompleteTweens(const TweenTarget& target);

namespace Tweens {

/// Accepted and without effect: the lists grow as needed.
inline void SetCapacity(int /*tweens*/, int /*sequences*/) {}

// For the frame loop, tests and the state dump.
void Step(TweenKind kind);
int RunningCount();
void Dump(std::string& out);

}  // namespace Tweens

}  // namespace Engine
