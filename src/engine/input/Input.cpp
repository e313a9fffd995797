/*
 * Collects touches, keys, wheel and typing as they happen and turns them into the view of one
 * frame. The Put functions for touches, keys, wheel and strokes only store what they get, in one
 * State per run, and it shows after the next Read. Read hands keys, wheel and strokes over whole,
 * but takes touch events one by one and leaves in the queue those that Apply refuses. Whether a
 * mouse hovers, the typing area and the screen keyboard take effect at once, without a reading.
 */
#include "engine/input/Input.h"

#include <algorithm>
#include <deque>
#include <optional>
#include <utility>
#include <vector>

#include "engine/base/PerRun.h"

namespace Engine::Input {
namespace {

struct TouchEvent {
    TouchPhase phase;
    long long source;
    Vec2 position;
};

/// What adds up between two readings.
struct Pulses {
    // One bit for each key, so a key pressed twice between two readings counts once.
    unsigned keys = 0;
    float wheel = 0;
    std::vector<Keystroke> strokes;
};

struct State {
    // Oldest first. A refused event at the front also holds back those behind it, whatever their
    // source, so the order is kept.
    std::deque<TouchEvent> events;
    // The last mouse position not yet read. While there is a primary touch it stays here, and the
    // first reading without one uses it.
    std::optional<Vec2> hover;
    Pulses waiting, current;

    // Runs parallel to sources: the same index means the same touch, so whatever adds or erases in
    // one must do so in the other.
    std::vector<Touch> touches;
    std::vector<long long> sources;  // one for each touch
    std::optional<int> primaryFinger;
    Vec2 pointer;
    bool hovering = false;
    std::optional<Rect> typingArea;
    bool hasScreenKeyboard = false;

    const Touch* Primary() const {
        // An empty primaryFinger equals no number, so without a primary touch the search finds
        // nothing.
        const auto found = std::ranges::find(touches, primaryFinger, &Touch::finger);
        return found == touches.end() ? nullptr : &*found;
    }

    void DropFinishedTouches() {
        // Backwards, so that erasing an entry does not move those still to be visited.
        for (std::size_t i = touches.size(); i-- > 0;) {
            if (touches[i].IsOver()) {
                if (touches[i].finger == primaryFinger) primaryFinger.reset();
                touches.erase(touches.begin() + static_cast<std::ptrdiff_t>(i));
                sources.erase(sources.begin() + static_cast<std::ptrdiff_t>(i));
            } else {
                // Also clears Began, without which Apply would refuse all further events of this
                // touch.
                touches[i].phase = TouchPhase::Still;
            }
        }
    }

    void Begin(const TouchEvent& event) {
        // With fingers 0 and 2 down, the search stops at 1.
        int finger = 0;
        while (std::ranges::count(touches, finger, &Touch::finger) > 0) ++finger;
        // When the primary touch ends while another goes on, the other does not take its place.
        // The next primary one needs an empty list.
        if (touches.empty()) primaryFinger = finger;
        touches.push_back({finger, event.position, TouchPhase::Began});
        sources.push_back(event.source);
    }

    /// False when the event has to wait for the next frame, because this one must see its touch go down or up.
    bool Apply(const TouchEvent& event) {
        const auto hasTurned = [](const Touch& touch) { return touch.phase == TouchPhase::Began || touch.IsOver(); };
        if (event.phase == TouchPhase::Cancelled) {
            // A cancel takes all touches at once or waits. With no touches it is used up without
            // effect.
            if (std::ranges::any_of(touches, hasTurned)) return false;
            for (Touch& touch : touches) touch.phase = TouchPhase::Cancelled;
            return true;
        }
        const auto index = static_cast<std::size_t>(std::ranges::find(sources, event.source) - sources.begin());
        if (index == touches.size()) {
            // A move or an end without a known touch, as after Forget, is used up here. Refusing
            // it would block the queue for good.
            if (event.phase != TouchPhase::Began) return true;
            // A touch that follows the last one within a frame is still a primary one.
            if (!touches.empty() && std::ranges::all_of(touches, &Touch::IsOver)) return false;
            Begin(event);
            return true;
        }
        Touch& touch = touches[index];
        // Down and up put in before one reading give Began now and Ended at the next. Moves are no
        // turn, so several of them merge into the last position, and an end may still follow in
        // the same frame.
        if (hasTurned(touch)) return false;
        touch.position = event.position;
        touch.phase = event.phase == TouchPhase::Ended ? TouchPhase::Ended : TouchPhase::Moved;
        return true;
    }
};

State& TheState() {
    return PerRun<State>();
}

unsigned BitOf(Key key) {
    return 1u << static_cast<unsigned>(key);
}

}  // namespace

std::span<const Touch> Touches() {
    return TheState().touches;
}

bool PointerWentDown() {
    const Touch* touch = TheState().Primary();
    return touch && touch->phase == TouchPhase::Began;
}

bool IsPointerHeld() {
    const Touch* touch = TheState().Primary();
    return touch && !touch->IsOver();
}

bool PointerWentUp() {
    const Touch* touch = TheState().Primary();
    return touch && touch->IsOver();
}

Vec2 PointerPosition() {
    return TheState().pointer;
}

bool IsHovering() {
    return TheState().hovering;
}

// The touch vanishes without an Ended phase. Later moves and the end from its source find no entry
// and are dropped by Apply. This erases from the list behind the span of Touches, so a loop over
// that span must not go on afterwards.
void Forget(int finger) {
    State& state = TheState();
    const auto touch = std::ranges::find(state.touches, finger, &Touch::finger);
    if (touch == state.touches.end()) return;
    // Must come before the erase in touches, which invalidates the iterator that gives the index.
    state.sources.erase(state.sources.begin() + (touch - state.touches.begin()));
    state.touches.erase(touch);
    if (state.primaryFinger == finger) state.primaryFinger.reset();
}

bool WentDown(Key key) {
    return (TheState().current.keys & BitOf(key)) != 0;
}

float Wheel() {
    return TheState().current.wheel;
}

std::span<const Keystroke> Keystrokes() {
    return TheState().current.strokes;
}

std::optional<Rect> TypingArea() {
    return TheState().typingArea;
}

void SetTypingArea(std::optional<Rect> area) {
    TheState().typingArea = area;
}

bool HasScreenKeyboard() {
    return TheState().hasScreenKeyboard;
}

void PutTouchDown(Vec2 position, long long source) {
    TheState().events.push_back({TouchPhase::Began, source, position});
}

void PutTouchMove(Vec2 position, long long source) {
    TheState().events.push_back({TouchPhase::Moved, source, position});
}

void PutTouchUp(Vec2 position, long long source) {
    TheState().events.push_back({TouchPhase::Ended, source, position});
}

void PutCancel() {
    TheState().events.push_back({TouchPhase::Cancelled, 0, {}});
}

void PutHover(Vec2 position) {
    TheState().hover = position;
    TheState().hovering = true;
}

void PutHoverEnd() {
    TheState().hovering = false;
}

void PutKey(Key key) {
    TheState().waiting.keys |= BitOf(key);
}

void PutWheel(float notches) {
    TheState().waiting.wheel += notches;
}

void PutKeystroke(Keystroke stroke) {
    TheState().waiting.strokes.push_back(std::move(stroke));
}

void PutScreenKeyboard(bool isUsed) {
    TheState().hasScreenKeyboard = isUsed;
}

void Read() {
    State& state = TheState();
    state.current = std::exchange(state.waiting, {});
    // Before the events, so that finished touches free their numbers and sources for new ones, and
    // each remaining touch can change again.
    state.DropFinishedTouches();
    while (!state.events.empty() && state.Apply(state.events.front())) state.events.pop_front();

    // A touch that ended in this reading is still listed, so the pointer gets its last position.
    if (const Touch* primary = state.Primary()) {
        state.pointer = primary->position;
    } else if (state.hover) {
        state.pointer = *std::exchange(state.hover, std::nullopt);
    }
}

}  // namespace Engine::Input
