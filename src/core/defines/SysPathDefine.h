#pragma once

#include <string>
#include <string_view>

namespace Game {

/// Where the game's content lies. "Assets/..." is an asset path, "ui://..." the address of an item in a UI package;
/// in a pattern the caller fills "{0}" with a name or an id: `fmt::format(SysPathDefine::UI_TEMPLATE_PATH, name)`.
struct SysPathDefine {
    // Files on disk, which depend on the folders of the run. These take the name themselves and give out no pattern,
    // because a folder's name may contain braces.
    static std::string SAVE_PLAYER_DATA_PATH(std::string_view name);  ///< <data>/user/<name>.json
    static std::string LOG_FILE_PATH(std::string_view name);          ///< <data>/logs/<name>.log
    static std::string VIDEO_CLIP_PATH(std::string_view name);        ///< <content>/StoryVideos/<name>.mp4

    // Design data
    static constexpr const char* TableConfigPath = "Assets/Res/Table/";
    static constexpr const char* PUBLISH_DATA_PATH = "Assets/Res/Data/Publish/";
    static constexpr const char* PUBLISH_DATA_NAME = "publish.json";
    static constexpr const char* ATLAS_PATH = "Assets/Res/Atlas";

    // Sounds: their root folder and the names of the groups
    static constexpr const char* AudioConfigPath = "Assets/Res/Audios/";
    static constexpr const char* AudioBGGroup = "Bg";
    static constexpr const char* AudioMatchGroup = "Match";
    static constexpr const char* AudioEffectGroup = "Effect";

    // UI packages and their addresses
    static constexpr const char* UIPKG_BASE_PATH = "Assets/Res/UI/";
    static constexpr const char* MAIN_RES_PATH = "ui://Item_Component/";
    static constexpr const char* RES_GAME_PATH = "ui://Res_Game/";
    static constexpr const char* CLOTHES_ICON_PATH = "ui://Panel_ClothesChange/";
    static constexpr const char* UI_CLOTHESCOLLECT = "ui://Panel_ClothesCollection/";
    static constexpr const char* UI_BACKPACK_PATH = "ui://Panel_Backpack/";
    static constexpr const char* STORY_PKG_PATH = "ui://Panel_Story/";

    // Effects and skeletons shown in the UI
    static constexpr const char* UI_TEMPLATE_PATH = "Assets/Res/Prefabs/UI/{0}.prefab";
    static constexpr const char* LOGIN_UI_TEMPLATE_PATH = "Assets/Res/Prefabs/Login/UI/{0}.prefab";
    static constexpr const char* AREAUNLOCK_UI_TEMPLETE_PATH = "Assets/Res/Prefabs/UI/AreaUnlock/{0}.prefab";
    static constexpr const char* UI_TASK_YURBEL_EFFECT = "Assets/Res/Prefabs/UI/UI_YurbelConsume.prefab";
    static constexpr const char* UI_GOLD_EFFECT = "Assets/Res/Prefabs/UI/Coin_Trail.prefab";
    static constexpr const char* BEGINNERTUTORIAL_GESTURE_PATH =
        "Assets/Res/Prefabs/BeginnerTutorial/BeginnerGesture.prefab";
    static constexpr const char* PUBLIC_SKELETON_RES_PATH = "Assets/Res/UI/Component/";
    static constexpr const char* STORY_SKELETON_RES_PATH = "Assets/Res/UI/Res_StorySkeleton/";
    static constexpr const char* SHOP_SKELETON_RES_PATH = "Assets/Res/UI/Shop/";
    static constexpr const char* AU_SKELETON_RES_PATH = "Assets/Res/UI/AreaUnlock/";

    // Match; the board's own are in MatchPathDefine
    static constexpr const char* MATCH_UI_TEMPLATE_PATH = "Assets/Res/Prefabs/Match/UI/{0}.prefab";

    // Home world
    static constexpr const char* MAP_PIECES_PATH = "Assets/Res/Sprites/MapPieces/";
    static constexpr const char* CLOUDROOT_HIDE_MIDDLE_PATH = "Assets/Res/Prefabs/Cloud/SceneMask.prefab";
    static constexpr const char* LOAD_WORLD_FACILITY_PATH = "Assets/Res/Data/World/worldFacilityData.json";
    static constexpr const char* WORLD_FACILITY_TEMPLATE_PATH = "Assets/Res/Prefabs/Facility/{0}.prefab";
    static constexpr const char* FACILITY_CLICK_EFFECT_PATH =
        "Assets/Res/Prefabs/World/FacilityParticle/Click/{0}.prefab";
    static constexpr const char* BUILDING_ARROW_PATH = "Assets/Res/Prefabs/Building/BuildingArrow.prefab";
    static constexpr const char* SCENE_EFFECT_TEMPLATE_PATH = "Assets/Res/Prefabs/World/{0}.prefab";

    // Characters
    static constexpr const char* ROLE_AND_NPC_TEMPLATE_PATH = "Assets/Res/Prefabs/RoleAndNPC/{0}.prefab";
    static constexpr const char* ROLE_MODULE_TEMPLATE_ROOT = "Assets/Res/Prefabs/RoleModule/{0}.prefab";
    static constexpr const char* ANIMATION_ROOT_PATH = "Assets/Res/Anim/Animations/{0}.anim";

    // Stories
    static constexpr const char* StoryConfigPath = "Assets/Res/Story/StoryData_";
    static constexpr const char* STORY_TEMPLATE_PATH = "Assets/Res/Prefabs/Story/{0}.prefab";
    static constexpr const char* STORY_TEXTURE_PATH = "Assets/Res/Sprites/Story/";
    static constexpr const char* STORY_VIDEO_CLIP_PATH = "Assets/StreamingAssets/StoryVideos/";

    // Furnishing; in FURNITURE_TEMPLETE_PATH {0} is a folder and {1} a name
    static constexpr const char* FURNISH_TEMPLETE_PATH = "Assets/Res/Prefabs/Furnish/{0}.prefab";
    static constexpr const char* FURNISH_UI_TEMPLETE_PATH = "Assets/Res/Prefabs/Furnish/UI/{0}.prefab";
    static constexpr const char* FURNITURE_TEMPLETE_PATH = "Assets/Res/Prefabs/Furnish/{0}/{1}.prefab";
    static constexpr const char* FURNISH_SPRES_ROOT_PATH = "Assets/Res/Sprites/Furnish/";

    // Planting
    static constexpr const char* PLANT_TEMPLETE_PATH = "Assets/Res/Prefabs/Plant/{0}.prefab";
};

}  // namespace Game
