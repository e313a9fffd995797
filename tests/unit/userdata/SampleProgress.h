#pragma once

namespace Game {

/// Changes the stores of a new player, so that every member of every save record holds a value of its own.
void MakeSampleProgress();

/// Pays for a task and for a story's choice, and finishes neither: the next start has to give both prices back.
void PayForUnfinishedThings();

}  // namespace Game
