#pragma once

#include <memory>
#include <vector>

#include "core/events/Subscriptions.h"
#include "core/module/Proxy.h"
#include "furnish/Room.h"

namespace Game {

/// Keeps the rooms, which it builds from the save at each login. It books the payments and placements that panels ask
/// for by event, and opens the next room when nothing is left in one. It lasts as long as its module.
class FurnishProxy final : public Proxy {
public:
    static constexpr const char* NAME = "FurnishProxy";

    FurnishProxy() : Proxy(NAME) {}

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

    /// None for a room that has not been begun.
    std::shared_ptr<Room> FindRoom(int roomId) const;
    /// In any room.
    bool HadPalaceFurniture(int furnitruId) const;

    /// The room that the panel shows at its next opening.
    int CurrentRoomtId = 0;
    std::vector<std::shared_ptr<Room>> Rooms;

private:
    void OnInitFurnishRoomData();
    void OnStartPlaceFurniture(int roomId, int furnitureId, int furnitureResId);
    void OnPaidFurnitureComplete(int roomId, int furnitureId);
    void OnADPlayComplete(ADType type, int id);
    void InitFurnishSystem();
    /// Begins the room, makes it the current one and saves.
    void InitRoomData(int roomId);

    Subscriptions subscriptions_;
};

}  // namespace Game
