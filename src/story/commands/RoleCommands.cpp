#include "config/WorldTables.h"
#include "core/ui/CommonMethods.h"
#include "engine/base/Console.h"
#include "formats/StoryRoleConfigs.h"
#include "story/commands/StoryFactory.h"
#include "userdata/PlayerRoleAndNPCInfo.h"
#include "world/MoveSpeed.h"
#include "world/RoleAndNPCController.h"
#include "world/RoleComponent.h"

// The commands for characters. What they cache is where the next start finds the cast.

namespace Game {
namespace {

void WarnOfAbsence(int roleId) {
    Console::Warning("未找到对应角色 {}", roleId);
}

std::vector<float> ToList(Vec3 vector) {
    return {vector.x, vector.y, vector.z};
}

void CacheRotation(int roleId) {
    const auto record = PlayerRoleAndNPCInfo::GetCharacterData(roleId);
    const Ref<RoleComponent> role = RoleAndNPCController::Instance().GetRole(roleId);
    if (record && role) record->characterRotation = ToList(role->Owner().LocalAngles());
}

/// A command that needs its character. Without one it is a warning, and over at once.
template <class Record>
class RoleCommand : public StoryCommandOf<Record> {
    virtual void Begin(RoleComponent& role) = 0;
    virtual void Skip(RoleComponent& role) = 0;

    void ExcuteAction() final {
        if (const auto role = RoleAndNPCController::Instance().GetRole(this->Script().roleId)) return Begin(*role);
        WarnOfAbsence(this->Script().roleId);
        this->OnComandFinsh();
    }
    void ForceExcuteFinish() final {
        if (const auto role = RoleAndNPCController::Instance().GetRole(this->Script().roleId)) Skip(*role);
    }
};

class StoryCommandRoleMove final : public RoleCommand<StoryConfigRoleMove> {
    void Begin(RoleComponent& role) override {
        const float speed = MoveSpeed::GetRoleMoveSpeed(Script().speedType);
        role.CharacterMove(Script().positon3D, speed, Script().actionName, Finisher());
    }
    void Skip(RoleComponent& role) override { role.CharacterMoveCancel(Script().positon3D); }
    void CacheCommandResult() override {
        const auto record = PlayerRoleAndNPCInfo::GetCharacterData(Script().roleId);
        if (record) record->characterPosition = ToList(Script().positon3D);
        CacheRotation(Script().roleId);
    }
};

class StoryCommandRoleSetAngle final : public RoleCommand<StoryConfigRoleSetAngle> {
    void Begin(RoleComponent& role) override { role.RoleDoSetAngle(Script().rotation3D, Finisher()); }
    void Skip(RoleComponent& role) override { role.RoleDoSetAngle(Script().rotation3D); }
    void CacheCommandResult() override { CacheRotation(Script().roleId); }
};

class StoryCommandRoleRotate final : public RoleCommand<StoryConfigRoleRotate> {
    static constexpr float UsualSeconds = 0.5f;

    void Begin(RoleComponent& role) override {
        const float seconds = Script().duration > 0 ? Script().duration : UsualSeconds;
        role.CharacterRotate(Script().rotation3D, seconds, Script().actionName, Finisher());
        FinishAfter(seconds);
    }
    void Skip(RoleComponent& role) override { role.CharacterRotateCancel(Script().rotation3D); }
    void CacheCommandResult() override { CacheRotation(Script().roleId); }
};

class StoryCommandRoleDoAction final : public RoleCommand<StoryConfigRoleDoAction> {
    void Begin(RoleComponent& role) override {
        role.CharacterAct(Script().actionName, Script().duration, Finisher());
        FinishAfter(Script().duration);
    }
    void Skip(RoleComponent& role) override { role.CharacterActCancel(); }
};

/// A skip leaves the bubble to close by itself.
class StoryCommandRoleTalk final : public StoryCommandOf<StoryConfigRoleTalk> {
    void ExcuteAction() override {
        const StoryConfigRoleTalk& talk = Script();
        const Ref<RoleComponent> role = RoleAndNPCController::Instance().GetRole(talk.roleId);
        if (!role) return OnComandFinsh();
        role->Show3DHeadBubble(CommonMethods::GetStoryConfigDialogContent(talk.text), talk.headBubblePos, talk.duration,
                               Finisher());
    }
};

class StoryCommandRoleCreate final : public InstantCommand<StoryConfigRoleCreate> {
    std::string Fault() const override {
        const auto row = RoleCfgManager::Instance().GetConfigByID(Script().roleId);
        return row && !row->modelNames.empty() ? "" : fmt::format("there is no role {}", Script().roleId);
    }
    void Apply() override { RoleAndNPCController::Instance().CreateCharacter(NewRecord(), /*bFromDisk=*/false); }
    /// Always, as a deletion earlier in the story has just dropped the record.
    void CacheCommandResult() override { PlayerRoleAndNPCInfo::SetCharacterData(NewRecord()); }

    std::shared_ptr<CharacterData> NewRecord() const {
        const StoryConfigRoleCreate& role = Script();
        const auto row = RoleCfgManager::Instance().GetConfigByID(role.roleId);
        return std::make_shared<CharacterData>(CharacterData{role.roleId, row->modelNames.front(), row->roleName,
                                                             ToList(role.positon3D), ToList(role.rotation3D),
                                                             ToList(role.scale3D)});
    }
};

class StoryCommandRoleDelete final : public StoryCommandOf<StoryConfigRoleDelete> {
    bool Hide() const { return RoleAndNPCController::Instance().DuringStoryHideRoleObj(Script().roleId); }

    void ExcuteAction() override {
        if (!Hide()) WarnOfAbsence(Script().roleId);
        OnComandFinsh();
    }
    void ForceExcuteFinish() override { Hide(); }
    void CacheCommandResult() override { PlayerRoleAndNPCInfo::DeleteCharacterData(Script().roleId); }
};

}  // namespace

Own<StoryCommand> StoryFactory::CreateForRole(StoryCommandType kind) {
    switch (kind) {
        case StoryCommandType::StoryCommandRoleMove: return MakeOwn<StoryCommandRoleMove>();
        case StoryCommandType::StoryCommandRoleSetAngle: return MakeOwn<StoryCommandRoleSetAngle>();
        case StoryCommandType::StoryCommandRoleRotate: return MakeOwn<StoryCommandRoleRotate>();
        case StoryCommandType::StoryCommandRoleDoAction: return MakeOwn<StoryCommandRoleDoAction>();
        case StoryCommandType::StoryCommandRoleTalk: return MakeOwn<StoryCommandRoleTalk>();
        case StoryCommandType::StoryCommandRoleCreate: return MakeOwn<StoryCommandRoleCreate>();
        case StoryCommandType::StoryCommandRoleDelete: return MakeOwn<StoryCommandRoleDelete>();
        default: return nullptr;
    }
}

}  // namespace Game
