#include "formats/StoryWorldConfigs.h"
#include "story/commands/StoryFactory.h"
#include "userdata/PlayerStoryInfo.h"
#include "world/CameraController.h"
#include "world/CloseShotController.h"
#include "world/SceneEffectController.h"
#include "world/WorldFacilityController.h"

// The commands for the camera, the facilities, the clouds and the effects.

namespace Game {
namespace {

class StoryCommandCameraMove final : public StoryCommandOf<StoryConfigCameraMove> {
    void ExcuteAction() override {
        CameraController::Instance()->OnMoveToPositionInTime(Script().positon3D, Script().duration, Finisher());
    }
    void ForceExcuteFinish() override { CameraController::Instance()->OnMoveCameraTeleport(Script().positon3D); }
};

class StoryCommandCameraTeleport final : public InstantCommand<StoryConfigCameraTeleport> {
    void Apply() override { CameraController::Instance()->OnMoveCameraTeleport(Script().positon3D); }
};

class StoryCommandCameraZoom final : public StoryCommandOf<StoryConfigCameraZoom> {
    static constexpr float UsualSize = 11;

    void ExcuteAction() override {
        CameraController::Instance()->OnSetCameraSizeInTime(Script().cameraSize, Script().duration, Finisher());
    }
    void ForceExcuteFinish() override { CameraController::Instance()->OnSetCameraSizeInTime(UsualSize, 0); }
};

class StoryCommand3DWorldShake final : public StoryCommandOf<StoryConfig3DWorldShake> {
    void ExcuteAction() override {
        const StoryConfig3DWorldShake& shake = Script();
        CameraController::Instance()->OnShakeCameraScreen(shake.duration, shake.strength, shake.vibrato, shake.random,
                                                          Finisher());
    }
};

class StoryCommandFacilityCreate final : public InstantCommand<StoryConfigFacilityCreate> {
    /// If the game ends before the story does, the next start shows it.
    void OnAdded() override { PlayerStoryInfo::AddAFacilityGUID(Script().guid); }
    void Apply() override { WorldFacilityController::Instance().ShowStoryFacility(Script().guid); }
};

class StoryCommandFacilityDelete final : public InstantCommand<StoryConfigFacilityDelete> {
    void Apply() override { WorldFacilityController::Instance().HideStoryFacility(Script().guid); }
};

class StoryCommandFacilityVisible final : public InstantCommand<StoryConfigFacilityVisible> {
    void Apply() override { WorldFacilityController::Instance().ChangeStoryFacility(Script().guid, Script().visible); }
};

class StoryCommandFacilityReplace final : public InstantCommand<StoryConfigFacilityReplace> {
    static constexpr int CurrentTask = 0;

    bool HoldsClock() const override { return true; }
    void Apply() override { WorldFacilityController::Instance().ChangeWorldFacility(Script().guid, Script().newGuid); }
    void ExcuteAction() override {
        if (!Script().isSelect) return InstantCommand::ExcuteAction();
        OfferStyles(CurrentTask);
        FinishOn(GameEventType::Facility_CloseBuildingMediator);
    }
    /// A choice cannot be skipped: its panel outlasts the story.
    void ForceExcuteFinish() override { Script().isSelect ? OfferStyles(Script().taskId) : Apply(); }

    void OfferStyles(int taskId) const {
        Raise(GameEventType::Facility_BuildBuildingMediator, Script().FullGroupId(), taskId, /*bStoryOpened=*/true,
              /*scencePackage=*/false);
    }
};

class StoryCommandCloudVisible final : public InstantCommand<StoryConfigCloudVisible> {
    void Apply() override { Set(/*useAnima=*/true); }
    void ForceExcuteFinish() override { Set(/*useAnima=*/false); }

    void Set(bool useAnima) const {
        CloseShotController::Instance().SetCloudVisible(Script().index, Script().visible, useAnima);
    }
};

class StoryCommandSceneEffectCreate final : public InstantCommand<StoryConfigSceneEffectCreate> {
    void Apply() override {
        const StoryConfigSceneEffectCreate& effect = Script();
        SceneEffectController::Instance().CreateSceneEffect(
            {effect.effectId, effect.effectName, effect.loop, effect.isTemporary, effect.position3D},
            /*storyCreate=*/true);
    }
    void ForceExcuteFinish() override {
        Script().isTemporary ? SceneEffectController::Instance().DeleteSceneEffect(Script().effectId) : Apply();
    }
};

class StoryCommandSceneEffectDelete final : public InstantCommand<StoryConfigSceneEffectDelete> {
    void Apply() override { SceneEffectController::Instance().DeleteSceneEffect(Script().effectId); }
};

class StoryCommandSceneEffectPlayControl final : public InstantCommand<StoryConfigSceneEffectPlayControl> {
    void Apply() override {
        SceneEffectController::Instance().ControlSceneEffectPlaying(Script().effectId, Script().play);
    }
};

class StoryCommandSceneEffectMove final : public StoryCommandOf<StoryConfigSceneEffectMove> {
    void ExcuteAction() override {
        const StoryConfigSceneEffectMove& move = Script();
        // An effect that is absent, or goes on its way, never reports.
        FinishAfter(move.duration);
        SceneEffectController::Instance().SceneEffectMove(move.effectId, move.targetPos, move.duration, Finisher());
    }
    void ForceExcuteFinish() override { SceneEffectController::Instance().DeleteSceneEffect(Script().effectId); }
};

}  // namespace

Own<StoryCommand> StoryFactory::CreateForWorld(StoryCommandType kind) {
    switch (kind) {
        case StoryCommandType::StoryCommandCameraMove: return MakeOwn<StoryCommandCameraMove>();
        case StoryCommandType::StoryCommandCameraTeleport: return MakeOwn<StoryCommandCameraTeleport>();
        case StoryCommandType::StoryCommandCameraZoom: return MakeOwn<StoryCommandCameraZoom>();
        case StoryCommandType::StoryCommand3DWorldShake: return MakeOwn<StoryCommand3DWorldShake>();
        case StoryCommandType::StoryCommandFacilityCreate: return MakeOwn<StoryCommandFacilityCreate>();
        case StoryCommandType::StoryCommandFacilityDelete: return MakeOwn<StoryCommandFacilityDelete>();
        case StoryCommandType::StoryCommandFacilityVisible: return MakeOwn<StoryCommandFacilityVisible>();
        case StoryCommandType::StoryCommandFacilityReplace: return MakeOwn<StoryCommandFacilityReplace>();
        case StoryCommandType::StoryCommandCloudVisible: return MakeOwn<StoryCommandCloudVisible>();
        case StoryCommandType::StoryCommandSceneEffectCreate: return MakeOwn<StoryCommandSceneEffectCreate>();
        case StoryCommandType::StoryCommandSceneEffectDelete: return MakeOwn<StoryCommandSceneEffectDelete>();
        case StoryCommandType::StoryCommandSceneEffectPlayControl: return MakeOwn<StoryCommandSceneEffectPlayControl>();
        case StoryCommandType::StoryCommandSceneEffectMove: return MakeOwn<StoryCommandSceneEffectMove>();
        default: return nullptr;
    }
}

}  // namespace Game
