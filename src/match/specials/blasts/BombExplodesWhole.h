#pragma once

#include "match/specials/blasts/BombExplodes.h"

namespace Game {

/// Clears a row or a column: two fish shoot off to either side, hit every cell that they pass and knock back the pieces
/// along their way.
struct BombExplodesWhole : BombExplodes {
    static Task BombExecute(Blast blast);

    // The sweeps. They spare the cell that they start from, and answer the seconds until both fish have gone.
    static float BombExplodesWholeRowExecute(Cell from);
    /// Nothing falls in the column until the upper fish has left it.
    static float BombExplodesWholeColumnExecute(Cell from);

private:
    class Fish;
};

}  // namespace Game
