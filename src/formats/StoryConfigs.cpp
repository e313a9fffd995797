/*
 * Refuses story records whose values can't be used, and derives a clip's path and a full group id.
 * Each Fault returns an empty text for a usable record and a message for the author otherwise,
 * mostly by way of Unless.
 */
#include <fmt/core.h>

#include "core/audio/AudioRes.h"
#include "core/defines/SysConfigDefine.h"
#include "formats/StoryPanelConfigs.h"
#include "formats/StoryRoleConfigs.h"
#include "formats/StoryWorldConfigs.h"

namespace Game {
namespace {

// "Please check the configuration"; the next one asks to check the effect parameters of the
// command.
constexpr const char* CheckConfig = "请检查配置";
constexpr const char* CheckEffect = "请检查剧情命令中特效参数";

std::string Unless(bool sound, const char* fault) {
    // Unless(guid > 0, fault) is empty for guid 1 and gives the fault for guid 0.
    return sound ? "" : fault;
}

}  // namespace

std::string StoryConfigSceneTransition::Fault() const {
    // With both ends tested, a number beyond the last fade is refused just like None.
    return Unless(fadeType > CameraFadeType::None && fadeType <= CameraFadeType::TextFade, CheckConfig);
}

std::string StoryConfigPlayAudio::ClipPath() const {
    // The path is empty without a name, and also for a type that is neither of the two below.
    if (audioName.empty()) return {};
    if (audioType == StoryAudioType::StoryBGMAudio) return fmt::format(AudioRes::StoryAudio_BGM, audioName);
    if (audioType == StoryAudioType::StoryEffectAudio) return fmt::format(AudioRes::StoryAudio_Effect, audioName);
    return {};
}

std::string StoryConfigPlayVideo::Fault() const {
    return Unless(!videoName.empty() && loopCount >= 0, CheckConfig);
}

std::string StoryConfigCameraZoom::Fault() const {
    return Unless(cameraSize > 0, CheckConfig);
}

std::string StoryConfigOfFacility::Fault() const {
    return Unless(guid > 0, "请检查配置guid");
}

std::string StoryConfigFacilityCreate::Fault() const {
    return Unless(guid > 0, CheckConfig);
}

int StoryConfigFacilityReplace::FullGroupId() const {
    constexpr int FirstGroupId = SysConfigDefine::FacilityGroupBaseId;
    // A short id is counted from the base: 5 becomes FirstGroupId + 5, while an id at or above the
    // base stays as it is.
    return groupId < FirstGroupId ? groupId + FirstGroupId : groupId;
}

std::string StoryConfigCloudVisible::Fault() const {
    return Unless(index >= 0, "请检查配置云下标");
}

std::string StoryConfigOfEffect::Fault() const {
    // An id of 0 passes; only negative ones are refused.
    return Unless(effectId >= 0, CheckEffect);
}

std::string StoryConfigSceneEffectCreate::Fault() const {
    return Unless(effectId >= 0 && !effectName.empty(), CheckEffect);
}

std::string StoryConfigSceneEffectMove::Fault() const {
    return Unless(effectId > 0 && !effectName.empty(), CheckEffect);
}

std::string StoryConfigOfMotion::Fault() const {
    return Unless(roleId > 0 && !actionName.empty(), CheckConfig);
}

// Without a speed the walk would never arrive.
std::string StoryConfigRoleMove::Fault() const {
    const bool hasSpeed = speedType >= RoleMoveSpeedType::ManWalk && speedType <= RoleMoveSpeedType::Teleport;
    // The role and the action are left to the base's check, once the speed has passed.
    return hasSpeed ? StoryConfigOfMotion::Fault() : CheckConfig;
}

std::string StoryConfigRoleDelete::Fault() const {
    return Unless(roleId > 0, CheckConfig);
}

std::string StoryConfigRoleTalk::Fault() const {
    return Unless(roleId > 0 && !text.empty(), CheckConfig);
}

std::string StoryConfigRoleSetAIMode::Fault() const {
    // A bad role is reported before a bad radius, which has its own message: it can't be 0 or
    // less.
    return roleId > 0 ? Unless(radius > 0, "游荡半径不能小于等于0") : CheckConfig;
}

std::string StoryConfigNPCSetAIMode::Fault() const {
    return Unless(npcId > 0, CheckConfig);
}

}  // namespace Game
