/*
 * Shows rooms being furnished, paid for, restyled and completed, as well as the windows that
 * belong to them. The helpers keep one order: start in the garden, prepare the pieces, then enter,
 * so the room opens with its furniture in place. The places then pay, select or raise an event and
 * wait just long enough to catch the moment they want.
 */
#include "support/driver/Rooms.h"

#include "core/events/EventCenter.h"
#include "support/driver/Place.h"
#include "userdata/PlayerMatchInfo.h"

namespace Game {
namespace {

using Event = GameEventType;
using Rooms::Bedroom, Rooms::Kitchen, Rooms::Living;

constexpr int Table = 1010002, Sofa = 1010004, WallClock = 1010010, Basket = 1010011;

// The second argument is how many pieces the room already has; 0 leaves it at its first batch.
void Furnish(int roomId, int pieces) {
    Rooms::StartInGarden(1200);
    Rooms::Prepare(roomId, pieces);
    Rooms::EnterToFurnish();
}

// Takes the id of one piece to leave out; the default 0 matches no piece, so the room is complete.
void FurnishAll(int but = 0) {
    Rooms::StartInGarden(1200);
    Rooms::PrepareAll(Living, 1, but);
    Rooms::EnterToFurnish();
}

/// The extra comes while the panel is open, since it opens the next room.
template <int RoomId, int Style>
void ShowFurnished() {
    Rooms::StartInGarden(1200);
    Rooms::PrepareAll(RoomId, Style);
    Rooms::Enter();
    Rooms::Prepare(RoomId, 1);
    Play::Wait(4.5);
}

// The style is a template argument so that SubmitSofa<2> is a plain function without parameters,
// which a Place can take directly. Select must come after Pay, since the looks are offered once
// the sofa is paid for, and the wait after the submit is kept short to show the window it opens.
template <int Style>
void SubmitSofa() {
    Furnish(Living, 3);
    Rooms::Pay(Sofa);
    Rooms::Select(Style);
    Play::Press("m_btnSubmit");
    Play::Wait(0.3);
}

// The identity type keeps the arguments out of deduction, so Args comes from the event alone and
// the values convert to what it declares. Without it, a value of a slightly different type would
// make the deduction conflict.
template <class... Args>
void OpenInRoom(GameEvent<Args...> event, const std::type_identity_t<Args>&... args) {
    Rooms::StartInGarden();
    Rooms::Enter();
    Raise(event, args...);
    Play::Wait(0.3);
}

const Place empty("room-empty", "the living room before its first piece", [] {
    Rooms::StartInGarden();
    Rooms::Enter();
    Play::Wait(0.3);
});

const Place markers("room-markers", "the markers of the first batch, with a card open", [] {
    Furnish(Living, 0);
    Rooms::OpenCard(Table);
});

// The level is left as it is here, so the card shows the piece still waiting for it; placing
// raises the level first.
const Place extra("room-extra", "the card of a piece that a level unlocks", [] {
    FurnishAll();
    Rooms::OpenCard(Basket);
});

const Place paying("room-paying", "diamonds set off to pay for a piece", [] {
    Furnish(Living, 0);
    Rooms::Pay(Table);
    Play::Wait(0.2);
});

// Level 15 is set before Pay because the basket is unlocked by a level and not by diamonds alone.
const Place placing("room-placing", "the effect that brings in the living room's extra", [] {
    FurnishAll();
    PlayerMatchInfo::SetCurrentLevelIDByGM(15);
    Rooms::Pay(Basket);
    Play::Wait(0.3);
});

// The sofa is among the seven pieces already placed, so the long press restyles it instead of
// buying it.
const Place options("room-options", "the three looks of the sofa, while it is restyled", [] {
    Furnish(Living, 7);
    Rooms::LongPress(Sofa);
    Rooms::Select(2);
});

const Place progress("room-progress", "the bar after a piece", [] {
    Furnish(Living, 5);
    Rooms::Buy(1010006);
    Play::Wait(1.4);
});

// The clock is the one piece left out, so buying it completes the room and sets off the reward.
// The wait is for the hint in the window, since the effects before it take their own time.
const Place reward("room-reward", "what the living room earns", [] {
    FurnishAll(WallClock);
    Rooms::Buy(WallClock);
    Play::WaitFor("FurnishRewardWindow/hint");
});

const Place unlock("room-unlock", "the bedroom is announced",
                   [] { OpenInRoom(Event::Furnish_NextRoomUnlock, Bedroom); });
const Place buy("room-buy", "a look for diamonds", SubmitSofa<2>);
const Place buyAd("room-buy-ad", "a look for an ad", SubmitSofa<3>);

const Place photo("room-photo", "a photo of the living room", [] {
    ShowFurnished<Living, 1>();
    Play::Press("m_btnphoto");
    Play::Wait(0.3);
});

const Place voucher("free-voucher", "diamonds for an ad",
                    [] { OpenInRoom(Event::Furnish_ShowFreeVoucherWindow, false, ResourceType::Diamond); });

const Place gold("free-gold", "gold for an ad", [] {
    Rooms::StartInGarden();
    Play::Press("m_freeGold");
    Play::Wait(0.3);
});

const Place intro("nursery-intro", "how the nursery pays", [] { OpenInRoom(Event::Furnish_ShowPlantIntro, true); });

// Each entry is its own instance of ShowFurnished, so a new room or style needs only a line here.
const Place furnished[] = {
    {"room-living", "the living room in its first style", ShowFurnished<Living, 1>},
    {"room-living-2", "the living room in its second style", ShowFurnished<Living, 2>},
    {"room-living-3", "the living room in its third style", ShowFurnished<Living, 3>},
    {"room-bedroom", "the bedroom in its first style", ShowFurnished<Bedroom, 1>},
    {"room-bedroom-2", "the bedroom in its second style", ShowFurnished<Bedroom, 2>},
    {"room-bedroom-3", "the bedroom in its third style", ShowFurnished<Bedroom, 3>},
    {"room-kitchen", "the kitchen in its first style", ShowFurnished<Kitchen, 1>},
    {"room-kitchen-2", "the kitchen in its second style", ShowFurnished<Kitchen, 2>},
    {"room-kitchen-3", "the kitchen in its third style", ShowFurnished<Kitchen, 3>},
};

}  // namespace
}  // namespace Game
