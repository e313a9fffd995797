/*
 * Runs the fold-out row of buttons on the match screen. The constructor wires the buttons and sets
 * the two toggles from the saved settings. The settings button folds or unfolds the row through
 * Expand, which keeps the state and resizes row and drawer together; the others ask to leave the
 * level or switch sound and music.
 */
#include "match/level/screen/FunctionRow.h"

#include "core/audio/AudioManager.h"
#include "core/events/EventCenter.h"
#include "core/ui/RequireChild.h"
#include "engine/ui/WidgetTweens.h"
#include "match/MatchProxy.h"
#include "userdata/PlayerSettingInfo.h"

namespace Game {
namespace {

constexpr float UnfoldedWidth = 310;
constexpr float FoldedWidth = 70;
constexpr double FoldSeconds = 0.3;

}  // namespace

FunctionRow::FunctionRow(const Ref<UI::Component>& screen)
    : _btnList(RequireChild<UI::Component>(screen, "m_btnList")), drawer_(RequireChild(screen, "drawer")) {
    const auto button = [this](const char* name, auto onClick) {
        const auto found = RequireChild<UI::Button>(_btnList, name);
        found->OnClick().Set(Bind(this, onClick));
        return found;
    };
    _settingBtn = button("m_settingBtn", &FunctionRow::OnClickSettingBtn);
    button("m_exitBtn", &FunctionRow::OnClickExitBtn);
    // Selected means audible, hence the inverted mute flag.
    button("m_soundBtn", &FunctionRow::OnClickSoundBtn)->SetSelected(!PlayerSettingInfo::SoundMute());
    button("m_voiceBtn", &FunctionRow::OnClickVoiceBtn)->SetSelected(!PlayerSettingInfo::MusicMute());
}

// Row and drawer are anchored on the right, and the settings button comes to rest there either way.
void FunctionRow::Expand(bool isExpanded) {
    _isExpandFunctionBtns = isExpanded;
    // The button goes last in the unfolded row and first in the folded one.
    _btnList->SetChildIndex(_settingBtn, _isExpandFunctionBtns ? _btnList->ChildCount() - 1 : 0);
    const float width = _isExpandFunctionBtns ? UnfoldedWidth : FoldedWidth;
    // Folded, the drawer is as wide as it is high. Unfolded, it grows by the row's extra 240,
    // scaled: a height of 80 and a scale of 0.5 give 80 + 120 = 200.
    const float drawerWidth = drawer_->Height() + (width - FoldedWidth) * _btnList->Scale().x;
    // A click during the animation must stop the running tweens, or they would compete with the
    // new ones.
    KillTweens(_btnList);
    KillTweens(drawer_);
    UI::TweenSize(_btnList, {width, _btnList->Height()}, FoldSeconds);
    UI::TweenSize(drawer_, {drawerWidth, drawer_->Height()}, FoldSeconds);
}

void FunctionRow::OnClickSettingBtn(const UI::TouchContext& click) {
    Expand(!_isExpandFunctionBtns);
    click.EndDoubleClick(/*wouldTakeBack=*/true);
}

void FunctionRow::AskToLeave() const {
    if (_btnList->IsTouchable() && !MatchProxy::Find()->IsPassCurrentInstance())
        Raise(GameEventType::Match_BuildMatchExitMediator);
}

void FunctionRow::OnClickExitBtn() {
    // AskToLeave makes this test too; here it also keeps the row from folding after a pass.
    if (MatchProxy::Find()->IsPassCurrentInstance()) return;
    AskToLeave();
    Expand(false);
}

void FunctionRow::OnClickSoundBtn() {
    AudioManager::Instance().SetSoundMute(!AudioManager::Instance().soundMuted());
}

void FunctionRow::OnClickVoiceBtn() {
    AudioManager::Instance().SetMusicMute(!AudioManager::Instance().musicMuted());
}

}  // namespace Game
