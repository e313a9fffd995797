#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace Engine::UI {
class Widget;
}

/// Does to the running game what a player would, for places and play tests. What a player could not do, such as
/// pressing a button that is covered, throws with a line that says why.
namespace Engine::Play {

/// Starts the game in this run, which until now is the bare engine.
void StartGame();
/// Whether the run was asked for in English, not in Chinese.
bool IsEnglish();

void Frames(int count = 1);
void Wait(double seconds);
/// Runs frames until the condition holds; throws, naming `what`, when it has not after `limit` seconds of game time.
void WaitUntil(std::string_view what, const std::function<bool()>& condition, double limit = 30);

// Points are global: window pixels from the top left, as in the picture. Each of these runs the frames that it needs.
void TouchDown(Vec2 point, int finger = 0);
void TouchMove(Vec2 point, int finger = 0);
void TouchUp(Vec2 point, int finger = 0);
/// Taps last as long as a person's, and a hand that presses drifts by a few pixels, though not off what it is on.
void Tap(Vec2 point);
void DoubleTap(Vec2 point);
void LongPress(Vec2 point, double seconds = 1);
/// Down in one frame and up in the next, at that very place.
void TapExactly(Vec2 point);
/// Gives the player another hand, steady for an even seed. Each run begins with that of seed 1.
void SeedHand(std::uint64_t seed);
void Drag(Vec2 from, Vec2 to, double seconds = 0.2);
/// Two fingers to the left and right of a point, whose distance changes.
void Pinch(Vec2 centre, float fromDistance, float toDistance, double seconds = 0.3);
void PressBack();
/// With the mouse over the point; positive notches turn away from the player, which scrolls towards the start.
void Wheel(Vec2 point, float notches);
/// Into the text input that has the focus; "\b" is the backspace key and "\n" is Enter.
void Type(std::string_view text);

/// Puts the game into the background for that long, and runs the first frame after it.
void Pause(double seconds);

enum class Ending {
    Quit,  ///< the window is closed
    Kill,  ///< without a word: only what earlier frames have saved is kept
};
/// Ends the game and starts it again on the same save, `secondsAway` later. What the test has set up for the run, its
/// listeners and a server for example, goes with it: `prepare` may set it up again before the game starts.
void Restart(Ending ending = Ending::Quit, double secondsAway = 0, const std::function<void()>& prepare = {});

/// The topmost UI object on screen with this name, or none. "frame/closeButton" asks for one somewhere below another.
Ref<UI::Widget> Find(std::string_view path);
/// Runs frames until it is on screen.
Ref<UI::Widget> WaitFor(std::string_view path, double limit = 30);
/// What pays or chooses for good takes no hasty press, so this lets the moment pass in which one on the middle of the
/// object would not be heard.
void AwaitHearing(const Ref<UI::Widget>& widget);
/// Taps the middle of a UI object, once it hears that.
void Press(std::string_view path);
/// The texts on screen, back to front, as they were set; with a path, only those of that object.
std::vector<std::string> Texts(std::string_view path = {});

}  // namespace Engine::Play
