/*
 * Opens the garden's raffles, room store, collection, mailbox and gift code window. Apart from the
 * garden collection, which needs the lake restored, the places begin with EnterGarden. They then
 * press a button of the main view or raise the event that builds the window, after putting the
 * player's belongings, the goods, the prizes or the mails in place.
 */
#include "support/driver/Treasures.h"
#include "economy/MailProxy.h"
#include "support/driver/Garden.h"
#include "support/driver/Place.h"
#include "userdata/PlayerFurnishInfo.h"

namespace Game {
namespace {

using Event = GameEventType;

void EnterGarden() {
    Garden::Enter(Garden::YardRestored);
    Play::Wait(2);
}

// Waits until what the button opened has settled. Places that are to show a movement from its
// start call Play::Press instead, which leaves this wait out.
void Press(const char* button) {
    Play::Press(button);
    Play::Wait(1.5);
}

const Place wish("raffle-wish", "the wishing well, with a free wish", [] {
    EnterGarden();
    Press("m_btnRaffle");
});

const Place wishAd("raffle-wish-ad", "the same when a wish costs an ad", [] {
    EnterGarden();
    Press("m_btnRaffle");
    // The panel is already open with its free wish when the count drops to zero, so the event is
    // raised to have it built for the new count.
    PlayerFurnishInfo::SetFreeRaffleCount(0);
    Raise(Event::Raffle_BuildRaffleMediator);
    Play::Wait(1);
});

const Place gold("raffle-gold", "the lucky draw", [] {
    EnterGarden();
    Press("m_btnGoldRaffle");
});

const Place wheel("raffle-gold-turning", "its wheel from the press on: see the strip", [] {
    EnterGarden();
    Press("m_btnGoldRaffle");
    Play::Press("m_btn_raffle");
});

const Place bucket("raffle-wish-bucket", "the bucket from a free wish on: see the strip", [] {
    EnterGarden();
    Press("m_btnRaffle");
    Play::Press("m_btnraffle");
});

const Place owned("raffle-owned", "a piece that the player owns turns into diamonds", [] {
    EnterGarden();
    // The player gets piece 10020 first and the draw is then rigged to give the same piece, so the
    // prize is one that is already owned. Both must be done before the wish is pressed.
    Raise(Event::ClothesChange_AddClothesMute, std::vector{10020});
    Treasures::Rig(RaffleType::AD, {.rewardType = {1}, .rewardIClothes = {10020}});
    Press("m_btnRaffle");
    Play::Press("m_btnraffle");
    Play::Wait(0.5);
    Play::Press("m_cover");  // the bucket need not come up
    Play::Wait(1.2);
});

void EnterStore() {
    EnterGarden();
    // The owned piece and the goods on offer are settled before the button opens the store.
    Raise(Event::ClothesChange_AddClothesMute, std::vector{10010});
    Treasures::Offer({1001, 1002, 1010, 1004, 1015});
    Press("btn_ZBG");
}

const Place store("room-store", "the room store, with a good that the player owns", EnterStore);

const Place storeBuy("room-store-buy", "the question before a purchase there", [] {
    EnterStore();
    Press("Item0/btn_Buy");
});

const Place collection("scene-packages", "the garden collection", [] {
    Garden::Enter(Garden::LakeRestored);
    Play::Wait(2);
    Press("btn_sp");
});

// The given mails replace whatever the proxy held, and they must be there before the event builds
// the mailbox. An empty vector gives the mailbox without mails.
void OpenMailbox(std::vector<MailInfo> mails) {
    EnterGarden();
    MailProxy::Find()->MailItemList = std::move(mails);
    Raise(Event::Mail_BuildMailMediator);
    Play::Wait(1);
}

// Only the first mail has entries in its reward list, which is why mail-open taps row 0. The third
// is the only one marked as read.
void OpenFullMailbox() {
    OpenMailbox({{1, 7010345, 7010326, {{1010002, 200}, {1020001, 2}}},
                 {2, 7010259, 7010316, {}},
                 {3, 7010258, 7010257, {}, MailState::readed}});
}

const Place noMail("mail-empty", "the mailbox without mails", [] { OpenMailbox({}); });

const Place mail("mail", "the mailbox with three", OpenFullMailbox);

const Place mailOpen("mail-open", "one of them, with rewards", [] {
    OpenFullMailbox();
    Treasures::TapRow("m_mailList", 0);
});

const Place code("exchange-code", "the window for a gift code", [] {
    EnterGarden();
    Raise(Event::UICommon_ShowExchangeCodeWindow);
    Play::Wait(1.5);
});

}  // namespace
}  // namespace Game
