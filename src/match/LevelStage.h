#pragma once

/// What the match scene holds for one attempt: the in-level screen, the board and its controllers.
namespace Game::LevelStage {

/// For the level that `MatchProxy` has loaded. Play begins when the doors have opened.
void Build();
/// Ends all that the attempt has started. The screen is closed by the doors.
void TearDown();
/// Tells the room tasks what has been removed and made so far, for a game that may end before the attempt does.
void ReportPieces();

}  // namespace Game::LevelStage
