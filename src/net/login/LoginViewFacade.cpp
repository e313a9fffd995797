/*
 * Connects game events to the login panel and the update prompt. Registering creates the proxy and
 * subscribes to three events: two open and close the panel's mediator, the third shows the prompt.
 * The prompt is held in one member, which is emptied when a new prompt replaces it or when the
 * window leaves the stage.
 */
#include "net/login/LoginViewFacade.h"

#include "net/login/LoginViewMediator.h"
#include "net/login/LoginViewPorxy.h"
#include "net/login/UpdateTipWindow.h"

namespace Game::inline Module::inline User {

LoginViewFacade::LoginViewFacade() : ModuleFacade(NAME) {}

LoginViewFacade::~LoginViewFacade() = default;

void LoginViewFacade::OnRegister() {
    Own<LoginViewPorxy> proxy = MakeOwn<LoginViewPorxy>();
    // The reference is taken first, because the next line moves the ownership away and leaves the
    // local empty.
    _loginViewProxy = proxy;
    RegisterProxy(std::move(proxy));

    subscriptions_.Add(GameEventType::LoginView_BuildLoginViewMediator,
                       Bind(this, &LoginViewFacade::OnBuildLoginViewMediator));
    subscriptions_.Add(GameEventType::LoginView_CloseLoginViewMediator,
                       Bind(this, &LoginViewFacade::OnCloseLoginViewMediator));
    subscriptions_.Add(GameEventType::LoginView_ShowNewVersionTips, Bind(this, &LoginViewFacade::OnShowNewVersionTips));
}

void LoginViewFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(LoginViewPorxy::NAME);
}

void LoginViewFacade::OnBuildLoginViewMediator() {
    // A second build event while the panel is registered does nothing.
    if (!HasMediator(LoginViewMediator::NAME)) RegisterMediator(MakeOwn<LoginViewMediator>());
}

void LoginViewFacade::OnCloseLoginViewMediator() {
    RemoveMediator(LoginViewMediator::NAME);
}

void LoginViewFacade::OnShowNewVersionTips(const std::string& latestVersion) {
    // Any earlier prompt goes first, so there is at most one.
    CloseUpdateTipWindow();
    _updateTipWindow = UI::Make<UpdateTipWindow>();
    _updateTipWindow->SetData(latestVersion);
    _updateTipWindow->SetModal(true);
    _updateTipWindow->CentreOnRoot();
    _updateTipWindow->RemovedFromStage().Add(Bind(this, &LoginViewFacade::CloseUpdateTipWindow));
    _updateTipWindow->Show();
    _updateTipWindow->BringToFront();
}

// The modal shade goes with the last modal window.
void LoginViewFacade::CloseUpdateTipWindow() {
    // The member is emptied before disposal, so a nested call from the window's leaving the stage
    // finds null and returns.
    const Ref<UpdateTipWindow> window = std::exchange(_updateTipWindow, nullptr);
    if (!window) return;
    window->OnDestroy();
    window->Dispose();
}

}  // namespace Game::inline Module::inline User
