#pragma once

#include <vector>

#include "core/Prelude.h"
#include "engine/ui/Button.h"
#include "engine/ui/List.h"
#include "engine/ui/Window.h"

namespace Game {

/// Asks for one to five stars. A low rating is thanked, a high one leads to the store; either is announced once with
/// `MainView_EvaluateFinished`. The main view shows it, and calls `OnDestroy` and disposes it when it has left the
/// stage.
class EvaluateWindow final : public UI::Window {
public:
    static constexpr const char* NAME = "EvaluateWindow";
    static constexpr const char* PACKAGE_NAME = "Panel_MainView";
    static constexpr int STAR_AMOUNT = 5;

    EvaluateWindow();

    void OnDestroy();

private:
    void OnInit() override;
    void OnClickStarListBtn(const UI::List::Row& row);

    Ref<UI::List> _starList;
    std::vector<Ref<UI::Button>> _starButtons;
};

}  // namespace Game
