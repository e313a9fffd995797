#pragma once

#include <string>

namespace Game {
struct LevelData;
}

/// Takes a started game from scene to scene: into a level as a player does, elsewhere mostly by the switch events. Each
/// runs frames until the scene has been shown, and throws when it never is.
namespace Game::Travel {

/// Waits for a switch that has been asked for, and for any that is held behind it.
void WaitForScene(const std::string& name);
/// As a player does: waits for the login panel's start button and presses it. A new save is spared the opening story,
/// and nobody hears of its end: the first task is open, and the garden is still empty of people. The wish panel of a
/// later start is closed.
void ThroughLogin();
/// The same without that favour: on a new save, the opening story has begun.
void ThroughLoginAsNewPlayer();
/// Taps beside the wish panel if it is open, as it is by itself at later starts and at every eighth return home.
void CloseWishPanel();
/// For a game that has just been started: through the login into the garden as it is when this task or step is next,
/// with the Yurbels for it. See `Garden::PrepareSave`.
void ToTask(int taskId);
/// The same with the whole story behind the player.
void ToEndOfStory();
/// From the login or a level. The login panel is closed without its start button, so no module hears the game begin.
void ToMain();
/// Into an attempt at the player's current level; play has begun. From the home world by the level button, the start
/// button and the doors; from a level directly.
void ToMatch();
/// The same with this in place of the level's file.
void ToMatch(const LevelData& level);
/// Begins the attempt as the start button does, whatever is open, and lets the doors close.
void CloseDoorsToMatch();
/// Until the doors are open again, on either side.
void WaitForDoors();

}  // namespace Game::Travel
