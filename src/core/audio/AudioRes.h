/*
 * Lists the clip paths as compile-time constants, singly or in arrays. A path is handed on as it
 * stands; `SoundPlayer` puts the audio root before it and ".mp3" after it, so "Bg/bgm_login" loads
 * "Assets/Res/Audios/Bg/bgm_login.mp3". `SoundGroup` also compares paths as text, case included,
 * to find a sound that is still playing. The story entries are patterns and need a name filled in
 * before they are played.
 */
#pragma once

#include <array>
#include <utility>

#include "core/defines/SysConfigDefine.h"

namespace Game::inline Core::inline Audio {

/// The clip paths that the game plays: a group, "/" and a name. The files are made by tools/sounds.
struct AudioRes {
    static constexpr const char* LoginBGM = "Bg/bgm_login";
    static constexpr const char* MainBGM = "Bg/bgm_scene";
    static constexpr const char* MatchBGM = "Bg/bgm_match";
    static constexpr const char* IndoorBGM = "Bg/bgm_indoor";

    // A level from start to end
    static constexpr const char* Match_Loading_DoorClose = "Match/match_start1";
    static constexpr const char* Match_Loading_DoorOpen = "Match/match_start2";
    static constexpr const char* Match_Win = "Match/match_win";
    static constexpr const char* Match_Fail = "Match/match_fail";
    static constexpr const char* Match_Gold = "Match/match_Gold";
    static constexpr const char* Match_Reward = "Match/match_reward";

    // The board
    static constexpr const char* MatchClick = "Match/match_click";
    static constexpr const char* MatchExchangeFail = "Match/match_exchange_fail";
    static constexpr const char* MatchTips = "Match/match_tips";
    static constexpr const char* MatchReorganize = "Match/match_reorganize";
    // The index runs from 0 to 6, so a combo count has to be capped at seven and lowered by one
    // before it picks an entry.
    static constexpr std::array MatchCombo = {"Match/match_combo1", "Match/match_combo2", "Match/match_combo3",
                                              "Match/match_combo4", "Match/match_combo5", "Match/match_combo6",
                                              "Match/match_combo7"};
    // These are separate paths, and the group "Match" holds back repeats by path. Two different
    // entries may therefore overlap, while one entry does not stack on itself.
    static constexpr std::array MatchTargetCollect = {"Match/match_target1_collect", "Match/match_target2_collect",
                                                      "Match/match_target3_collect"};

    // Obstacles
    static constexpr const char* Match_China = "Match/match_china";
    static constexpr const char* Match_Pool = "Match/match_pool";
    static constexpr const char* Match_Snail1 = "Match/match_snailidle";
    static constexpr const char* Match_Grass = "Match/match_grassland";
    // The array takes its length from the list, so callers that go by `size()` follow when an
    // entry is added.
    static constexpr std::array Match_Stone = {"Match/match_Stone1", "Match/match_Stone2", "Match/match_Stone3",
                                               "Match/match_Stone4"};
    static constexpr std::array Match_Box = {"Match/match_Box1", "Match/match_Box2", "Match/match_Box3",
                                             "Match/match_Box4"};

    // Special pieces. The two lists follow `ElementType` from `CombineCross` on.
    static constexpr std::array Match_Combine_Common = {"Match/match_Cross_create",  "Match/match_Whole_create",
                                                        "Match/match_Whole_create",  "Match/match_Bigbomb_create",
                                                        "Match/match_Yurbel_create", "Match/match_Color_create"};
    // One entry longer than the creation list: offset 6 has a blast sound but no creation sound,
    // so an index that fits here may lie past the end of the other. Offsets 1 and 2 share a path,
    // so in the group "Match" one of them keeps the other from starting while it plays.
    static constexpr std::array Match_Blast_Common = {
        "Match/match_Cross_blast1", "Match/match_Whole_blast", "Match/match_Whole_blast",  "Match/match_bigbomb_blast",
        "Match/match_Yurbel_blast", "Match/match_Color_blast", "Match/match_lantern_blast"};
    static constexpr const char* Match_Cross_Fly = "Match/match_Cross_fly";

    /// By the booster's item id.
    static constexpr std::array Match_User_Props = {
        std::pair{SysConfigDefine::TIANGONGCHUI_ID, "Match/match_hammer"},
        std::pair{SysConfigDefine::BISHUIZHU_ID, "Match/match_Whole_blast"},
        std::pair{SysConfigDefine::JINGTIANLEI_ID, "Match/match_bigbomb_blast"},
        std::pair{SysConfigDefine::QIANKUNSHAN_ID, "Match/match_fan"},
    };

    // `SoundGroup` holds back repeats in "Match" alone, so these and the "Plant" sound may overlap
    // themselves.
    static constexpr const char* NewTask = "Effect/task_new";
    static constexpr const char* TaskFinish = "Effect/task_finish";
    static constexpr const char* GoldOut = "Effect/gold_out";
    static constexpr const char* GoldIn = "Effect/gold_in";
    static constexpr const char* PlantCompound = "Plant/plant_compound";

    // Patterns: {0} is the name of a story's sound.
    static constexpr const char* StoryAudio_Conversation = "Story/StoryConversation/{0}";
    static constexpr const char* StoryAudio_Effect = "Story/StoryEffect/{0}";
    // The first part is "Story" and not "Bg", so this music counts as a sound: it follows the
    // sound switch.
    static constexpr const char* StoryAudio_BGM = "Story/StoryBGM/{0}";
};

}  // namespace Game::inline Core::inline Audio
