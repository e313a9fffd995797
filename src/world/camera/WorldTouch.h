#pragma once

#include "core/Prelude.h"
#include "engine/base/Math.h"

/// What a touch does to the things of the home world that lie under it. Places are in screen space.
namespace Game::WorldTouch {

/// The lock on a cloud names the task that opens the area. Else a facility takes the tap before a character, even one
/// who stands in front.
void OnSingleClick(Vec2 place);
/// Locks take it for a tap; otherwise only characters know it.
void OnDoubleClick(Vec2 place);
/// On a facility that may be restyled an arrow fills up, and then the style panel opens.
void OnLongPress(Vec2 place);
/// For every press, also while the world takes no input: tells the tutorial if its step has waited for this one.
void CheckBeginnerTutorial(Vec2 place);

}  // namespace Game::WorldTouch
