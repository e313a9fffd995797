#pragma once

#include "match/MatchDefines.h"

namespace Game {

/// The kind of a blast. Those of the single specials lie ten below their `ElementType`.
enum class BombExplodesType {
    None = 0,
    CrossBomb = 1,
    WholeRowBomb = 2,
    WholeColumnBomb = 3,
    BigBomb = 4,
    YurbelBomb = 5,
    ColorBomb = 6,
    AllianceCrossBomb = 7,
    AllianceCrossWholeRowBomb = 8,
    AllianceCrossWholeColumnBomb = 9,
    AllianceCrossBigBomb = 10,
    AllianceCrossColorBomb = 11,
    AllianceWholeBomb = 12,
    AllianceWholeBigBomb = 13,
    AllianceWholeColorBomb = 14,
    AllianceBigBomb = 15,
    AllianceColorBomb = 16,
    AllianceBigColorBomb = 17,
    LanternBomb = 18,
};

/// All that a blast from one cell knows. It travels with the blast's task, so any number can run at once.
struct Blast {
    BombExplodesType kind = BombExplodesType::None;
    Cell cell;
    /// The special or lantern that goes off; none for a blast that is forced on a cell.
    Piece piece;
    /// False for the watering can's sweeps and the blasts of flowers, which come from no special's own power.
    bool bCombineBomb = true;
    /// The player set it off, so the snails turn when it ends.
    bool bPlayerOperated = false;
    /// The colour that a colour blast clears; with anything else it draws one.
    ElementType targetType = ElementType::Random;
};

/// The same for two specials that were swapped: the selected one has come from `origin` to the entered one's `cell`.
struct PairBlast {
    BombExplodesType kind = BombExplodesType::None;
    Piece selected, entered;
    Cell origin, cell;
};

}  // namespace Game
