/*
 * Keeps the list of rooms in step with the save and with what panels report by event. The room
 * data event rebuilds the list, or begins the first room when nothing usable is saved. A placement
 * runs through the Room, then the save, then the events for listeners, and may at last begin the
 * next room. Payments only mark a piece or a look as paid and leave the saving to others.
 */
#include "furnish/FurnishProxy.h"

#include <algorithm>

#include "core/defines/SysConfigDefine.h"
#include "core/services/FirebasePoint.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/UserDataManager.h"

namespace Game {

using Event = GameEventType;

void FurnishProxy::OnRegister() {
    subscriptions_.Add(Event::Furnish_InitFurnishRoomData, Bind(this, &FurnishProxy::OnInitFurnishRoomData));
    subscriptions_.Add(Event::Furnish_StartPlaceFurniture, Bind(this, &FurnishProxy::OnStartPlaceFurniture));
    subscriptions_.Add(Event::Furnish_PaidFurnitureComplete, Bind(this, &FurnishProxy::OnPaidFurnitureComplete));
    subscriptions_.Add(Event::Ad_OnADPlayComplete, Bind(this, &FurnishProxy::OnADPlayComplete));
}

std::shared_ptr<Room> FurnishProxy::FindRoom(int roomId) const {
    const auto found = std::ranges::find(Rooms, roomId, &Room::RoomId);
    return found == Rooms.end() ? nullptr : *found;
}

bool FurnishProxy::HadPalaceFurniture(int furnitruId) const {
    return std::ranges::any_of(Rooms, [&](const auto& room) { return room->HadPalaceFurniture(furnitruId); });
}

void FurnishProxy::OnInitFurnishRoomData() {
    Rooms.clear();
    CurrentRoomtId = PlayerFurnishInfo::CurrentRoomId();
    if (CurrentRoomtId > SysConfigDefine::BASE_ROOM_ID) {
        for (const auto& saved : PlayerFurnishInfo::Rooms()) {
            // One without a row stays in the save, since an update may bring the row back.
            if (auto room = std::make_shared<Room>(); room->Init(*saved)) Rooms.push_back(std::move(room));
        }
    }
    // Reached by a new player, and also when none of the saved rooms has a row any more.
    if (Rooms.empty()) return InitFurnishSystem();
    // Falls back to the last room that could be built: with three saved and no row for the current
    // third, the second becomes current.
    if (!FindRoom(CurrentRoomtId)) CurrentRoomtId = Rooms.back()->RoomId;
}

void FurnishProxy::InitFurnishSystem() {
    InitRoomData(SysConfigDefine::BASE_ROOM_ID + 1);
}

void FurnishProxy::InitRoomData(int roomId) {
    const auto room = std::make_shared<Room>();
    // Without a row nothing has been changed yet, so the current room stays as it was.
    if (!room->Init(roomId)) return;
    Rooms.push_back(room);
    CurrentRoomtId = roomId;
    PlayerFurnishInfo::SetCurrentRoomData(roomId);
    PlayerFurnishInfo::AddARoomData(room->Room2RoomData());
    UserDataManager::Instance().SerializeFurnishData();
}

void FurnishProxy::OnStartPlaceFurniture(int roomId, int furnitureId, int furnitureResId) {
    const auto room = FindRoom(roomId);
    if (!room || furnitureId == 0) return;
    const bool beginsBatch = room->PalaceAFurnitrue(furnitureId, furnitureResId);
    // The record is updated and saved before any event below is raised, so listeners find the
    // placement already booked.
    PlayerFurnishInfo::UpdateRoomData(*room);
    UserDataManager::Instance().SerializeFurnishData();
    FirebasePoint::FurnishComplete();

    Raise(Event::Furnish_PlaceFurnitureComplete, roomId, furnitureId, furnitureResId);
    if (beginsBatch) Raise(Event::Furnish_PlaceNextBatchFurniture);
    if (!room->FurnishComplete) return;
    // Has to precede InitRoomData, which moves CurrentRoomtId on to the next room.
    Raise(Event::Furnish_RoomFurnitureComplete, CurrentRoomtId);
    // A complete room can still receive additions or new styles and then comes here again; the
    // search keeps the next room from being begun twice.
    if (const int next = room->NextRoomId(); next != 0 && !FindRoom(next)) {
        PlayerFurnishInfo::SetRoomToAnnounce(next);
        InitRoomData(next);
    }
}

// The diamonds go in the same frame, and their save writes this too.
void FurnishProxy::OnPaidFurnitureComplete(int roomId, int furnitureId) {
    if (const auto room = FindRoom(roomId)) room->UnlockFurnish(furnitureId);
}

// It may come when the panel that offered the look has closed. The ad's own save, which is asked for in this frame,
// writes the list too.
void FurnishProxy::OnADPlayComplete(ADType type, int id) {
    // The same event reports other kinds of ads, whose ids mean something else.
    if (type != ADType::RewardFurniture) return;
    PlayerFurnishInfo::AddPaidItem(id);
    Raise(Event::Furnish_FurnishBuyComplete, id);
}

}  // namespace Game
