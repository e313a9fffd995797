#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game::inline Module::inline User {

class LoginViewPorxy;
class UpdateTipWindow;

/// The module of the device's login: it registers the proxy, and opens and closes the login panel and the update
/// prompt. `ModuleManager` owns it for the run.
class LoginViewFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "LoginViewFacade";

    LoginViewFacade();
    ~LoginViewFacade() override;

    void OnRegister() override;
    void OnRemove() override;

private:
    void OnBuildLoginViewMediator();
    void OnCloseLoginViewMediator();
    void OnShowNewVersionTips(const std::string& latestVersion);
    void CloseUpdateTipWindow();

    Ref<LoginViewPorxy> _loginViewProxy;
    Ref<UpdateTipWindow> _updateTipWindow;
    Subscriptions subscriptions_;
};

}  // namespace Game::inline Module::inline User
