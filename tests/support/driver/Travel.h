#pragma once

#include <string>

/// Takes a started game from scene to scene mostly by the switch events, past the panels that lead there. Each
/// runs frames until the scene has been shown, and throws when it never is.
namespace Game::Travel {

/// Waits for a switch that has been asked for, and for any that is held behind it.
void WaitForScene(const std::string& name);
/// As a player does: waits for the login panel's start button and presses it.
void ThroughLogin();
/// From the login or a level. The login panel is closed without its start button, so no module hears the game begin.
void ToMain();
/// From the home world or a level.
void ToMatch();

}  // namespace Game::Travel
