#pragma once

/// What the levels and tasks of the game still leave to the player. It decides which goals and offers make sense.
namespace Game::StillToCome {

/// The number of the last level that there is.
int LastLevel();
/// Levels that have not been passed.
int Levels();
/// Yurbels that the tasks take which have not finished.
int Yurbels();
/// Whether a task that has not finished asks for clothes like this piece.
bool AsksForPiece(int clothesId);

}  // namespace Game::StillToCome
