#pragma once

namespace Game {

/// Whether the level-info popup starts a level or offers another try.
enum class MatchInfoType { Normal = 0, Restart = 1 };

/// Between which scenes the loading doors close.
enum class LoadingPanelType { None = 0, FromMainToMatch = 1, FromMatchToMatch = 2, FromMatchToMain = 3 };

/// What the mascot beside the board reacts to.
enum class ImmortalAnimState {
    Idle = 0,
    Combine = 1,
    Combo = 2,
    AllianceBomb = 3,
    Hint = 4,
    Reset = 5,
    StepLimit = 6,
    StepOver = 7,
};

/// The banner for matches in quick succession.
enum class ComboType { None = 0, MiaoShou = 1, MiaoBuKeYan = 2 };

}  // namespace Game
