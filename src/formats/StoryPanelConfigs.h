#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/types/StoryTypes.h"
#include "engine/base/Math.h"
#include "formats/StoryConfig.h"

// The commands that the story's panel carries out: conversations, transitions, films, the night and sounds.

namespace Game {

enum class StoryAudioType { StoryBGMAudio = 0, StoryEffectAudio = 1 };
enum class StoryVideoType { StoryAEVideo = 0, StoryCGVideo = 1 };
enum class StoryEffectType { None = 0, Awake = 1, StoryFogHold = 2, StoryFogDisappear = 3 };
enum class StoryLittleItemShowType { None = 0, Image = 1, Skeleton = 2, Prefeb = 3 };

/// A portrait.
struct RoleData2D {
    std::string roleName;
    std::string roleImg;
    int roleId = 0;
    int rolePosition = 0;  ///< 0 to 4, from the left
    bool roleHighLight = false;
    bool isSkeleton = false;
    std::string skeletonAnimName;
    std::string skeletonName;
    bool skeletonLoop = false;
    bool needFlip = false;
    FIELDS(RoleData2D, roleName, roleImg, roleId, rolePosition, roleHighLight, isSkeleton, skeletonAnimName,
           skeletonName, skeletonLoop, needFlip)
};

/// A character in the garden who acts with a line of another's.
struct RoleActionsIn2D {
    int roleId = 0;
    std::string actionName;
    Vec3 bindScale;
    FIELDS(RoleActionsIn2D, roleId, actionName, bindScale)
};

struct ConversationEffect {
    StoryEffectType effectType = StoryEffectType::None;
    bool playEffectAtNext = false;
    FIELDS(ConversationEffect, effectType, playEffectAtNext)
};

struct TaskTip {
    int taskId = 0;
    FIELDS(TaskTip, taskId)
};

/// One line of a conversation.
struct Conversation {
    int talkRoleID = 0;
    std::string roleAction;
    std::string dialogBg;
    std::string dialogAnimaBg;
    std::string littleItemImage;  ///< a picture, a skeleton or a template, by `littleItemShowType`
    bool isSkeletonAnim = false;
    StoryLittleItemShowType littleItemShowType = StoryLittleItemShowType::None;
    std::string littleItemAnimName;
    std::string dialogText;  ///< the digits of a StoryDialog row, or the text itself; empty: no box
    bool isAside = false;
    std::string dialogAudio;
    Vec3 headBubblePos;
    RoleActionsIn2D roleActions;
    std::optional<std::vector<TaskTip>> taskTips;  ///< an empty list is not the same as none
    std::vector<RoleData2D> roleList;
    ConversationEffect conversationEffect;
    FIELDS(Conversation, talkRoleID, roleAction, dialogBg, dialogAnimaBg, littleItemImage, isSkeletonAnim,
           littleItemShowType, littleItemAnimName, dialogText, isAside, dialogAudio, headBubblePos, roleActions,
           taskTips, roleList, conversationEffect)

    int line = 0;  ///< of the script

    /// Such a line is shown even when the story is skipped.
    bool HasAnimatedItem() const {
        return !littleItemImage.empty() && (littleItemShowType == StoryLittleItemShowType::Skeleton ||
                                            littleItemShowType == StoryLittleItemShowType::Prefeb);
    }
};

struct StoryConfigConversation : StoryConfigOnOwnTrack {
    std::vector<Conversation> conversations;
    bool holdSceneMask = false;
    bool preSceneMask = false;
    FIELDS(StoryConfigConversation, BASE(StoryConfig), conversations, holdSceneMask, preSceneMask)

    std::string Fault() const override { return conversations.empty() ? "a conversation needs a line" : ""; }
};

struct StoryConfigSceneTransition : StoryConfigOnOwnTrack {
    std::string transCentent;
    Vec3 positon3D;  ///< in world units
    CameraFadeType fadeType = CameraFadeType::None;
    bool holdSceneMask = false;
    FIELDS(StoryConfigSceneTransition, BASE(StoryConfig), transCentent, positon3D, fadeType, holdSceneMask)

    std::string Fault() const override;
};

struct StoryConfigPlayAudio : StoryConfigOnOwnTrack {
    StoryAudioType audioType = StoryAudioType::StoryBGMAudio;
    std::string audioName;
    bool loop = false;
    bool bgmSwitch = false;  ///< whether the game's own music may be heard
    FIELDS(StoryConfigPlayAudio, BASE(StoryConfig), audioType, audioName, loop, bgmSwitch)

    /// For the `AudioManager`; empty without a name or a known type.
    std::string ClipPath() const;
};

struct StoryConfigPlayVideo : StoryConfigOnOwnTrack {
    StoryVideoType videoType = StoryVideoType::StoryAEVideo;
    std::string videoName;
    int loopCount = 0;
    bool holdSceneMask = false;
    FIELDS(StoryConfigPlayVideo, BASE(StoryConfig), videoType, videoName, loopCount, holdSceneMask)

    std::string Fault() const override;
};

struct StoryConfigNightModel : StoryConfigOnOwnTrack {
    std::string dawnContent;
    CameraFadeType fadeType = CameraFadeType::None;
    FIELDS(StoryConfigNightModel, BASE(StoryConfig), dawnContent, fadeType)
};

}  // namespace Game
