#pragma once

namespace Game {

/// The kind of a piece. Level files hold these numbers.
enum class ElementType {
    Empty = 0,
    Blue = 1,
    Green = 2,
    Orange = 3,
    Red = 4,
    Yellow = 5,
    Pink = 6,
    Purple = 7,
    Brown = 8,
    Random = 9,
    CombineNone = 10,
    CombineCross = 11,
    CombineWholeRow = 12,
    CombineWholeColumn = 13,
    CombineBigBoom = 14,
    CombineYurbelBoom = 15,
    CombineColorfulBoom = 16,
    Vacancy = 17,
    China = 18,
    Stone1 = 19,
    Stone2 = 20,
    Treasure1 = 21,
    Treasure2 = 22,
    WoodBox1 = 23,
    WoodBox2 = 24,
    Pond = 25,
    Mirror = 26,
    Snail1 = 27,
    Snail2 = 28,
    LanternRed = 29,
    LanternYellow = 30,
    LanternBlue = 31,
    LanternGreen = 32,
    Doll = 33,
};

/// What lies under a piece. Level files hold these numbers.
enum class GrassType {
    Empty = 0,
    Leaves1 = 1,
    Leaves2 = 2,
    Leaves3 = 3,
    Leaves4 = 4,
    Ceramic1 = 5,
    Ceramic2 = 6,
    TotalNum = 7,
};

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
