#pragma once

#include <string>

/// Takes a started game from scene to scene by the switch events, past the panels that a player would go through. Each
/// runs frames until the scene has been shown, and throws when it never is.
namespace Game::Travel {

/// Waits for a switch that has been asked for, and for any that is held behind it.
void WaitForScene(const std::string& name);
/// From the login or a level. The login panel is closed.
void ToMain();
/// From the home world or a level.
void ToMatch();

}  // namespace Game::Travel
