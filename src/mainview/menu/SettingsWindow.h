#pragma once

#include "core/events/Subscriptions.h"
#include "core/ui/popups/ClosedWindows.h"
#include "core/ui/popups/ZoomingWindow.h"

namespace Game {

/// Music, sounds and language, and the ways to the phone number, the contact form and the title screen. The popup
/// manager opens it; the main view brings the menu back when it has closed.
class SettingsWindow final : public ZoomingWindow {
public:
    static constexpr const char* NAME = ClosedWindows::Settings;
    static constexpr const char* PACKAGE_NAME = "Item_Component";

    SettingsWindow();

private:
    void OnInit() override;
    void OnHide() override { subscriptions_.RemoveAll(); }
    void OnGone() override;

    void ShowTexts();
    void MakeWayFor(const GameEvent<>* window);
    void OnQuitClick();

    const GameEvent<>* nextWindow_ = nullptr;
    Subscriptions subscriptions_;
};

}  // namespace Game
