#pragma once

namespace Game {

/// The fixed numbers that several features share: design size, map geometry and well-known ids. Numbers that the
/// designers tune stand in the stuff table instead (see SysStuffIdDefine).
struct SysConfigDefine {
    // The UI's design size in pixels
    static constexpr int DesignScreenWidth = 1920;
    static constexpr int DesignScrrenHeight = 1080;

    // World camera
    static constexpr float ViewTwiceScale = 11.0f;
    static constexpr float ViewFourTimesScale = 9.0f;
    static constexpr float ViewMinScale = 6.0f;
    static constexpr float CAMERA_MOVERECT_RIGHTMARGIN = -25.0f;

    // Chapters, stories, characters, rooms and facilities
    static constexpr int BASE_CHAPTER_ID = 3010000;
    static constexpr int FIRST_STORY_ID = 9000;
    static constexpr int HOSTESS_ID = 5010001;
    static constexpr int BASE_ROOM_ID = 100;  ///< room ids start above this
    static constexpr int FacilityGroupBaseId = 4020000;

    // The home world's map
    static constexpr int MAP_SCALE = 4;
    static constexpr float MAP_START_POS_X = -93.76f;
    static constexpr float MAP_START_POS_Y = -46.76f;
    static constexpr int MAP_PIECE_WIDTH = 1024;
    static constexpr int MAP_PIECE_HEIGHT = 1024;
    static constexpr int MAP_PIECE_ROWS = 2;
    static constexpr int MAP_PIECE_COLS = 4;

    // Planting
    static constexpr int PlantFieldsCount = 36;
    static constexpr int PLANT_MAX_SEEDS_NUM = 20;
    static constexpr int PLANT_RECORVEY_SEEDS_STEP = 30;

    // Match
    static constexpr int MATCH_INSTANCE_ID_BASE = 100000;      ///< a level's id is this plus its number
    static constexpr int MATCH_COMBO_THRESHOLD = 4;            ///< the mascot cheers from this combo on
    static constexpr int DEFAULT_FIRESTPASS_REWARD = 1040016;  ///< stuff row; its id also stands for that reward
    static constexpr int MATCH_WIN_STREAK = 1040020;           ///< stuff row
    static constexpr int ELEMENT_DOLL_ID = 6010074;
    static constexpr int ELEMENT_POND_ID = 6010063;

    // The item ids of the four boosters used inside a level
    static constexpr int TIANGONGCHUI_ID = 1020001;
    static constexpr int BISHUIZHU_ID = 1020002;
    static constexpr int JINGTIANLEI_ID = 1020003;
    static constexpr int QIANKUNSHAN_ID = 1020004;
};

}  // namespace Game
