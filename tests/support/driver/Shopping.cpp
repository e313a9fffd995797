/*
 * Drives the shop by touches. A good's id is turned into the title its card should bear, the card
 * is found by that title on the page that shows, and the scrolling and tapping aim at the price on
 * it.
 */
#include "support/driver/Shopping.h"

#include <algorithm>
#include <stdexcept>

#include "config/EconomyTables.h"
#include "core/Prelude.h"
#include "engine/io/Device.h"
#include "engine/ui/Ui.h"
#include "support/driver/Play.h"

namespace Game::Shopping {
namespace {

Ref<UI::Component> Page() {
    const Ref<UI::Widget> gold = Play::Find("m_listDiamond");
    return (gold ? gold : Play::WaitFor("m_listContet", 0)).As<UI::Component>();
}

// The IAP table is asked first, so its row wins if both tables know the id. An id with no row in
// either matches a card that still has its authored title.
bool Shows(const UI::Button& card, int id) {
    if (const auto row = IAPCfgManager::Instance().GetConfigByID(id)) return card.Title() == row->name_cn;
    const auto row = ShopCfgManager::Instance().GetConfigByID(id);
    return card.Title() == (row ? row->name : card.AuthoredTitle());
}

Vec2 Middle(const Ref<UI::Widget>& widget) {
    return widget->LocalToGlobal(widget->Size() / 2);
}

Vec2 PriceOf(int id) {
    return Middle(Card(id)->Child("m_priceInfoBtn"));
}

}  // namespace

void Open() {
    for (const char* button : {"m_characterBtn", "btn_shop"}) {
        Play::Press(button);
        Play::Wait(0.8);
    }
}

Ref<UI::Component> Card(int id) {
    for (const auto& list : Page()->Children()) {
        for (const auto& card : list.As<UI::Component>()->Children()) {
            if (Shows(*card.As<UI::Button>(), id)) return card.As<UI::Component>();
        }
    }
    throw std::runtime_error("The page has no card for " + std::to_string(id));
}

void ScrollTo(int id) {
    const Vec2 middle = Middle(Page());
    // Nine tenths of half the page's height. With the middle at 700 and the top at 200 it is 450:
    // a price at 1300 is 600 away, and one drag brings it to about 850.
    const float reach = (middle.y - Page()->LocalToGlobal({}).y) * 0.9f;
    for (int drags = 0; drags < 10 && std::abs(PriceOf(id).y - middle.y) > reach; ++drags) {
        Play::Drag(middle, {middle.x, middle.y + (PriceOf(id).y > middle.y ? -reach : reach)}, 1);
        Play::Wait(1);
    }
}

void Tap(int id) {
    ScrollTo(id);
    Play::Tap(PriceOf(id));
}

void TapOnline(int id) {
    ScrollTo(id);
    // Scrolled beforehand, so that little more than the tap itself happens with the network on.
    Online([id] { Tap(id); });
    Play::Wait(0.4);
}

void Online(const std::function<void()>& action) {
    const auto before = std::exchange(Device::Override().network, true);
    action();
    Device::Override().network = before;
}

}  // namespace Game::Shopping
