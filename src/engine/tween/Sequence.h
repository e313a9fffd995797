#pragma once

#include "engine/tween/Tween.h"

namespace Engine {

/// Tweens laid out in time. Built in one go, it starts by itself and is a tween like any other, so it can loop or be a
/// step of another sequence. Its steps keep their own easings, loops and callbacks, and it ends silently with the
/// target of any of them.
class Sequence : public Tween {
public:
    explicit Sequence(TweenTarget target = {});

    /// The step must have been made in this frame, with its loops set. An endless one plays a single round.
    const Sequence& Append(const Tween& step) const;
    const Sequence& Insert(double atSeconds, const Tween& step) const;
    const Sequence& AppendPause(double seconds) const;
};

}  // namespace Engine
