/*
 * Keeps the set of markers in step with the room's current batch. Loading adds the missing ones
 * and places them over the room model, while removal happens one by one as pieces are placed, or
 * for all at once. Visibility is remembered here, so markers made while hidden stay hidden until
 * the panel shows them.
 */
#include "furnish/room/FurnishMarkers.h"

#include <algorithm>

#include "core/ui/CommonMethods.h"
#include "engine/ui/Packages.h"
#include "furnish/FurnishPackage.h"
#include "furnish/Room.h"
#include "furnish/room/RoomComponent.h"

namespace Game {
namespace {

int IdOf(const Own<FurnishItem>& marker) {
    return marker->FurnitureId();
}

}  // namespace

void FurnishMarkers::Init(const Ref<UI::Component>& panel, std::shared_ptr<const Room> room,
                          const Ref<RoomComponent>& furniture) {
    panel_ = panel;
    room_ = std::move(room);
    furniture_ = furniture;
}

void FurnishMarkers::LoadCurrentAllFunishItems() {
    for (const int id : *room_->CurrentBatchFurnitrues) {
        // Skips empty slots and pieces that have a marker, so loading may be repeated at any time.
        if (id != 0 && !Find(id)) CreateFurnishItemById(id);
    }
}

void FurnishMarkers::CreateFurnishItemById(int furnitureId) {
    const auto view = UI::Packages::Create<UI::Component>(FurnishPackage, "FurnishItem");
    if (!view) return;
    view->SetName(fmt::format("FurnishItem_{}", furnitureId));
    panel_->AddChild(view);
    // Taking the hostess holder's index puts the marker just beneath her; ShowOnlyInfoOf later
    // lifts it to the top.
    panel_->SetChildIndex(view, panel_->ChildIndex(panel_->Child("m_nzHolder")));

    const auto& marker = _furnishList.emplace_back(MakeOwn<FurnishItem>());
    marker->SetComponent(view);
    marker->SetData(room_->RoomId, room_, furnitureId);
    marker->SetActive(visible_);
    // Without a room model there is no spot to ask for, and the marker stays where it was created.
    if (!furniture_) return;
    const Ref<UI::Widget> holder = panel_->Child("m_roomHolder");
    const Vec3 place = furniture_->FurnitruePos(furnitureId);
    // Room y runs up and panel y runs down, hence the minus: a piece at y = 2 lies two units above
    // the holder.
    marker->SetPosition(holder->X() + place.x * PixelsPerUnit, holder->Y() - place.y * PixelsPerUnit);
    // The position is computed once; these relations make the marker follow when the holder moves.
    view->GetRelations().Keep(UI::Edge::Left, *holder, UI::Edge::Left);
    view->GetRelations().Keep(UI::Edge::Top, *holder, UI::Edge::Top);
}

void FurnishMarkers::Remove(int furnitureId) {
    const auto found = std::ranges::find(_furnishList, furnitureId, IdOf);
    // Pieces without a marker, such as one being restyled, are ignored.
    if (found == _furnishList.end()) return;
    (*found)->OnDestoryComponent();
    _furnishList.erase(found);
}

void FurnishMarkers::Clear() {
    CommonMethods::ClearViewList(_furnishList);
}

Ref<FurnishItem> FurnishMarkers::Find(int furnitureId) const {
    const auto found = std::ranges::find(_furnishList, furnitureId, IdOf);
    return found == _furnishList.end() ? nullptr : found->Get();
}

Ref<FurnishItem> FurnishMarkers::First() const {
    // The list is in order of creation, so the lowest id has to be searched for.
    return _furnishList.empty() ? nullptr : std::ranges::min_element(_furnishList, {}, IdOf)->Get();
}

void FurnishMarkers::SetFurnishVisible(bool visible) {
    visible_ = visible;
    for (const auto& marker : _furnishList) marker->SetActive(visible);
}

void FurnishMarkers::ShowOnlyInfoOf(int furnitureId) {
    // An id without a marker closes all cards.
    for (const auto& marker : _furnishList) {
        if (marker->FurnitureId() == furnitureId) {
            panel_->SetChildIndex(marker->View(), panel_->ChildCount() - 1);
        } else {
            marker->HideFurnishInfo();
        }
    }
}

void FurnishMarkers::HideAllFurnishInfo() {
    for (const auto& marker : _furnishList) marker->HideFurnishInfo();
}

bool FurnishMarkers::IsInfoNew() const {
    return std::ranges::any_of(_furnishList, [](const auto& marker) { return marker->IsInfoNew(); });
}

}  // namespace Game
