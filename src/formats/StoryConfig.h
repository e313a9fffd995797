#pragma once

#include <string>

#include "core/Prelude.h"
#include "engine/base/Fields.h"

namespace Game {

/// The kinds of command in a story script, each named after its class. 0 and 20 have none.
enum class StoryCommandType {
    None = 0,
    StoryCommandSceneTransition = 1,
    StoryCommandConversation = 2,
    StoryCommandRoleMove = 3,
    StoryCommandRoleCreate = 4,
    StoryCommandRoleDelete = 5,
    StoryCommandRoleReplace = 6,
    StoryCommandRoleSetAngle = 7,
    StoryCommandRoleDoAction = 8,
    StoryCommandNPCMove = 9,
    StoryCommandNPCCreate = 10,
    StoryCommandNPCDelete = 11,
    StoryCommandNPCReplace = 12,
    StoryCommandNPCSetAngle = 13,
    StoryCommandNPCDoAction = 14,
    StoryCommandCameraMove = 15,
    StoryCommandCameraZoom = 16,
    StoryCommandFacilityCreate = 17,
    StoryCommandFacilityDelete = 18,
    StoryCommandFacilityReplace = 19,
    StoryCommandConversationShake = 20,
    StoryCommand3DWorldShake = 21,
    StoryCommandPlayAudio = 22,
    StoryCommandRoleTalk = 23,
    StoryCommandCameraTeleport = 24,
    StoryCommandFacilityVisible = 25,
    StoryCommandRoleRotate = 26,
    StoryCommandNPCRotate = 27,
    StoryCommandRoleSetAIMode = 28,
    StoryCommandNPCSetAIMode = 29,
    StoryCommandCloudVisible = 30,
    StoryCommandSceneEffectCreate = 31,
    StoryCommandSceneEffectDelete = 32,
    StoryCommandSceneEffectPlayControl = 33,
    StoryCommandPlayVideo = 34,
    StoryCommandDayNightSwitch = 35,
    StoryCommandSceneEffectMove = 36,
    StoryCommmandFacilityEffectPlayCtrl = 37,
};

/// One command as its script has it. The reader makes the record that belongs to `type`; from then on the command, the
/// events and the panel share it, and nobody writes to it.
struct StoryConfig {
    StoryCommandType type = StoryCommandType::None;
    float startTime = 0;  ///< in seconds of the story's clock
    float duration = 0;   ///< in seconds; each kind has its own use for it
    bool pauseOnEnd = false;
    std::string desc;  ///< the author's note
    FIELDS(StoryConfig, type, startTime, duration, pauseOnEnd, desc)

    int line = 0;  ///< of the script

    virtual ~StoryConfig() = default;
    /// Why no command can be made of it; empty when one can.
    virtual std::string Fault() const { return {}; }
    /// Commands of equal keys run one after another. Kinds, characters, facilities and clouds share the numbers.
    virtual int TrackKey() const { return 0; }
};

/// A command that waits for those of its own kind.
struct StoryConfigOnOwnTrack : StoryConfig {
    int TrackKey() const override { return static_cast<int>(type); }
};

}  // namespace Game
