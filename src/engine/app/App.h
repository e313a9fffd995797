#pragma once

#include "engine/app/AppOptions.h"

/// The program round the game: it sets a run up, opens the window and keeps the frames and pictures coming, 60 frames a
/// second. Pause and quit notices are in `Lifecycle`, the name and version in `Product`.
namespace Engine::App {

/// The program ends after the last step of this frame.
void Quit();
void SetScreenStaysOn(bool staysOn);

/// Sets a run up without a window: folders, clock, random streams, screen size. False, with a console line, when the
/// game cannot start. `EndRun` ends it.
bool BeginRun(const AppOptions& options);

/// A whole run: `start` is called before the first frame, and the answer is the program's exit code.
int Run(const AppOptions& options, void (*start)());

}  // namespace Engine::App
