#include "mainview/menu/WaitingMenu.h"

#include <algorithm>

#include "core/module/Facade.h"
#include "core/ui/MakeWindow.h"
#include "core/ui/popups/ClosedWindows.h"
#include "engine/ui/Root.h"
#include "mainview/menu/MainMenuWindow.h"

namespace Game {
namespace {

using Event = GameEventType;

/// The menu waits off the screen while one of these is open.
constexpr std::string_view Windows[] = {ClosedWindows::BindPhone, ClosedWindows::ContactService,
                                        ClosedWindows::ExchangeCode, ClosedWindows::Avatar, ClosedWindows::MessageBox};

}  // namespace

template <class... Args>
void WaitingMenu::Hear(GameEvent<Args...> event, void (WaitingMenu::*handler)()) {
    if constexpr (sizeof...(Args) == 0) {
        subscriptions_.Add(event, Bind(this, handler));
    } else {
        subscriptions_.Add(event, CallBack<Args...>::Ignoring(Bind(this, handler)));
    }
}

WaitingMenu::WaitingMenu(Ref<UI::Component> mainView, std::string package, Delegate<bool> makeWay)
    : mainView_(std::move(mainView)), package_(std::move(package)), makeWay_(std::move(makeWay)) {
    // Its panels cover the whole screen, and lead back to it.
    Hear(Event::Shop_BuildShopMediator, &WaitingMenu::Leave);
    for (const auto closed :
         {Event::Shop_CloseShopMediator, Event::Backpack_CloseBackpackMediator, Event::UI_CloseClothesCollectView,
          Event::Memories_CloseMemoriesMediator, Event::CharacterFile_CloseCharacterFileMediator}) {
        Hear(closed, &WaitingMenu::OnPanelClosed);
    }
    Hear(Event::Mail_CloseMailMediator, &WaitingMenu::OnMailClosed);
    subscriptions_.Add(Event::UICommon_CloseWindowPanel, Bind(this, &WaitingMenu::OnWindowClosed));
    // The profile's resource bar leads to these while the menu waits off the screen.
    Hear(Event::Match_BuildMatchInfoMediator, &WaitingMenu::Dismiss);
    Hear(Event::Task_BuildTaskMediator, &WaitingMenu::Dismiss);
}

void WaitingMenu::OnDestroying() {
    subscriptions_.RemoveAll();
    if (window_) window_->Dispose();
}

void WaitingMenu::Open() {
    Raise(Event::MainView_MainViewMediatorNoTheTop);
    if (window_) {
        window_->ReOpen();
    } else {
        window_ = MakeWindow<MainMenuWindow>(package_);
        if (!window_) return;
        window_->RemovedFromStage().Add(Bind(this, &WaitingMenu::Leave));
        window_->Show();
    }
    makeWay_(true);
}

// One that was opened over another panel leads back to that: the shop to a choice of styles, the book to the wardrobe.
void WaitingMenu::OnPanelClosed() {
    const auto isOtherPanel = [this](const Ref<UI::Widget>& view) {
        const bool isNoCover = view == mainView_ || view->Name() == "BeginnerTutorialMediator";
        return !isNoCover && Facade::Instance().HasMediator(view->Name());
    };
    if (std::ranges::none_of(UI::Root::Instance().Children(), isOtherPanel)) Open();
}

void WaitingMenu::OnMailClosed() {
    Raise(Event::MainView_MainViewMediatorNoTheTop);
    ReOpen();
}

void WaitingMenu::OnWindowClosed(const std::string& name) {
    if (std::ranges::count(Windows, name) > 0) {
        ReOpen();
    } else if (name == ClosedWindows::Settings && !PopupManager::Instance().SecondaryPopupWindow()) {
        Open();
    }
}

void WaitingMenu::Leave() {
    Dismiss();
    makeWay_(false);
}

void WaitingMenu::Dismiss() {
    if (const auto menu = std::exchange(window_, nullptr)) {
        menu->RemovedFromStage().Remove(Bind(this, &WaitingMenu::Leave));
        menu->Hide();  // or one that waits off the screen would hold the idle watch for ever
    }
}

void WaitingMenu::ReOpen() {
    if (window_ && !window_->IsHiding()) window_->ReOpen();
}

}  // namespace Game
