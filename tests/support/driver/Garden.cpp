#include "support/driver/Garden.h"

#include <algorithm>

#include "config/TaskTables.h"
#include "config/WorldTables.h"
#include "core/audio/ActionSound3D.h"
#include "engine/scene/SceneTree.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"
#include "task/model/OpenTasks.h"
#include "task/model/TaskChapters.h"
#include "userdata/PlayerCloudInfo.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/PlayerRoleAndNPCInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "world/RoleAndNPCController.h"
#include "world/RoleComponent.h"

namespace Game::Garden {
namespace {

void AddCharacter(const NpcAIConfig& life) {
    const int favourite = life.npcAct[std::ranges::max_element(life.actRate) - life.actRate.begin()];
    const auto act = NpcActCfgManager::Instance().GetConfigByID(favourite);
    const auto role = RoleCfgManager::Instance().GetConfigByID(life.npcId);
    CharacterData data{role->id, role->modelNames.front(), role->roleName, {}, {0, -30, 0}, {1, 1, 1}};
    for (const std::string& part : act->actCoordinate) data.characterPosition.push_back(std::stof(part));
    PlayerRoleAndNPCInfo::SetCharacterData(std::make_shared<CharacterData>(std::move(data)));
}

void FinishStories(std::initializer_list<int> storyIds) {
    for (const int id : storyIds) {
        if (id != 0) PlayerTaskInfo::AddFinishedStoryId(id);
    }
}

}  // namespace

void PrepareTasks(int lastFinishedTask) {
    const auto& tasks = TaskCfgManager::Instance().TableDataDict();
    const auto next = std::ranges::find_if(tasks, [=](const auto& task) { return task.first > lastFinishedTask; });
    const int order = (next != tasks.end() ? next->second : tasks.rbegin()->second)->chapterId;
    const int chapterId = TaskChapters::FirstChapterId + order - 1;
    PlayerTaskInfo::SetUserTaskInfo(chapterId, nullptr);
    PlayerTaskInfo::SetChapterPoint(chapterId, 0);
    PlayerTaskInfo::SetIsChapterStoryFinished(true);
    for (const auto& [id, chapter] : ChapterCfgManager::Instance().TableDataDict()) {
        if (id <= chapterId) FinishStories({chapter->chapterPlotId});
    }

    // A task that was added between two others has a higher id than the one that it opens.
    const auto isBetween = [&](int id) {
        return std::ranges::any_of(tasks.at(id)->triggerTaskLst, [=](int next) { return next < id; });
    };
    const auto finish = [&](const auto& self, const TaskConfig& task) -> void {
        PlayerTaskInfo::AddFinishedTaskId(task.id);
        PlayerTaskInfo::AddChapterPoint(chapterId, task.chapterId == order ? task.chapterAddPoint : 0);
        FinishStories({task.plotBeforeId, task.plotAfterId});
        OpenTasks::All().erase(task.id);
        for (const int opened : task.triggerTaskLst) {
            OpenTasks::Add(*tasks.at(opened));
            if (isBetween(opened)) self(self, *tasks.at(opened));
        }
    };

    OpenTasks::Add(*tasks.begin()->second);
    for (const auto& [id, task] : tasks) {
        if (id > lastFinishedTask || PlayerTaskInfo::IsTaskFinished(id)) continue;
        if (!task->childTaskIds.empty() && task->childTaskIds.back() > lastFinishedTask) {
            OpenTasks::Find(id)->TaskCurrentProgress = task->chapterAddPoint;  // its first step is done
            continue;
        }
        finish(finish, *task);
    }
}

void PrepareSave(int lastFinishedTask, int style) {
    Travel::WaitForScene("Login");
    PrepareTasks(lastFinishedTask);
    for (const auto& [id, group] : FacilityGroupCfgManager::Instance().TableDataDict()) {
        if (group->taskId > lastFinishedTask) continue;
        PlayerFacilityInfo::AddCurrentOptionForGroup(group->changeList.at(style), id);
    }
    CloudVisibleMap& clouds = PlayerCloudInfo::CloudVisibleDic().emplace();
    for (const auto& [id, shade] : ShadeCfgManager::Instance().TableDataDict()) {
        clouds[std::to_string(shade->areaId)] = shade->unlockId > lastFinishedTask;
    }
    for (const auto& [id, life] : NpcAICfgManager::Instance().TableDataDict()) {
        if (life->TaskId.front() <= lastFinishedTask && lastFinishedTask <= life->TaskId.back()) AddCharacter(*life);
    }
}

void Enter(int lastFinishedTask, int style) {
    Play::StartGame();
    PrepareSave(lastFinishedTask, style);
    Travel::ThroughLogin();
}

void Silence() {
    for (const auto& root : SceneTree::Instance().roots) {
        for (const auto& sound : root->FindAllBelow<ActionSound3D>()) sound->DestroyNow();
    }
    Play::Wait(10);  // for the longest to end
}

Ref<RoleComponent> Role(int roleId) {
    return RoleAndNPCController::Instance().GetRole(roleId);
}

}  // namespace Game::Garden
