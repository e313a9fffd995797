#pragma once

#include <map>

namespace Game {

/// What `Task_TaskDataProgress` reports. The `TaskType` sent with it tells which of the kinds below it is.
struct TaskProgressInfo {
    virtual ~TaskProgressInfo() = default;
    int id = 0;
    int Progress = 0;
};

struct FurinshTaskProgressInfo : TaskProgressInfo {
    int RoomId = 0;
};

struct ClothesTaskProgressInfo : TaskProgressInfo {
    int SuitId = 0;
};

/// What `Task_RoomTaskProgressUpdate` reports. The `RoomTaskType` sent with it tells which of the kinds below it is.
struct IRTEventContext {
    virtual ~IRTEventContext() = default;
};

/// Levels passed, or Yurbel spent.
struct RTCount : IRTEventContext {
    int Count = 0;
};

/// Pieces removed or special pieces made in one level, by piece id.
struct RTRemoveOrCombine : IRTEventContext {
    std::map<int, int> TotalRemoverOrCombineItems;
};

struct RTUseItem : IRTEventContext {
    int Id = 0;
    int Count = 0;
};

}  // namespace Game
