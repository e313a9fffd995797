#pragma once

/// The beginner tutorial in places and tests. A run that `Play` starts has none unless it is switched on: its Guide
/// table is empty. What a player could not do throws, with a line that says why.
namespace Game::Tutorial {

/// Before or after the game is started. It holds over restarts.
void SwitchOn();
/// Switches it on and shows that Guide row, as its trigger would.
void Begin(int guideId);

/// The Guide row that the running chain is at; 0 when none runs.
int Step();
/// Whether a step is on screen, and not making way for a window or waiting for the next.
bool IsShown();
/// Does once what the finger of that step shows.
void Imitate();
/// Until a step is on screen and can be done. Answers its id.
int WaitForStep(double limit = 30);
/// Waits for a step, watches the finger, and does the same by touches. Returns as soon as it is done, with its id.
int FollowStep();
/// Step by step until no chain runs, through those that begin meanwhile too. Nothing when none runs.
void Follow();

/// For `Play::StartGame`.
void OnGameStarted();

}  // namespace Game::Tutorial
