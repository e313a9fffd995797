#pragma once

#include "userdata/PlayerTaskInfo.h"

namespace Game {

/// The tasks that get a card, from left to right: the first of the story, the first that furnishes, the first that
/// collects clothes, then the others by id. A `MutexOther` task waits until nothing else of the story is open.
RecordList<TaskData> SortTaskLt(const PlayerTaskInfo::TaskMap& open);

}  // namespace Game
