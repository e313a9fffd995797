#pragma once

#include <string>

namespace Game {
struct LevelData;
}

/// Takes a started game from scene to scene mostly by the switch events, past the panels that lead there. Each
/// runs frames until the scene has been shown, and throws when it never is.
namespace Game::Travel {

/// Waits for a switch that has been asked for, and for any that is held behind it.
void WaitForScene(const std::string& name);
/// As a player does: waits for the login panel's start button and presses it.
void ThroughLogin();
/// From the login or a level. The login panel is closed without its start button, so no module hears the game begin.
void ToMain();
/// From the home world or a level into an attempt at the player's current level, past the doors. Play has begun.
void ToMatch();
/// The same with this in place of the level's file.
void ToMatch(const LevelData& level);
/// Begins the attempt as the start button does, and lets the doors close.
void CloseDoorsToMatch();
/// Until the doors are open again, on either side.
void WaitForDoors();

}  // namespace Game::Travel
