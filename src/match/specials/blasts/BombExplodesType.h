#pragma once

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

}  // namespace Game
