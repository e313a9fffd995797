/*
 * Turns a request for a popup, from an event or a direct call, into a window held in its kind's
 * slot. `Open` finds the maker and passes the made `Popup` to `Present`, which fills the slot and
 * runs the steps the kind lists. When the window leaves the stage, `Close` runs the teardown and
 * empties the slot. Slots are keyed by the address of the kind, so makers, lookups and closing
 * must use the same `Popups` object. A maker has to be set before the first request for its kind.
 */
#include "core/ui/PopupManager.h"

#include "core/ui/idle/MainViewIdle.h"
#include "core/ui/popups/MessageBoxWindow.h"
#include "core/ui/popups/MiddleAlertTip.h"
#include "engine/base/CallStack.h"
#include "engine/base/Console.h"

namespace Game {
namespace {

// `pays` goes to the constructor, the rest waits in `setData` until the kind's `SetData` step. A
// box without content is disposed here, so its reference reads as none and `Present` drops the
// popup without taking a slot.
Popup MakeMessageBox(int title, const std::string& content, bool hasCancel, const Delegate<>& confirmAc,
                     const Delegate<>& cancelAc, const std::shared_ptr<const RoomstoreConfig>& itemData, bool pays) {
    const auto box = UI::Make<MessageBoxWindow>(pays);
    if (!box->Content()) box->Dispose();
    return {
        box,
        Bind(box, &MessageBoxWindow::SetData, title, content, hasCancel, confirmAc, cancelAc, "确定", "取消", itemData),
        Bind(box, &MessageBoxWindow::OnDestroy)};
}

// `OnShow` runs within the `SetData` step, after the text and the time are in place. There is no
// teardown for this kind.
Popup MakeMiddleTip(const std::string& tips, float stayTime) {
    const auto tip = UI::Make<MiddleAlertTip>();
    if (!tip->Content()) tip->Dispose();
    return {tip, Bind(tip, [=] {
                tip->SetTipContent(tips, stayTime);
                tip->OnShow();
            })};
}

struct IdleHolds {
    std::map<const UI::Window*, Hold::Token> ofWindow;
};

// The token is stored under the window's address, so that the hook for hiding can find and end the
// same hold.
void SuspendIdleWatch(UI::Window& window) {
    PerRun<IdleHolds>().ofWindow[&window] = MainViewIdle::SoloHold().Take(&window);
}

// Looks the holds up without creating them. `extract` takes the entry out, so a second call for
// the same window does nothing.
void ResumeIdleWatch(UI::Window& window) {
    auto* holds = FindPerRun<IdleHolds>();
    if (!holds) return;
    if (const auto held = holds->ofWindow.extract(&window)) held.mapped().End();
}

}  // namespace

PopupManager::PopupManager() {
    SetMaker(Popups::MessageBox, MakeMessageBox);
    SetMaker(Popups::MiddleTip, MakeMiddleTip);
}

// An occupied slot ends the request before the maker runs, so no spare window is made. The cast
// gives null when no maker was ever set, and the second test catches one that was withdrawn with
// an empty function.
template <class... Args>
void PopupManager::Open(const PopupKind<Args...>& kind, const std::type_identity_t<Args>&... args) {
    if (WindowOf(kind)) return;
    const auto* maker = std::any_cast<PopupMaker<Args...>>(&slots_[&kind].maker);
    if (!maker || !*maker) return Console::Warning("No module supplies the popup {}", kind.name);
    Present(kind, (*maker)(args...));
}

// The listener keeps a reference to `kind`, which must therefore outlive the subscription.
template <class... Args>
void PopupManager::OpenOn(GameEvent<Args...> event, const PopupKind<Args...>& kind) {
    subscriptions_.Add(event, Bind(this, [this, &kind](const Args&... args) { Open(kind, args...); }));
}

void PopupManager::Init() {
    using Event = GameEventType;
    UI::Window::SetHooks(Bind(&SuspendIdleWatch), Bind(&ResumeIdleWatch));

    // The event carries the text alone, so the tip stays for the default time.
    subscriptions_.Add(Event::UICommon_ShowMiddleAlertTip,
                       Bind(this, [this](const std::string& content) { ShowMiddleAlertTip(content); }));
    OpenOn(Event::UICommon_ShowBindPhoneWindow, Popups::BindPhone);
    OpenOn(Event::UICommon_ShowContactServicesWindow, Popups::ContactService);
    OpenOn(Event::UICommon_ShowSettingsWindow, Popups::Settings);
    OpenOn(Event::UICommon_ShowSetLanguageWindow, Popups::SetLanguage);
    OpenOn(Event::UICommon_ShowPowerAlertWindow, Popups::PowerAlert);
    OpenOn(Event::UICommon_ShowDiamondsLackAlertWinodw, Popups::DiamondAlert);
    OpenOn(Event::UICommon_ShowExchangeCodeWindow, Popups::ExchangeCode);
    OpenOn(Event::UICommon_ShowUserResourceWindow, Popups::UserAssets);
    OpenOn(Event::UICommon_ShowAssetsExchangeWindow, Popups::AssetsExchange);
    // The event has neither a start position nor a close handler, hence the zero vector and the
    // empty delegate.
    subscriptions_.Add(Event::UICommon_ShowRewardWindow,
                       Bind(this, [this](const std::vector<RewardItem>& data, RewardShowType showType) {
                           ShowRewardWinodw(data, showType, {}, {});
                       }));
    OpenOn(Event::UICommon_ShowQuickBuyWindow, Popups::BuyProp);
    OpenOn(Event::UICommon_ShowClothesCollectRewardWindow, Popups::CollectReward);
    subscriptions_.Add(Event::UICommon_CloseClothesCollectRewardWindow,
                       Bind(this, &PopupManager::CloseCollectRewardWindow));
    OpenOn(Event::UI_ShowClothesGetWayWinodw, Popups::ClothesGetWay);
    OpenOn(Event::Task_ShowGivePowerWindow, Popups::GivePower);
}

// The slots and the stage handlers are left alone, so a window that is still open goes through
// `Close` as usual when it leaves the stage.
void PopupManager::Destory() {
    subscriptions_.RemoveAll();
    _uiTiemrDic.clear();
}

Ref<UI::Window> PopupManager::WindowOf(const PopupRule& kind) const {
    const auto slot = slots_.find(&kind);
    return slot == slots_.end() ? nullptr : slot->second.open.window;
}

// The slot is filled before the steps run, because each step first asks `WindowOf` whether this
// window still holds it.
void PopupManager::Present(const PopupRule& kind, const Popup& popup) {
    if (!popup.window) return;
    slots_[&kind].open = popup;
    // Before the steps, in which the window may close itself already.
    popup.window->RemovedFromStage().Add(Bind(this, &PopupManager::Close, &kind));
    try {
        for (const PopupStep step : kind.steps) {
            // A step may close the window or lead to another one in its slot. If `SetData` closes
            // it, for instance, a following `Show` is skipped instead of running on a disposed
            // window.
            if (popup.window && WindowOf(kind) == popup.window) RunStep(step, popup);
        }
    } catch (...) {
        // Half opened, it would hold its slot, and perhaps the whole screen, for the rest of the run.
        if (WindowOf(kind) == popup.window) Close(&kind);
        throw;
    }
}

// Runs one step; the order is up to the kind's list. `SetData` hands over the request's arguments,
// the others act on the window or note it as the secondary popup.
void PopupManager::RunStep(PopupStep step, const Popup& popup) {
    UI::Window& window = *popup.window;
    switch (step) {
        case PopupStep::None: break;
        case PopupStep::Secondary: secondaryPopupWindow_ = popup.window; break;
        case PopupStep::Modal: window.SetModal(true); break;
        case PopupStep::Centre: window.CentreOnRoot(); break;
        case PopupStep::FullSize: window.MakeFullSize(); break;
        case PopupStep::SetData: popup.setData(); break;
        case PopupStep::Show: window.Show(); break;
        case PopupStep::ShowAsPopup: window.ShowAsPopup(); break;
        case PopupStep::ToFront: window.BringToFront(); break;
    }
}

// Works on a copy, since the teardown may change the slot. The reference `slot` stays valid
// meanwhile, because a `std::map` does not move its entries when others are added. An empty slot
// makes the call do nothing.
void PopupManager::Close(const PopupRule* kind) {
    Popup& slot = slots_[kind].open;
    const Popup popup = slot;
    if (!popup.window) return;
    if (secondaryPopupWindow_ == popup.window) secondaryPopupWindow_ = nullptr;
    // Taken off before the window is disposed, so that its leaving the stage then does not lead
    // back into `Close`.
    popup.window->RemovedFromStage().Remove(Bind(this, &PopupManager::Close, kind));
    Guard(popup.teardown);
    if (popup.window) popup.window->Dispose();
    // If the teardown already disposed the window and a new one of this kind was opened, the slot
    // holds that one and must keep it.
    if (slot.window == popup.window) slot = {};
    // Comes last, so a listener finds the slot free and can open the same kind again.
    if (kind->reportsClose) Raise(GameEventType::UICommon_CloseWindowPanel, kind->name);
}

void PopupManager::AddPopUp(const Ref<UI::Window>& window, bool modal, bool /*addClose*/, bool center) {
    if (!window) return;
    window->SetModal(modal);
    if (center) window->CentreOnRoot();
    window->ShowAsPopup();
}

void PopupManager::ShowCommonBoxWindow(int title, const std::string& content, bool hasCancel, Delegate<> confirmAc,
                                       Delegate<> cancelAc, std::shared_ptr<const RoomstoreConfig> itemData,
                                       bool pays) {
    Open(Popups::MessageBox, title, content, hasCancel, confirmAc, cancelAc, itemData, pays);
}

void PopupManager::ShowMiddleAlertTip(const std::string& tips, float stayTime) {
    if (tips.empty()) return;
    // The old tip has to give up its slot first, as `Open` drops a request for an occupied one.
    if (const auto open = WindowOf(Popups::MiddleTip).As<MiddleAlertTip>()) open->OnDestroy();
    Open(Popups::MiddleTip, tips, stayTime);
}

void PopupManager::ShowRewardWinodw(const std::vector<RewardItem>& data, RewardShowType showType, Vec3 animStartPos,
                                    Delegate<> onClose) {
    Open(Popups::Reward, data, showType, animStartPos, onClose);
}

void PopupManager::CloseCollectRewardWindow() {
    Close(&Popups::CollectReward);
}

void PopupManager::ShowClohteGetWindow(AddClothesWinodwFrom from, int clotheId) {
    Open(Popups::ClothesGet, from, clotheId);
}

void PopupManager::ShowSceneSwitchWindow(bool needClickClose, const std::string& iconPath) {
    Open(Popups::SceneSwitch, needClickClose, iconPath);
}

// The stack is logged on each call, also when the alert is already open and the request is then
// dropped.
void PopupManager::ShowIAPAlterWindow(int title, int desc, int okBtnTitle, Delegate<> onClickOkBtn) {
    std::string frames;
    for (const StackFrame& frame : CaptureCallStack()) {
        frames += fmt::format("\n{} column {} line {}", frame.function, frame.column, frame.line);
    }
    Console::Error("The purchase alert is asked for by:{}", frames);
    Open(Popups::IAPAlter, title, desc, okBtnTitle, onClickOkBtn);
}

void PopupManager::ShowWinStreakWindow() {
    Open(Popups::WinStreak);
}

// A later record under the same name replaces the earlier one. A null `param` is stored too, and
// `GetUITimer` then answers the same as for an unknown name.
void PopupManager::UIRecord(const std::string& windowName, std::shared_ptr<ParameterTable> param) {
    _uiTiemrDic[windowName] = std::move(param);
}

std::shared_ptr<ParameterTable> PopupManager::GetUITimer(const std::string& windowName) const {
    const auto found = _uiTiemrDic.find(windowName);
    return found == _uiTiemrDic.end() ? nullptr : found->second;
}

}  // namespace Game
