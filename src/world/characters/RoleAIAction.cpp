/*
 * Picks a random act that suits the role and the stage of the tasks, and hands it to the
 * character. The stage selects a row of the NpcAI table, and the row's rates weigh its acts. A
 * tick launches at most one act and succeeds at once, without waiting for it to end.
 */
#include "world/characters/RoleAIAction.h"

#include <algorithm>

#include "config/TaskTables.h"
#include "config/WorldTables.h"
#include "core/types/TaskTypes.h"
#include "engine/ai/BehaviourTree.h"
#include "userdata/PlayerTaskInfo.h"
#include "world/RoleAndNPCController.h"
#include "world/RoleAndNPCUtils.h"
#include "world/RoleComponent.h"

namespace Game {
namespace {

/// The last finished task, or 0. A side task says nothing about how far the story is, and is passed over.
int LastStoryTask() {
    const std::vector<int>& finished = PlayerTaskInfo::FinishedTaskIdList();
    const auto last = std::find_if(finished.rbegin(), finished.rend(), [](int id) {
        const auto row = TaskCfgManager::Instance().GetConfigByID(id);
        // A task without a row counts as a story task and ends the search.
        return !row || !IsSideTask(TaskType{row->taskType});
    });
    return last == finished.rend() ? 0 : *last;
}

}  // namespace

int RoleAIAction::GetRandomActId(int roleId) {
    if (RoleAndNPCController::Instance().SceneType() != CharacterSceneType::World) return -1;
    const int last = LastStoryTask();
    for (const auto& [id, row] : NpcAICfgManager::Instance().TableDataDict()) {
        if (row->npcId != roleId || row->TaskId.empty()) continue;
        // Both ends belong to the span, and ids between them need not be listed: a row with 10 and
        // 20 also takes 15. The list has to ascend for this to hold.
        if (last < row->TaskId.front() || last > row->TaskId.back()) continue;
        const auto pick = RoleAndNPCUtils::GetRandomList(row->npcAct, row->actRate);
        // The first row that fits decides, even if it yields no act; later rows are not tried.
        return pick ? pick->actId : -1;
    }
    return -1;
}

void RoleAIAction::OnStart() {
    _roleComponent = Tree().Owner().Find<RoleComponent>();
}

NodeStatus RoleAIAction::OnTick() {
    const auto& characters = RoleAndNPCController::Instance();
    if (characters.CurrentCharacterMode != CharacterMode::None || !characters.IsInCharacterScene) {
        return NodeStatus::Failure;
    }
    const int actId = GetRandomActId(_roleComponent->GetRoleId());
    if (!NpcActCfgManager::Instance().GetConfigByID(actId)) return NodeStatus::Failure;
    _roleComponent->CharacterLaunchAI(actId);
    return NodeStatus::Success;
}

}  // namespace Game
