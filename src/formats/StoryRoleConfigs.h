/*
 * Declares the records that hold a story script's commands for characters and NPCs: plain data,
 * with a few virtual answers about it. Both families put what their commands share into a base
 * struct, and each further struct adds its own members, naming them and its parent in FIELDS.
 * TrackKey answers with the id of the character or NPC, except for speech. Fault answers with a
 * text about what is wrong, and is overridden where a kind has demands of its own.
 */
#pragma once

#include <string>

#include "core/types/RoleTypes.h"
#include "engine/base/Math.h"
#include "formats/StoryConfig.h"

// The commands for characters. Their positions are isometric, their rotations Euler angles in degrees.

namespace Game {

/// What the commands of a character have in common.
struct StoryConfigOfRole : StoryConfig {
    int roleId = 0;
    std::string roleName;  ///< for the author
    FIELDS(StoryConfigOfRole, BASE(StoryConfig), roleId, roleName)

    int TrackKey() const override { return roleId; }
};

/// A walk, an angle or a turn: it needs a character and an action.
struct StoryConfigOfMotion : StoryConfigOfRole {
    std::string actionName;
    FIELDS(StoryConfigOfMotion, BASE(StoryConfigOfRole), actionName)

    std::string Fault() const override;
};

// This Fault replaces the inherited one, so the demands of StoryConfigOfMotion hold here only as
// far as the override itself makes them.
struct StoryConfigRoleMove : StoryConfigOfMotion {
    Vec3 positon3D;
    RoleMoveSpeedType speedType = RoleMoveSpeedType::ManWalk;
    FIELDS(StoryConfigRoleMove, BASE(StoryConfigOfMotion), positon3D, speedType)

    std::string Fault() const override;
};

// Has the same members as StoryConfigRoleRotate and the same inherited Fault, so only the type
// tells which of the two is meant.
struct StoryConfigRoleSetAngle : StoryConfigOfMotion {
    Vec3 rotation3D;
    FIELDS(StoryConfigRoleSetAngle, BASE(StoryConfigOfMotion), rotation3D)
};

struct StoryConfigRoleRotate : StoryConfigOfMotion {
    Vec3 rotation3D;  ///< added to the character's own
    FIELDS(StoryConfigRoleRotate, BASE(StoryConfigOfMotion), rotation3D)
};

struct StoryConfigRoleCreate : StoryConfigOfRole {
    Vec3 positon3D;
    Vec3 rotation3D;
    Vec3 scale3D;
    int prefabIndex = 0;
    FIELDS(StoryConfigRoleCreate, BASE(StoryConfigOfRole), positon3D, rotation3D, scale3D, prefabIndex)
};

struct StoryConfigRoleDelete : StoryConfigOfRole {
    std::string Fault() const override;
};

// Derives from StoryConfigOfRole and not from StoryConfigOfMotion, so the latter's demand for an
// action does not reach it.
struct StoryConfigRoleDoAction : StoryConfigOfRole {
    std::string actionName;
    FIELDS(StoryConfigRoleDoAction, BASE(StoryConfigOfRole), actionName)
};

struct StoryConfigRoleTalk : StoryConfigOfRole {
    std::string text;  ///< the digits of a StoryDialog row, or the text itself
    Vec3 headBubblePos;
    FIELDS(StoryConfigRoleTalk, BASE(StoryConfigOfRole), text, headBubblePos)

    std::string Fault() const override;
    // Speech shares one key whoever speaks: moves of the characters 3 and 7 answer 3 and 7, but
    // their talks both answer 0.
    int TrackKey() const override { return 0; }
};

// Scripts may hold the kinds below, but they change nothing.

struct StoryConfigRoleReplace : StoryConfigOfRole {
    int prefabIndex = 0;
    FIELDS(StoryConfigRoleReplace, BASE(StoryConfigOfRole), prefabIndex)
};

struct StoryConfigRoleSetAIMode : StoryConfigOfRole {
    RoleAndNPCAIMode aiMode = RoleAndNPCAIMode::Idle;
    std::string actionName;
    float minWaitTime = 0;
    float maxWaitTime = 0;
    float radius = 0;
    FIELDS(StoryConfigRoleSetAIMode, BASE(StoryConfigOfRole), aiMode, actionName, minWaitTime, maxWaitTime, radius)

    std::string Fault() const override;
};

// The counterpart of StoryConfigOfRole. An NPC 5 and a character 5 both answer the key 5, so the
// key alone does not tell them apart.
struct StoryConfigOfNPC : StoryConfig {
    int npcId = 0;
    std::string npcName;
    FIELDS(StoryConfigOfNPC, BASE(StoryConfig), npcId, npcName)

    int TrackKey() const override { return npcId; }
};

struct StoryConfigNPCMove : StoryConfigOfNPC {
    std::string actionName;
    Vec3 positon3D;
    FIELDS(StoryConfigNPCMove, BASE(StoryConfigOfNPC), actionName, positon3D)
};

struct StoryConfigNPCCreate : StoryConfigOfNPC {
    Vec3 positon3D;
    Vec3 rotation3D;
    Vec3 scale3D;
    int prefabIndex = 0;
    FIELDS(StoryConfigNPCCreate, BASE(StoryConfigOfNPC), positon3D, rotation3D, scale3D, prefabIndex)
};

struct StoryConfigNPCDelete : StoryConfigOfNPC {};

struct StoryConfigNPCReplace : StoryConfigOfNPC {
    int prefabIndex = 0;
    FIELDS(StoryConfigNPCReplace, BASE(StoryConfigOfNPC), prefabIndex)
};

struct StoryConfigNPCSetAngle : StoryConfigOfNPC {
    Vec3 rotation3D;
    std::string actionName;
    FIELDS(StoryConfigNPCSetAngle, BASE(StoryConfigOfNPC), rotation3D, actionName)
};

// As this is also a StoryConfigNPCSetAngle, a cast to that type succeeds for it too; code that
// must tell them apart has to ask for this type first.
struct StoryConfigNPCRotate : StoryConfigNPCSetAngle {};

struct StoryConfigNPCDoAction : StoryConfigOfNPC {
    std::string actionName;
    FIELDS(StoryConfigNPCDoAction, BASE(StoryConfigOfNPC), actionName)
};

// The only NPC command here with a Fault of its own.
struct StoryConfigNPCSetAIMode : StoryConfigOfNPC {
    RoleAndNPCAIMode aiMode = RoleAndNPCAIMode::Idle;
    FIELDS(StoryConfigNPCSetAIMode, BASE(StoryConfigOfNPC), aiMode)

    std::string Fault() const override;
};

}  // namespace Game
