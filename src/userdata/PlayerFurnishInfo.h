#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/PerRun.h"
#include "userdata/RoomProgress.h"
#include "userdata/records/HomeRecords.h"

namespace Game {

/// The rooms, the furniture that has been paid for and the raffles' periods, for the run.
class PlayerFurnishInfo {
public:
    static int CurrentRoomId() { return Data()._currentRoomId; }
    static void SetCurrentRoomData(int roomId) { Data()._currentRoomId = roomId; }
    /// The room that has opened without the player having been told yet, or 0.
    static int RoomToAnnounce() { return Data()._roomToAnnounce; }
    static void SetRoomToAnnounce(int roomId) { Data()._roomToAnnounce = roomId; }

    /// One record for each room that has been begun.
    static const RecordList<RoomData>& Rooms() { return Data()._rooms; }
    /// Appends the record and drops an earlier one of that room.
    static void AddARoomData(std::shared_ptr<RoomData> data);
    /// Brings the room's record, if there is one, up to date. From then on the two share their lists.
    static void UpdateRoomData(const RoomProgress& room);

    static const std::vector<int>& PaidFurnitures() { return Data()._paidList; }
    static bool HadBoughtFurniture(int id);
    static void AddPaidItem(int id);

    /// Time stamps in seconds; 0 while the period has not started.
    static int64_t RaffleEndTime() { return Data()._raffleEndTime; }
    static void SetRaffleEndTime(int64_t time) { Data()._raffleEndTime = time; }
    static int64_t GoldRaffleEndTime() { return Data()._goldRaffleEndTime; }
    static void SetGoldRaffleEndTime(int64_t time) { Data()._goldRaffleEndTime = time; }
    /// When the free draws were last refilled.
    static int64_t LastRaffleResetTime() { return Data()._lastRaffleResetTime; }
    static void SetRaffleResetTime(int64_t time) { Data()._lastRaffleResetTime = time; }
    static int FreeRaffleCount() { return Data()._freeRaffleCount; }
    static void SetFreeRaffleCount(int count) { Data()._freeRaffleCount = count < 0 ? 0 : count; }

private:
    struct State {
        int _currentRoomId = 0;
        int _roomToAnnounce = 0;
        RecordList<RoomData> _rooms;
        std::vector<int> _paidList;
        int64_t _raffleEndTime = 0;
        int64_t _goldRaffleEndTime = 0;
        int64_t _lastRaffleResetTime = 0;
        int _freeRaffleCount = 0;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game
