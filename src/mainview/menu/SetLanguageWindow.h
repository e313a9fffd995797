#pragma once

#include "core/types/LanguageType.h"
#include "core/ui/popups/ZoomingWindow.h"

namespace Game {

/// Switches the game between its languages at once, and tells everything that is open. The popup manager opens it over
/// the settings. The choice is saved with the next save.
class SetLanguageWindow final : public ZoomingWindow {
public:
    static constexpr const char* NAME = "SetLanguageWindow";
    static constexpr const char* PACKAGE_NAME = "Item_Component";
    static constexpr int TitleText = 7010458;

    SetLanguageWindow();

    /// The client string in which a language names itself.
    static int NameOf(LanguageType language) { return language == LanguageType::English ? 7010318 : 7010317; }

private:
    void OnInit() override;
    void ShowChoice();
    void Choose(LanguageType language);
};

}  // namespace Game
