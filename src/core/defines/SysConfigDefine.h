#pragma once

namespace Game {

/// The fixed numbers that several features share: design size, map geometry and well-known ids. Numbers that the
/// designers tune stand in the stuff table instead (see SysStuffIdDefine).
struct SysConfigDefine {
    // The UI's design size in pixels
    static constexpr int DesignScreenWidth = 1920;
    static constexpr int DesignScrrenHeight = 1080;

    // World camera
    static constexpr float ViewOnceScale = 2.25f;
    static constexpr float ViewTwiceScale = 11.0f;
    static constexpr float ViewThreeTimesScale = 7.75f;
    static constexpr float ViewFourTimesScale = 9.0f;
    static constexpr float ViewMinScale = 6.0f;
    static constexpr float CAMERA_MOVERECT_RIGHTMARGIN = -25.0f;
    static constexpr float CAMERA_MOVERECT_BOTTOMMARGIN = 25.0f;

    /// The background loader's time slice, in ticks of 100 ns.
    static constexpr int AsyncLoadMaxWaitTime = 200000;

    // Resources
    static constexpr int USER_RESOURCE_DIAMOND = 1010001;
    static constexpr int USER_RESOURCE_GOLD = 1010002;
    static constexpr int USER_RESOURCE_POWER = 1010003;
    static constexpr int USER_RESOURCE_YURBEL = 1010004;
    static constexpr int USER_POWER_CONFIG = 1040005;  ///< stuff row

    // Chapters, stories, characters, rooms and facilities
    static constexpr int BASE_CHAPTER_ID = 3010000;
    static constexpr int FIRST_STORY_ID = 9000;
    static constexpr int HOSTESS_ID = 5010001;
    static constexpr int BASE_ROOM_ID = 100;  ///< room ids start above this
    static constexpr int FacilityGroupBaseId = 4020000;

    // The home world's map
    static constexpr int MAP_SCALE = 4;
    static constexpr float MAP_PIXEL_WIDTH = 4688.0f;
    static constexpr float MAP_PIXEL_HEIGHT = 2338.0f;
    static constexpr float MAP_WORLD_WIDTH = 187.52f;
    static constexpr float MAP_WORLD_HEIGHT = 93.52f;
    static constexpr float MAP_START_POS_X = -93.76f;
    static constexpr float MAP_START_POS_Y = -46.76f;
    static constexpr int MAP_PIECE_WIDTH = 1024;
    static constexpr int MAP_PIECE_HEIGHT = 1024;
    static constexpr int MAP_PIECE_ROWS = 2;
    static constexpr int MAP_PIECE_COLS = 4;

    // Planting and its map
    static constexpr int PlantFieldsCount = 36;
    static constexpr int FIELD_MAX_LEVEL = 5;
    static constexpr int PLANT_MAX_SEEDS_NUM = 20;
    static constexpr int PLANT_RECORVEY_SEEDS_STEP = 30;
    static constexpr int PLANT_ENTRANCE_GUID = 6051013;
    static constexpr float PLANT_MAP_PIXEL_WIDTH = 7250.0f;
    static constexpr float PLANT_MAP_PIXEL_HEIGHT = 3531.0f;
    static constexpr float PLANT_MAP_WORLD_WIDTH = 72.5f;
    static constexpr float PLANT_MAP_WORLD_HEIGHT = 35.31f;
    static constexpr float PLANT_MAP_START_POS_X = -36.25f;
    static constexpr float PLANT_MAP_START_POS_Y = -17.655f;
    static constexpr int PLANT_MAP_PIECE_ROWS = 3;
    static constexpr int PLANT_MAP_PIECE_COLS = 7;

    // Match
    static constexpr int MATCH_INSTANCE_ID_BASE = 100000;  ///< a level's id is this plus its number
    static constexpr int MATCH_COMBO_THRESHOLD = 4;
    static constexpr int DEFAULT_FIRESTPASS_REWARD = 1040016;  ///< stuff row
    static constexpr int MATCH_WIN_STREAK = 1040020;           ///< stuff row
    static constexpr int ELEMENT_MIRROR_ID = 6010074;
    static constexpr int ELEMENT_DOLL_ID = ELEMENT_MIRROR_ID;
    static constexpr int ELEMENT_POND_ID = 6010063;

    // The item ids of the four boosters used inside a level
    static constexpr int TIANGONGCHUI_ID = 1020001;
    static constexpr int BISHUIZHU_ID = 1020002;
    static constexpr int JINGTIANLEI_ID = 1020003;
    static constexpr int QIANKUNSHAN_ID = 1020004;
};

}  // namespace Game
