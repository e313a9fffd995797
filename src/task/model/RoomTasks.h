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
    int64_t RoomTaskRestTime() const;

private:
    void OnSynServerTimeComplete();
    void RefreshRoomTask();
    void OnMidnight();
    void OnRoomTaskProgressUpdate(RoomTaskType type, const IRTEventContext& context);
    void OnTakeRoomTaskReward(int id);

    bool _hadRefrenshTaskDailys = false;  ///< since the last login or midnight
    int64_t midnight_ = 0;                ///< on the device's clock, which goes on between two syncs
    int roomTaskRefreshTimer = 0;
};

}  // namespace Game
