#pragma once

#include "match/specials/blasts/BombExplodes.h"
#include "match/specials/flights/Flights.h"

// What two specials do when they are swapped. The player has always set these off.
namespace Game {

/// The Cross's ring twice, and three cranes.
struct BombSuperCrossCross : BombExplodes {
    static Task BombExecute(PairBlast pair);
};

/// The Cross's ring, and a crane that carries the partner's blast to its target.
struct CraneCarriedPair : BombExplodes {
protected:
    static Task SendCrane(PairBlast pair, Flights::Arrival arrival);
};

struct BombSuperCrossWhole : CraneCarriedPair {
    static Task BombExecute(PairBlast pair);
    static Task BombCraneCompleteFlying(Cell cell, bool sweepsRow);
};

struct BombSuperCrossBig : CraneCarriedPair {
    static Task BombExecute(PairBlast pair);
    static Task BombCraneCompleteFlying(Cell cell);
};

/// One sweep along the swap, and one across it through each of the two cells.
struct BombSuperWholeWhole : BombExplodes {
    static Task BombExecute(PairBlast pair);
};

/// Three rows and three columns.
struct BombSuperWholeBig : BombExplodes {
    static Task BombExecute(PairBlast pair);
};

/// A circle nine cells across.
struct BombSuperBigAndBig : BombExplodes {
    static Task BombExecute(PairBlast pair);
};

/// All pieces of one colour become copies of the colour special's partner, and go off one by one.
struct ColourCopyPair : BombExplodes {
    static Task BombExecute(PairBlast pair);
};
using BombSuperCrossColor = ColourCopyPair;
using BombSuperWholeColor = ColourCopyPair;
using BombSuperBigAndColor = ColourCopyPair;

/// Every cell of the board.
struct BombSuperColorColor : BombExplodes {
    static Task BombExecute(PairBlast pair);
};

}  // namespace Game
