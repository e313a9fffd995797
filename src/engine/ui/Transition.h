#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Delegate.h"
#include "engine/tween/Ease.h"
#include "engine/ui/Property.h"

namespace Engine::UI {

struct PlayOptions {
    int times = 1;  ///< -1 = for ever
    double delay = 0;
    double from = 0;           ///< the stretch of the timeline, in seconds
    std::optional<double> to;  ///< its end unless given
    bool reversed = false;     ///< from the end of the stretch to its start
};

/// An authored timeline that moves the children of a component, which owns it. Every play calls back exactly once: at
/// its end, or inside the call that stops or replaces it. Only disposal is silent.
class Transition final : public Object {
public:
    explicit Transition(std::string name) : name_(std::move(name)) {}

    const std::string& Name() const { return name_; }
    double Length() const { return length_; }
    bool IsPlaying() const { return playing_; }

    /// The first values are written inside the call. Without a length it also ends there.
    void Play(Delegate<> completion = {}, const PlayOptions& options = {});
    /// Jumps to the end of the direction played and calls back.
    void Stop();
    void Dispose() { DestroyNow(); }

private:
    friend class Builder;
    friend class Toolkit;

    struct Segment {
        double start = 0, length = 0;
        Ease ease = Ease::Linear;
        PropertyValue from, to;
        bool jumps = false;  ///< has no value before its start
    };
    /// All that happens to one property of one object, in order of time.
    struct Track {
        Ref<Widget> target;
        const Property* property;
        std::vector<Segment> segments;
        const PropertyValue* resting = nullptr;  // written last; not written again, so code may change it
    };

    void Add(Widget& target, const Property& property, Segment segment);
    void Advance();
    double RoundLength() const;
    /// Writes the values for a time into a round.
    void ShowAfter(double seconds);
    static void Show(Track& track, double time);

    std::string name_;
    std::vector<Track> tracks_;
    double length_ = 0;
    PlayOptions options_;
    std::vector<Delegate<>> completions_;
    std::int64_t firstFrame_ = 0;
    std::int64_t play_ = 0;  // which of all plays of the run this is
    bool playing_ = false;
};

/// Plays a transition that may be missing: the completion then runs inside the call.
void Play(const Ref<Transition>& transition, Delegate<> completion = {}, const PlayOptions& options = {});

}  // namespace Engine::UI
