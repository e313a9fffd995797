#pragma once

#include <initializer_list>

#include "engine/base/Math.h"

/// The nursery in places and tests. What a player could not do throws, with a line that says why.
namespace Game::Nursery {

/// Starts the game in the garden, with the fields that a player at this level has.
void StartInGarden(int matchLevel = 1);
/// Over whatever is on screen.
void Open();
/// Puts these levels into the fields from the first on, for nothing; 0 leaves one as it is.
void Plant(std::initializer_list<int> levels);

/// The centre of a field as a point for `Play`.
Engine::Vec2 PointOf(int fieldId);
void Drag(int fromField, int toField);
/// From the open panel, through its window and the ad.
void StartFrenzy();

}  // namespace Game::Nursery
