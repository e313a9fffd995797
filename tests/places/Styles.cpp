/*
 * Shows the style panel for a building in the restored yard, in three situations. Each place
 * enters the garden and calls TryStyle, which raises the event for a group and taps one card of
 * the list that comes up.
 */
#include "core/events/EventCenter.h"
#include "engine/ui/List.h"
#include "support/driver/Garden.h"
#include "support/driver/Place.h"
#include "world/WorldFacilityController.h"

namespace Game {
namespace {

constexpr int Cottage = 4020001, Swing = 4020006;

/// Opens the panel as a task does, and taps a card.
void TryStyle(int group, int card) {
    const Vec3 position = WorldFacilityController::Instance().GetGroupModelPosition(group);
    Raise(GameEventType::Task_MoveToModelPosition, group, position, 0);
    Play::Wait(1);
    // The row is looked up only after the wait, as the list has to be there by then.
    const auto row = Play::Find("m_buildingLst").As<UI::List>()->RowOf(card);
    // Half the size is the row's middle in its own coordinates: for a row of 200 by 100 that is
    // (100, 50), which is then turned into a global position.
    Play::Tap(row->LocalToGlobal(row->Size() / 2));
    Play::Wait(1.2);
}

const Place styles("world-styles", "the style panel, with a style for gold tried on the cottage", [] {
    Garden::Enter(Garden::YardRestored);
    TryStyle(Cottage, 1);
});

const Place special("world-styles-special", "a special style that the player does not own", [] {
    Garden::Enter(Garden::YardRestored);
    TryStyle(Cottage, 3);
});

const Place poor("world-styles-poor", "a style that the player can't afford, beside one for an ad", [] {
    Garden::Enter(Garden::YardRestored);
    // The gold goes before the panel opens, so that the cards are shown to a player who is already
    // short of it.
    Raise(GameEventType::MainView_ReduceUserResource, ResourceType::Gold, 560);
    TryStyle(Swing, 1);
});

}  // namespace
}  // namespace Game
