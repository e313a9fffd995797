#pragma once

#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "formats/StoryConfig.h"

// The commands for the camera, the facilities, the clouds and the effects. Their positions are in world units.

namespace Game {

struct StoryConfigCameraMove : StoryConfigOnOwnTrack {
    Vec3 positon3D;
    FIELDS(StoryConfigCameraMove, BASE(StoryConfig), positon3D)
};

struct StoryConfigCameraTeleport : StoryConfigOnOwnTrack {
    Vec3 positon3D;
    FIELDS(StoryConfigCameraTeleport, BASE(StoryConfig), positon3D)
};

struct StoryConfigCameraZoom : StoryConfigOnOwnTrack {
    float cameraSize = 0;
    FIELDS(StoryConfigCameraZoom, BASE(StoryConfig), cameraSize)

    std::string Fault() const override;
};

struct StoryConfig3DWorldShake : StoryConfigOnOwnTrack {
    float strength = 0;
    int vibrato = 0;
    float random = 0;
    FIELDS(StoryConfig3DWorldShake, BASE(StoryConfig), strength, vibrato, random)
};

/// What the commands of a facility have in common.
struct StoryConfigOfFacility : StoryConfig {
    int guid = 0;
    std::string facilityName;  ///< for the author
    FIELDS(StoryConfigOfFacility, BASE(StoryConfig), guid, facilityName)

    std::string Fault() const override;
    int TrackKey() const override { return guid; }
};

struct StoryConfigFacilityCreate : StoryConfigOfFacility {
    std::string Fault() const override;
};

struct StoryConfigFacilityDelete : StoryConfigOfFacility {};

struct StoryConfigFacilityVisible : StoryConfigOfFacility {
    bool visible = false;
    FIELDS(StoryConfigFacilityVisible, BASE(StoryConfigOfFacility), visible)
};

struct StoryConfigFacilityReplace : StoryConfigOfFacility {
    int newGuid = 0;
    bool isSelect = false;  ///< the player chooses a style in place of a replacement
    int groupId = 0;
    int taskId = 0;
    FIELDS(StoryConfigFacilityReplace, BASE(StoryConfigOfFacility), newGuid, isSelect, groupId, taskId)

    int TrackKey() const override { return 0; }
    /// A script may count `groupId` from the first group.
    int FullGroupId() const;
};

struct StoryConfigCloudVisible : StoryConfig {
    int index = 0;
    bool visible = false;
    std::string cloudName;  ///< for the author
    FIELDS(StoryConfigCloudVisible, BASE(StoryConfig), index, visible, cloudName)

    std::string Fault() const override;
    int TrackKey() const override { return index; }
};

/// What the commands of a scene effect have in common.
struct StoryConfigOfEffect : StoryConfig {
    int effectId = 0;
    std::string effectName;  ///< its template; only the creation reads it
    FIELDS(StoryConfigOfEffect, BASE(StoryConfig), effectId, effectName)

    std::string Fault() const override;
};

struct StoryConfigSceneEffectCreate : StoryConfigOfEffect {
    bool loop = false;
    bool isTemporary = false;
    Vec3 position3D;
    FIELDS(StoryConfigSceneEffectCreate, BASE(StoryConfigOfEffect), loop, isTemporary, position3D)

    std::string Fault() const override;
};

struct StoryConfigSceneEffectDelete : StoryConfigOfEffect {};

struct StoryConfigSceneEffectPlayControl : StoryConfigOfEffect {
    bool play = false;
    FIELDS(StoryConfigSceneEffectPlayControl, BASE(StoryConfigOfEffect), play)
};

struct StoryConfigSceneEffectMove : StoryConfigOfEffect {
    Vec3 positon3D;
    Vec3 targetPos;
    FIELDS(StoryConfigSceneEffectMove, BASE(StoryConfigOfEffect), positon3D, targetPos)

    std::string Fault() const override;
};

struct FacilityEffect {
    std::string EffectName;
    int effectType = 0;
    bool loop = false;
    int playCount = 0;
    bool isAutoKill = false;
    std::vector<Vec3> movePath;
    FIELDS(FacilityEffect, EffectName, effectType, loop, playCount, isAutoKill, movePath)
};

struct StoryConfigPlantFacilityEffect : StoryConfig {
    std::vector<FacilityEffect> effects;
    FIELDS(StoryConfigPlantFacilityEffect, BASE(StoryConfig), effects)

    std::string Fault() const override { return effects.empty() ? "a facility's effects need an entry" : ""; }
};

}  // namespace Game
