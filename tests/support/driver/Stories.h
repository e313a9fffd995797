#pragma once

#include <vector>

/// Watches stories as a player does, for places and tests.
namespace Game::Stories {

/// Every script there is, in the order of the tasks.
std::vector<int> All();

/// Starts the game at the stage of the tasks that a story belongs to, and then the story, with auto play on.
void EnterAt(int storyId);
/// As a task does.
void Start(int storyId);
bool IsPlaying();

enum class Way { Taps, AutoPlay, Skip };

/// Sees the story that is playing to its end, by touches. It returns early when the story waits for the player to
/// choose a style, and at once when none plays. A story that follows is left to the next call.
void Finish(Way way = Way::Skip);
/// Takes the first style that a story offers. False when none is on offer.
bool ChooseStyle();
/// Lets auto play run for that long, or until `Finish` would return.
void WatchFor(double seconds);
/// Lets auto play run up to the line whose text is that row of StoryDialog.
void WatchUntilLine(int lineId);

}  // namespace Game::Stories
