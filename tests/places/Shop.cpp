#include "economy/ShopProxy.h"
#include "engine/io/Settings.h"
#include "engine/ui/Component.h"
#include "engine/ui/Scroller.h"
#include "support/driver/Place.h"
#include "support/driver/Shopping.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

constexpr int StarterPack = 10010007;

void EnterGarden() {
    Play::StartGame();
    Travel::ThroughLogin();
    Play::Wait(2);
}

void EnterShop() {
    EnterGarden();
    Shopping::Open();
}

void EnterProps() {
    EnterShop();
    Play::Press("btn_props");
}

// The name must belong to a component that scrolls, since its scroller is used without a check.
void ScrollPage(const char* page, float position) {
    Play::Find(page).As<UI::Component>()->GetScroller()->SetPosition(position);
}

const Place gold("shop-gold", "the shop's packages, with the gift bag", EnterShop);

const Place packs("shop-gold-packs", "the same page further down", [] {
    EnterShop();
    ScrollPage("m_listDiamond", 816);
});

// Does not use EnterShop, because the end of the gift bag and the pack's count of 0 have to be
// stored before the shop opens and builds its page.
const Place noGift("shop-gold-no-gift", "the page of gold once the gift bag has gone, with a pack sold out", [] {
    EnterGarden();
    ShopDataInfo::SetGiftBagEndTime(1);
    ShopDataInfo::SetGoodsItemPurchasingCount(StarterPack, 0);
    Shopping::Open();
    ScrollPage("m_listDiamond", 408);
});

const Place props("shop-props", "tools for gold", EnterProps);

// A position far beyond the content stands for the end of the page, however long the list is.
const Place propPacks("shop-packs", "packs of tools, at the end of their page", [] {
    EnterProps();
    ScrollPage("m_listContet", 9999);
});

// Set before EnterShop starts the game; unavailable makes the same tap without it and finds no
// store.
const Place testPurchase("shop-test-purchase", "a purchase in the stand-in store", [] {
    Settings::Set("purchases.standin", "test");
    EnterShop();
    Shopping::TapOnline(StarterPack);
});

const Place unavailable("shop-unavailable", "a purchase without a store",
                        [] {
                            EnterShop();
                            Shopping::TapOnline(StarterPack);
                        },
                        {}, {"The store cannot be reached", "The purchase alert is asked for"});

const Place giftBag("gift-bag", "the offer of the gift bag", [] {
    EnterGarden();
    Play::Press("m_giftBtn");
    Play::Wait(2);
});

}  // namespace
}  // namespace Game
