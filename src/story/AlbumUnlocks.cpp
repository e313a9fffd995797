#include "story/AlbumUnlocks.h"

#include <algorithm>

#include "config/TaskTables.h"
#include "core/ui/CommonMethods.h"
#include "engine/text/Format.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {

bool AlbumUnlocks::IsFinished(int taskId) {
    return std::ranges::count(PlayerTaskInfo::FinishedTaskIdList(), taskId) > 0;
}

std::string AlbumUnlocks::TipFor(int taskId) {
    constexpr int TipText = 7010215;
    const auto task = TaskCfgManager::Instance().GetConfigByID(taskId);
    return task ? Format(CommonMethods::ClientString(TipText), task->chapterId, task->taskName) : "";
}

}  // namespace Game
