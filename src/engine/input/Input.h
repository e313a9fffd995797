#pragma once

#include <optional>
#include <span>
#include <string>

#include "engine/base/Math.h"

namespace Engine {

enum class TouchPhase { Began, Moved, Still, Ended, Cancelled };

/// A finger, or the mouse while its left button is down. It counts up to and including the frame in which it ends.
struct Touch {
    int finger = 0;  ///< the lowest number that was free when it began
    Vec2 position;   ///< screen space: window pixels from the bottom left, y up
    TouchPhase phase = TouchPhase::Began;

    bool IsOver() const { return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled; }
};

/// The two lead back alike; a text may name the one that the player has.
enum class Key { Escape, Back };

/// One step of typing.
struct Keystroke {
    enum class Kind {
        Text,       ///< typed, pasted, or chosen in the input method
        Composing,  ///< all that the input method has not handed over yet
        Backspace,
        Delete,
        Left,
        Right,
        Up,
        Down,
        Home,
        End,
        Enter,
        SelectAll,
    };

    Kind kind = Kind::Text;
    std::string text;
};

/// Touches and keys as one logical frame sees them. The window and the tests put in what happens; it waits for the next
/// frame's reading, in which each touch changes its phase once at most, so a quick tap takes two frames.
namespace Input {

/// In the order in which they began. Valid for this frame.
std::span<const Touch> Touches();

/// The primary pointer is the touch that began while there was no other. Down and held are both true in its first
/// frame; held is false in its last.
bool PointerWentDown();
bool IsPointerHeld();
bool PointerWentUp();
/// Screen space. It follows the mouse without a button too, and stays where the last touch ended.
Vec2 PointerPosition();
/// Whether a mouse is over the window, so that something can lie under the pointer without a touch.
bool IsHovering();

/// For the UI, when it takes a touch for no press at all: from now on there is none, for anybody.
void Forget(int finger);

bool WentDown(Key key);
/// Notches of the mouse wheel in this frame, positive away from the player. A touchpad gives fractions.
float Wheel();

/// In order. Valid for this frame.
std::span<const Keystroke> Keystrokes();
/// Where text is wanted, in window pixels from the top left. While there is such a place, the window turns the input
/// method or the on-screen keyboard on and keeps it beside it.
std::optional<Rect> TypingArea();
void SetTypingArea(std::optional<Rect> area);
/// Whether the player types on the screen. Known once text has been wanted.
bool HasScreenKeyboard();

// For the window and for tests. Positions are in screen space; `source` is any number that tells fingers apart.
void PutTouchDown(Vec2 position, long long source = 0);
void PutTouchMove(Vec2 position, long long source = 0);
void PutTouchUp(Vec2 position, long long source = 0);
/// Ends all touches without a click, as when the window is minimised.
void PutCancel();
void PutHover(Vec2 position);
void PutHoverEnd();
void PutKey(Key key);
void PutWheel(float notches);
void PutKeystroke(Keystroke stroke);
void PutScreenKeyboard(bool isUsed);

/// For the frame loop: the reading of step 1.
void Read();

}  // namespace Input
}  // namespace Engine
