#pragma once

#include <span>
#include <string>
#include <vector>

#include "core/events/Subscriptions.h"
#include "core/ui/reddot/RedDotItem.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Window.h"

namespace Game {

/// The menu that slides in from the right edge. It closes for the panels that it leads to, and waits off the screen for
/// the profile and the settings. The main view makes it and calls it back; it holds the idle watch all its life, and
/// disposes itself when it has left the stage.
class MainMenuWindow final : public UI::Window {
public:
    static constexpr const char* NAME = "MainMenuWindow";

    explicit MainMenuWindow(const std::string& packageName);

    /// Slides in again, also when it was closing.
    void ReOpen();

private:
    struct Entry {
        const char* button;
        int title;
        std::vector<RedDotType> redDots;
        void (MainMenuWindow::*handler)();
    };
    static std::span<const Entry> Entries();

    void DoShowAnimation() override { PlayShow(); }
    void DoHideAnimation() override { PlayHide(); }
    void OnHide() override { Dispose(); }
    void OnDestroying() override;

    void RefreshSettings();
    void FitToScreen();
    void PlayShow();
    void PlayHide();
    void OnSlidOut();

    void OnEntryClick(const Entry* entry);
    void OnPersonalInfoBtnClick();
    void OnPackageBtnClick();
    void OnSetBtnClick();
    void OnMailBtnClick();
    void OnCharacterFileBtnClick();
    void OnMemoriesBtnClick();
    void OnFilesBtnClick();
    void OnShopBtnClick();
    void OnClickMaskClose();

    Ref<UI::Widget> _maskGraph;
    float authoredWidth_ = 0;
    bool isOpen_ = false;  ///< on the screen, or on its way there
    Tween slide_;
    std::vector<Own<RedDotItem>> redDots_;
    Subscriptions subscriptions_;
};

}  // namespace Game
