#pragma once

#include "core/Prelude.h"
#include "engine/ui/Button.h"

namespace Game {

/// The settings button of the in-level screen, and the exit, sound and music buttons that fold out of it. The screen
/// owns it.
class FunctionRow final : public Object {
public:
    explicit FunctionRow(const Ref<UI::Component>& screen);

    /// Opens the exit popup, unless the level has been passed.
    void AskToLeave() const;
    /// For the rest of the level.
    void Disable() { _btnList->SetTouchable(false); }

private:
    void Expand(bool isExpanded);
    void OnClickSettingBtn(const UI::TouchContext& click);
    void OnClickExitBtn();
    void OnClickSoundBtn();
    void OnClickVoiceBtn();

    Ref<UI::Component> _btnList;
    Ref<UI::Widget> _settingBtn, drawer_;
    bool _isExpandFunctionBtns = false;
};

}  // namespace Game
