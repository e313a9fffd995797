#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

#include "core/Prelude.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"

namespace Game {

class Player;

/// A player who does everything wrong, and only what a player can. It aims mostly at what answers a touch, and at what
/// it has touched least, so it gets deep. All its choices come from its own stream.
class Rascal {
public:
    /// Now and then it lets the `sensible` player take a few steps. `tell` hears each input before it is made, and
    /// `prepare` is called before each new start.
    Rascal(std::uint64_t seed, Player& sensible, std::function<void(std::string)> tell, std::function<void()> prepare);

    /// One input, and the moment until the next.
    void Act();
    /// Lifts a finger that it has left lying on the screen.
    void LetGo();

private:
    void Tap();
    void DoubleTap();
    void TapTwoInHaste();
    void TapWithTwoFingers();
    void RestOrLiftAFinger();
    void LongPress();
    void Drag();
    void Pinch();
    void Wheel();
    void Type();
    void PressBack();
    void Pause();
    void PassMidnight();
    void Resize();
    void Restart();
    void StandStill();
    void GoOnErrand();
    void UseTheBar();
    void PlayOn();

    bool Chance(float share) { return random_.Float() < share; }
    Vec2 Anywhere();
    Vec2 Aim();
    void Tell(std::string_view deed, Vec2 point);
    bool Press(std::string_view button);
    void Dawdle();

    Random random_;
    Player& sensible_;
    std::function<void(std::string)> tell_;
    std::function<void()> prepare_;
    /// How often it hardly waits between two inputs.
    float haste_;
    std::map<std::string, int> touchesOf_;
    std::optional<Vec2> restingFinger_;
};

}  // namespace Game
