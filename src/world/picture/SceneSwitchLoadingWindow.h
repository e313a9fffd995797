#pragma once

#include <memory>
#include <string>

#include "core/Prelude.h"
#include "engine/ui/Window.h"

namespace Engine {
class Picture;
}

namespace Game {

/// One of the stories' pictures over the whole screen, which fades in and out. `PopupManager` opens one at a time and
/// disposes it.
class SceneSwitchLoadingWindow final : public UI::Window {
public:
    static constexpr const char* NAME = "SceneSwitchLoadingWindow";
    static constexpr const char* PACKAGE_NAME = "Item_Component";

    SceneSwitchLoadingWindow();

    /// Without `needClickClose` it stays until its owner hides it.
    void SetData(bool needClickClose, const std::string& icon);
    void OnDestory();

private:
    void OnInit() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;

    Ref<UI::Transition> _fadeOutTrans;
    std::shared_ptr<Picture> _texture2D;
};

}  // namespace Game
