/*
 * Keeps the room records and paid furniture in step with play. AddARoomData must have listed a
 * room before UpdateRoomData can change it, since an unknown room is skipped.
 */
#include "userdata/PlayerFurnishInfo.h"

#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

void PlayerFurnishInfo::AddARoomData(std::shared_ptr<RoomData> data) {
    if (!data) return;
    // The old record goes first, while data still holds the room id; after the move below it is
    // null.
    RemoveFirstBy(Data()._rooms, &RoomData::RoomId, data->RoomId);
    Data()._rooms.push_back(std::move(data));
}

void PlayerFurnishInfo::UpdateRoomData(const RoomProgress& room) {
    RoomData* saved = FindBy(Rooms(), &RoomData::RoomId, room.RoomId);
    if (!saved) return;
    saved->Batch = room.CurrentFurnishBatch;
    saved->Complete = room.FurnishComplete;
    saved->ReceiveReward = room.ReceivedRewad;
    saved->BatchFurnitrues = room.CurrentBatchFurnitrues;
    saved->Furnitrues = room.RoomFurnitrues;
    saved->AdditionFurnitrues = room.AdditionFurnitrues;
    saved->Options = room.Options;
}

bool PlayerFurnishInfo::HadBoughtFurniture(int id) {
    return Contains(PaidFurnitures(), id);
}

void PlayerFurnishInfo::AddPaidItem(int id) {
    // An id of 0 is never recorded as paid.
    if (id != 0) AddOnce(Data()._paidList, id);
}

}  // namespace Game
