/*
 * Connects the main view's module to the event system. OnRegister adds the proxy, the handlers and
 * the makers of two popups, and OnRemove takes back the proxy and handlers. Build and close events
 * open and remove the view, while others tell the idle module whether to watch for a player who
 * does nothing.
 */
#include "mainview/MainViewFacade.h"

#include "config/SystemTables.h"
#include "core/ui/MakeWindow.h"
#include "core/ui/PopupManager.h"
#include "core/ui/idle/MainViewIdle.h"
#include "economy/MainViewProxy.h"
#include "engine/io/Settings.h"
#include "mainview/hud/MainViewMediator.h"
#include "mainview/hud/TestUI.h"
#include "mainview/menu/SetLanguageWindow.h"
#include "mainview/menu/SettingsWindow.h"

namespace Game {
namespace {

using Event = GameEventType;

/// Its `config2` is the seconds after which the task window opens by itself.
constexpr int IdleStuffId = 1040004;

}  // namespace

void MainViewFacade::OnRegister() {
    RegisterProxy(MakeOwn<MainViewProxy>());
    subscriptions_.Add(Event::MainView_BuildMainViewMediator, Bind(this, &MainViewFacade::OnBuildMainViewMediator));
    subscriptions_.Add(Event::MainView_CloseMainViewMediator, Bind(this, &MainViewFacade::OnCloseMainViewMediator));
    // A click on the main view and its return to the top both switch the watch on; another panel
    // on top switches it off.
    subscriptions_.Add(Event::MainView_ClearMouseClickTime, Bind(this, &MainViewFacade::EnableIdleCheck, true));
    subscriptions_.Add(Event::MainView_MainViewMediatorTheTop, Bind(this, &MainViewFacade::EnableIdleCheck, true));
    subscriptions_.Add(Event::MainView_MainViewMediatorNoTheTop, Bind(this, &MainViewFacade::EnableIdleCheck, false));
    // The makers run when a popup is asked for, so neither window is built here.
    PopupManager::Instance().SetMaker(Popups::Settings, [] { return Popup{MakeWindow<SettingsWindow>()}; });
    PopupManager::Instance().SetMaker(Popups::SetLanguage, [] { return Popup{MakeWindow<SetLanguageWindow>()}; });
}

void MainViewFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(MainViewProxy::NAME);
}

void MainViewFacade::OnBuildMainViewMediator() {
    Open<MainViewMediator>();
    // Without this row no idle check is added, and the view works as usual.
    if (const auto config = StuffCfgManager::Instance().GetConfigByID(IdleStuffId)) {
        IdleModule::Instance().AddIdleCheck(MakeOwn<MainViewIdle>(config->config2));
    }
    if (Settings::Get("developer.testpanel") == "on") ShowTestUI();
}

void MainViewFacade::OnCloseMainViewMediator() {
    RemoveMediator(MainViewMediator::NAME);
    // Asked for whether or not the test panel was opened, since the setting is read only at the
    // build.
    RemoveMediator(TestUI::NAME);
}

void MainViewFacade::ShowTestUI() {
    Open<TestUI>();
}

void MainViewFacade::EnableIdleCheck(bool enable) {
    IdleModule::Instance().SetCheckEnable(CheckType::MainView, enable);
}

}  // namespace Game
