#pragma once

#include "match/specials/blasts/BombExplodes.h"

// The single blasts that spread in rings. `BlastArea.h` has their pictures.
namespace Game {

/// Takes its four neighbours and sends a crane to one more cell.
struct BombExplodesCross : BombExplodes {
    static Task BombExecute(Blast blast);
    /// A crane or the butterfly has arrived.
    static Task BombCraneCompleteFlying(Cell cell, bool bPlayerOperated);
};

/// Takes five by five cells without the corners. Cranes and flowers set it off where there is no special.
struct BombExplodesBig : BombExplodes {
    static Task BombExecute(Blast blast);

private:
    static Task OnPreBigBomb(Blast blast);
};

/// Darkens the board, takes a wide circle and sends three flowers, each of which is a Big blast.
struct BombExplodesYurbel : BombExplodes {
    static Task BombExecute(Blast blast);
};

/// A lantern without lives takes its eight neighbours and then itself.
struct BombExplodesLantern : BombExplodes {
    static Task OnBomb(Blast blast);
};

}  // namespace Game
