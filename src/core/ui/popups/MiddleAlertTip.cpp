/*
 * Plays a tip as a chain in which each step starts the next: OnShow slides it to the middle, Stay
 * starts a timer, Leave fades it and slides it on, and OnDestroy disposes it. The text must be set
 * before OnShow, since the stay time is read when the slide ends.
 */
#include "core/ui/popups/MiddleAlertTip.h"

#include <algorithm>

#include "core/time/TimeHelper.h"
#include "core/ui/RequireChild.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Ui.h"

namespace Game {
namespace {

/// The widest text that the background holds as it is authored.
constexpr float FittingTextWidth = 400;
constexpr float ScreenMargin = 28;

float MiddleOfRoot() {
    return UI::Root::Instance().Height() * 0.5f;
}

}  // namespace

MiddleAlertTip::MiddleAlertTip() {
    const Ref<UI::Component> view = UIManager::Instance().CreateUIPanel(WINDOW_NAME, PACKAGE_NAME);
    if (!view) return;
    SetContent(view);
    SetTouchable(false);
    _bg = RequireChild<UI::Image>(view, "m_bg");
    _alertContent = RequireChild<UI::Text>(view, "m_content");
    if (_bg) _bgLimitWidth = _bg->Width();
}

void MiddleAlertTip::SetTipContent(const std::string& tipsText, float stayDuring) {
    _alertContent->SetText(tipsText);
    _stayDuring = stayDuring;
    // Starts from the authored width, so repeated calls do not add up. A text 460 wide widens the
    // background by 60; one of up to 400 leaves it as it was.
    _bg->SetWidth(_bgLimitWidth + std::max(0.f, _alertContent->TextWidth() - FittingTextWidth));

    // Needs the new background width: on a root 856 wide, 800 remain between the margins, so a
    // background of 1000 is scaled to 0.8.
    const float scale = std::min(1.f, (UI::Root::Instance().Width() - 2 * ScreenMargin) / _bg->Width());
    SetPivot({0.5f, 0.5f});
    SetScale({scale, scale});
}

void MiddleAlertTip::OnShow() {
    Show();
    SetPosition({(UI::Root::Instance().Width() - Width()) * 0.5f, MiddleOfRoot() + 100});
    UI::TweenY(this, MiddleOfRoot(), 0.5).OnComplete(Bind(this, &MiddleAlertTip::Stay));
}

void MiddleAlertTip::Stay() {
    _timer = TimeHelper::AddTimer(Bind(this, &MiddleAlertTip::Leave), _stayDuring, TimeUnit::Second, 1);
}

void MiddleAlertTip::Leave() {
    // The timer has run out, so OnDestroy has none to cancel.
    _timer = 0;
    UI::TweenAlpha(this, 0, 0.2);
    UI::TweenY(this, MiddleOfRoot() - 50, 0.2).OnComplete(Bind(this, &MiddleAlertTip::OnDestroy));
}

void MiddleAlertTip::OnDestroy() {
    if (_timer > 0) TimeHelper::CancelTimer(std::exchange(_timer, 0));
    Dispose();
}

}  // namespace Game
