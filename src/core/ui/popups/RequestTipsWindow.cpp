/*
 * Shows a waiting text over a looping animation and counts down on a one-second timer. SetData
 * restarts the count, Tick rewrites the text with the seconds left, and the last tick stops the
 * timer, hides the window and raises the timeout event.
 */
#include "core/ui/popups/RequestTipsWindow.h"

#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/events/EventCenter.h"
#include "core/resources/SkeletonHelper.h"
#include "core/time/TimeHelper.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"

namespace Game {

RequestTipsWindow::RequestTipsWindow() {
    // Without this row the wait stays at the default of 60 seconds.
    if (const auto row = StuffCfgManager::Instance().GetConfigByID(SysStuffIdDefine::RAFFLE_BASE)) {
        _outTime = row->config3;
    }
}

void RequestTipsWindow::OnInit() {
    const Ref<UI::Component> view = UIManager::Instance().CreateUIPanel(NAME, PackageName);
    if (!view) return;
    SetContent(view);
    _maskBg = RequireChild<UI::Graph>(view, "bg_mask");
    _loader = RequireChild<UI::SkeletonLoader>(view, "m_animaLoader");
    _tips = RequireChild<UI::Text>(view, "m_tips");
    MakeFullSize();
}

void RequestTipsWindow::DoShowAnimation() {
    ZoomingWindow::DoShowAnimation();
    if (_loader) ShowYurbelAnima();
}

void RequestTipsWindow::ShowYurbelAnima() {
    _yurbelKA = SkeletonHelper::SetSkeletonAnimationToLoader3D("UI_loadingloop_SP", _loader, {}, {}, 0, "idle", true,
                                                               SysPathDefine::SHOP_SKELETON_RES_PATH);
}

void RequestTipsWindow::SetData(int clientStrId) {
    // Stops a count-down that is still running; otherwise two timers would lower the same counter.
    OnDestory();
    _clientStrID = clientStrId;
    if (_tips) _tips->SetText(CommonMethods::ClientString(_clientStrID));
    _timer = TimeHelper::AddRealTimer(Bind(this, &RequestTipsWindow::Tick), 1, TimeUnit::Second, 0);
    _leftTime = _outTime;
}

void RequestTipsWindow::Tick() {
    // With a wait of 60, the first tick shows 59 and the 59th shows 1; the 60th ends the wait.
    if (--_leftTime > 0) {
        if (_tips) _tips->SetText(Format("{0} ({1}s)", CommonMethods::ClientString(_clientStrID), _leftTime));
        return;
    }
    // Stopped before hiding, so no tick comes during the hide animation and the timeout is raised
    // once.
    OnDestory();
    Hide();
    Raise(GameEventType::Shop_PaymentRequestTimeout);
}

void RequestTipsWindow::OnDestory() {
    if (_timer != 0) TimeHelper::CancelTimer(std::exchange(_timer, 0));
}

}  // namespace Game
