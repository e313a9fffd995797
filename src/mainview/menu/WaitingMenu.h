#pragma once

#include <string>

#include "core/events/Subscriptions.h"
#include "engine/ui/Component.h"

namespace Game {

class MainMenuWindow;

/// The menu and the way back to it: it waits off the screen behind the windows that it leads to, and opens again when
/// one of its panels has closed. The main view owns it for as long as it has a view.
class WaitingMenu final : public Object {
public:
    /// `makeWay` takes the main view off the screen, and back.
    WaitingMenu(Ref<UI::Component> mainView, std::string package, Delegate<bool> makeWay);

    void Open();

private:
    void OnDestroying() override;
    template <class... Args>
    void Hear(GameEvent<Args...> event, void (WaitingMenu::*handler)());
    void OnPanelClosed();
    void OnMailClosed();
    void OnWindowClosed(const std::string& name);
    void Leave();
    void Dismiss();
    void ReOpen();

    Ref<UI::Component> mainView_;
    std::string package_;
    Delegate<bool> makeWay_;
    Ref<MainMenuWindow> window_;
    Subscriptions subscriptions_;
};

}  // namespace Game
