#pragma once

#include <cstdint>

#include "core/events/Subscriptions.h"
#include "userdata/records/TaskRecords.h"

namespace Game {

/// The goals that pay diamonds for furniture: one of each kind, drawn anew at every midnight of the server's clock.
/// The `TaskProxy` owns it.
class RoomTasks final : public Object {
public:
    void Listen(Subscriptions& subscriptions);

    /// Today's, in the order in which they are shown.
    static RecordList<RoomTaskData> RoomTaskDatas();
    /// Seconds until the next draw.
    static int64_t RoomTaskRestTime();

private:
    void OnSynServerTimeComplete();
    void OnRoomTaskProgressUpdate(RoomTaskType type, const IRTEventContext& context);
    void OnTakeRoomTaskReward(int id);

    bool hasLookedUpRows_ = false;  ///< since the last login
};

}  // namespace Game
