#pragma once

#include <memory>
#include <vector>

#include "furnish/room/FurnishItem.h"

namespace Game {

class RoomComponent;

/// The markers in the room's panel, which owns this: one for each piece of the current batch that is still missing.
class FurnishMarkers {
public:
    void Init(const Ref<UI::Component>& panel, std::shared_ptr<const Room> room, const Ref<RoomComponent>& furniture);

    /// Makes those that are not there yet.
    void LoadCurrentAllFunishItems();
    void Remove(int furnitureId);
    void Clear();

    Ref<FurnishItem> Find(int furnitureId) const;
    /// The one with the lowest id; none when there is none.
    Ref<FurnishItem> First() const;

    /// Also for those that are made later.
    void SetFurnishVisible(bool visible);
    /// Brings that marker to the top, and closes the other cards.
    void ShowOnlyInfoOf(int furnitureId);
    void HideAllFurnishInfo();
    bool IsInfoNew() const;

private:
    void CreateFurnishItemById(int furnitureId);

    Ref<UI::Component> panel_;
    std::shared_ptr<const Room> room_;
    Ref<RoomComponent> furniture_;
    std::vector<Own<FurnishItem>> _furnishList;
    bool visible_ = false;
};

}  // namespace Game
