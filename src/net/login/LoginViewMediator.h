#pragma once

#include <string>

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"
#include "engine/ui/Button.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"
#include "net/login/LoginEffects.h"

namespace Game::inline Module::inline User {

class LoginViewPorxy;

/// The login panel. It starts the version check and the login, has the main scene loaded behind itself, and then
/// slides to the start button, which sets the world's modules going. `LoginViewFacade` opens and closes it.
class LoginViewMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "LoginViewMediator";
    /// Of the background, which slides until its right end is at the window's.
    static constexpr float Total_Width = 3462;

    LoginViewMediator();
    ~LoginViewMediator() override;

    int ConfigId() const override { return 8010008; }
    std::string SetPackageName() const override { return "Panel_LoginView"; }
    std::string GetViewComponentName() const override { return NAME; }

    void AddEventListener() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void GetMediatorData() override;
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

private:
    void ShowVersion();
    void ShowEffects();
    void OnLogoFinished();

    void OnSwitchSceneComplete(const std::string& sceneName);
    void OnCheckClientVersionComplete(bool);
    void CheckAutoChangeToMainScene();
    void OnUpdateLoadingProgress(int progress);
    void Switch2GameStart();
    void OnArrived();

    /// For a panel whose view could not be made, which must not keep the player from the game.
    void StartWithoutButton();
    void OnClickGameStartBtn();
    void StartModules();
    static void EnterGame();

    Ref<LoginViewPorxy> proxy_;
    Ref<UI::Widget> background_;
    Ref<UI::Controller> pages_;
    Ref<UI::Button> startButton_;
    Ref<UI::ProgressBar> bar_;
    Ref<UI::Text> stageText_, versionText_;
    LoginEffects effects_;
    Subscriptions subscriptions_;

    std::string _rawLoadingDescString;
    int _loadingProgress = 0;
    bool _versionCheckFinished = false;
    bool _loginViewInitFinished = false;
    bool _isInLoading = false;  ///< the slide to the start button has begun
    bool startAccepted_ = false;
};

}  // namespace Game::inline Module::inline User
