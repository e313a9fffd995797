/*
 * Looks up a task and fills its chapter id and name, in that order, into a text from the client's
 * string table.
 */
#include "story/AlbumUnlocks.h"

#include "config/TaskTables.h"
#include "core/ui/CommonMethods.h"
#include "engine/text/Format.h"

namespace Game {

std::string AlbumUnlocks::TipFor(int taskId) {
    constexpr int TipText = 7010215;
    const auto task = TaskCfgManager::Instance().GetConfigByID(taskId);
    return task ? Format(CommonMethods::ClientString(TipText), task->chapterId, task->taskName) : "";
}

}  // namespace Game
