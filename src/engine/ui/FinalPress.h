#pragma once

#include "engine/base/Math.h"

namespace Engine::UI {

class Widget;

/// What pays or chooses for good. Panels say it with `final="true"`. People click on through talks and prizes, at one
/// place and about every half second, so such an object doesn't hear a press that was meant for what lay there before.
bool IsFinal(const Widget& widget);
void SetFinal(Widget& widget, bool isFinal);

/// Whether it would hear a press that begins now. What is not final hears all.
bool HearsPress(const Widget& widget);
/// Whether it has come up, but wouldn't hear a press yet. It looks greyed for as long.
bool IsDeafYet(const Widget& widget);

// The part that is for the touch router.
namespace FinalPress {
/// Each frame, before its touches.
void Follow();
/// Each press, whatever it hits, and its end. One that isn't heard goes on with those before also where it strays.
void NotePress(Vec2 point, bool isHeard);
void NoteRelease();
/// Each click that some object answers.
void NoteAnswer();
}  // namespace FinalPress

}  // namespace Engine::UI
