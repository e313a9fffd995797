#pragma once

#include "core/Prelude.h"
#include "engine/ui/Image.h"
#include "engine/ui/Window.h"

namespace Game {

/// A neighbour's gift of power, for the main task of that kind. However it closes, it hands its icon to the main view,
/// which flies it to the counter, grants the point and finishes the task. It can be accepted once the icon has come.
/// `PopupManager` opens and disposes it.
class GivePowerWindow final : public UI::Window {
public:
    static constexpr const char* NAME = "GivePowerWindow";
    static constexpr const char* PACKAGE = "Pop_Reward";

    explicit GivePowerWindow(int taskId);

private:
    void OnInit() override;
    void OnHide() override;
    void ShowIcon();
    void OnIconShown();

    int taskId_;
    int iconTimerId_ = 0;
    Ref<UI::Image> powerIcon_;
};

}  // namespace Game
