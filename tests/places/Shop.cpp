#include "economy/ShopProxy.h"
#include "engine/io/Settings.h"
#include "support/driver/Place.h"
#include "support/driver/Shopping.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

constexpr int StarterPack = 10010007, Toolbox = 1050011;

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

const Place gold("shop-gold", "the shop's packages, with the gift bag", EnterShop);

const Place packs("shop-gold-packs", "the same page further down", [] {
    EnterShop();
    Shopping::ScrollTo(10010009);
});

const Place noGift("shop-gold-no-gift", "the page of gold once the gift bag has gone, with a pack sold out", [] {
    EnterGarden();
    ShopDataInfo::SetGiftBagEndTime(1);
    ShopDataInfo::SetGoodsItemPurchasingCount(StarterPack, 0);
    Shopping::Open();
    Play::Drag({1060, 900}, {1060, 520}, 2);
    Play::Wait(1);
});

const Place props("shop-props", "tools for gold", EnterProps);

const Place propPacks("shop-packs", "packs of tools, at the end of their page", [] {
    EnterProps();
    Shopping::ScrollTo(Toolbox);
    Play::Wheel({1060, 600}, -10);
    Play::Wait(1);
});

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
