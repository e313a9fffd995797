#pragma once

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
void TouchDown(Vec2 point);
void TouchUp(Vec2 point);
void Tap(Vec2 point);
void Drag(Vec2 from, Vec2 to, double seconds = 0.2);
void PressBack();
/// With the mouse over the point; positive notches turn away from the player, which scrolls towards the start.
void Wheel(Vec2 point, float notches);
/// Into the text input that has the focus; "\b" is the backspace key and "\n" is Enter.
void Type(std::string_view text);

/// The topmost UI object on screen with this name, or none. "frame/closeButton" asks for one somewhere below another.
Ref<UI::Widget> Find(std::string_view path);
/// Runs frames until it is on screen.
Ref<UI::Widget> WaitFor(std::string_view path, double limit = 30);
/// Taps the middle of a UI object.
void Press(std::string_view path);
/// The texts on screen, back to front, as they were set; with a path, only those of that object.
std::vector<std::string> Texts(std::string_view path = {});

}  // namespace Engine::Play
