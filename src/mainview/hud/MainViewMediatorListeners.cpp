/*
 * Subscribes the home display to the game's events and answers them, largely by sliding it away
 * when a panel is built and back when that panel closes. _isShowTaskWindow and _bShowingDiamondEx
 * remember what is still open, so that closing the resource window does not bring the display back
 * too early. For the tutorial it reorders the children of the view around a mask, and
 * authoredOrder_ is the order to return to. Subscriptions made through Hear end together in
 * RemoveEventListener.
 */
#include "core/ui/PanelListener.h"
#include "core/ui/popups/ClosedWindows.h"
#include "engine/ui/Image.h"
#include "mainview/FingerHint.h"
#include "mainview/hud/MainViewMediator.h"
#include "mainview/hud/PowerGiftFlights.h"
#include "userdata/RafflePeriod.h"

namespace Game {
namespace {

using Event = GameEventType;
using Self = MainViewMediator;

/// The buttons that the tutorial points at, and their red dots.
constexpr std::pair<std::string_view, std::string_view> TutorialTargets[] = {
    {"m_taskBtn", "m_taskReddot"}, {"m_levelBtn", "m_matchReddot"}, {"btn_furnish", ""}};

}  // namespace

// The argument types come from the event, and PanelListener fits the handler to them. That lets a
// handler without parameters serve an event that has some: UICommon_SwitchingLanguage carries an
// int, which MainViewMediatorSwitchInterfaceUI does not take.
template <class... Args, class Handler>
void MainViewMediator::Hear(GameEvent<Args...> event, Handler handler) {
    subscriptions_.Add(event, PanelListener<Args...>(this, handler));
}

void MainViewMediator::AddEventListener() {
    Hear(Event::Task_BuildTaskMediator, &Self::OnBuildTaskMediator);
    Hear(Event::Task_CloseTaskMediator, &Self::OnCloseTaskMediator);

    // A braced list in a loop needs elements of one type, so only events with the same arguments
    // can share it. UI_ShowRoomStoreView carries a bool and has to be heard on its own.
    for (const auto built :
         {Event::Shop_BuildGiftBagMediator, Event::Raffle_BuildRaffleMediator, Event::Raffle_BuildRaffleGoldMediator}) {
        Hear(built, &Self::OnHiddenUIAnima);
    }
    for (const auto closed : {Event::Shop_CloseGiftBagMediator, Event::Raffle_CloseRaffleMediator,
                              Event::Raffle_CloseRaffleGoldMediator, Event::UI_CloseRoomStoreView}) {
        Hear(closed, &Self::OnShowUIAnima);
    }
    Hear(Event::UI_ShowRoomStoreView, &Self::OnShowRoomStore);
    Hear(Event::MainView_ChangeBaseUIComponentState, &Self::OnChangeBaseUIComponentState);

    Hear(Event::UICommon_ShowUserResourceWindow, &Self::OnHiddenUIAnima);
    Hear(Event::UICommon_ShowAssetsExchangeWindow, &Self::OnShowAssetsExchangeWindow);
    Hear(Event::UICommon_CloseWindowPanel, &Self::OnAnyWindowClosed);
    Hear(Event::UICommon_SwitchingLanguage, &Self::MainViewMediatorSwitchInterfaceUI);

    Hear(Event::MainView_UpdateMouseClickDown, &Self::OnCloseGestureObject);
    Hear(Event::MainView_UpdateMouseClickTime, &Self::OnShowGestureObject);
    Hear(Event::BeginnerTutorial_SetCurrentUIWidgetHighLight, &Self::OnUIWidgetHighLightSet);
    Hear(Event::BeginnerTutorial_CloseBeginnerTutorialMediator, &Self::RestoreUIWidgetIndex);

    Hear(Event::User_SetUserAvaterBack, &Self::UpdateHead);
    Hear(Event::User_SetUserAvaterFrameBack, &Self::UpdateFrame);
    Hear(Event::Story_StoryFinished, &Self::ActiveSpBtnAndFrunishBtn);
    Hear(Event::Task_TaskMainComplete, &Self::ShowLeftColumn);  // it may have taken the last Yurbels
    Hear(Event::MainView_SpecialEntranceVisible, &Self::UpdateSpecialEntranceVisible);
    Hear(Event::MainView_OnGivePowerBack, &Self::OnGetPower);

    Hear(Event::ClothesChaneg_GoPlay, &Self::OnClickLevelBtn);
    Hear(Event::Match_BuildMatchLoadingMediator, &Self::OnBuildMatchLoadingMeditor);
    Hear(Event::MainView_BuildEvaluateWindow, &Self::OnShowEvaluateWindow);
    Hear(Event::MainView_EvaluateFinished, &Self::OnEvaluatedFinished);
}

void MainViewMediator::OnBuildTaskMediator() {
    _isShowTaskWindow = true;
    Raise(Event::MainView_MainViewMediatorNoTheTop);
    OnHiddenUIAnima();
}

void MainViewMediator::OnCloseTaskMediator() {
    Raise(Event::MainView_MainViewMediatorTheTop);
    _isShowTaskWindow = false;
    // OnClickTaskBtn sent the head away separately, so it is also brought back separately.
    head_.SetAway(false);
    OnShowUIAnima();
}

void MainViewMediator::OnShowRoomStore(bool isMain) {
    if (isMain) OnHiddenUIAnima();
}

void MainViewMediator::OnAnyWindowClosed(const std::string& name) {
    if (name == ClosedWindows::UserAssets) {
        // If the resource window closes over an open task window, the flag is true and the display
        // stays away until OnCloseTaskMediator; only top_ returns at once. The same holds while
        // the exchange window is up.
        if (!_isShowTaskWindow && !_bShowingDiamondEx) OnShowUIAnima();
        top_.SetAway(false);
    } else if (name == ClosedWindows::AssetsExchange) {
        _bShowingDiamondEx = false;
        OnShowUIAnima();
    }
}

void MainViewMediator::OnShowGestureObject() {
    fingerHint_->SetShown(true);
}

void MainViewMediator::OnCloseGestureObject() {
    fingerHint_->SetShown(false);
}

void MainViewMediator::OnUIWidgetHighLightSet(const std::string& panelName, const std::string& widgetName) {
    // Steps that point into another panel, or at no widget, leave the mask and the order
    // untouched.
    if (panelName != NAME || widgetName.empty()) return;
    RestoreUIWidgetIndex();  // the target of the step before goes back below the mask
    const Ref<UI::Widget> mask = Child("m_mask");
    // Has to follow the restore above, which hides the mask.
    SetTutorialMask(true);
    PanelView->SetChildIndex(mask, PanelView->ChildCount() - 1);  // over the resource bar too
    for (const auto& [button, dot] : TutorialTargets) {
        if (button != widgetName) continue;
        // The dot moves first, so that it ends up over its button. With button, dot and mask at 0,
        // 1 and 2, the dot takes 2 and the mask drops to 1; then the button takes 1 and the mask
        // drops to 0. The order is now mask, button, dot. The mask's index is read afresh for each
        // move because the move before has shifted it.
        if (!dot.empty()) PanelView->SetChildIndex(Child(dot), PanelView->ChildIndex(mask));
        PanelView->SetChildIndex(Child(button), PanelView->ChildIndex(mask));
    }
}

// Under the mask only the finger beckons.
void MainViewMediator::SetTutorialMask(bool shown) {
    Child("m_mask")->SetVisible(shown);
    RequireChild(Child<UI::Component>("m_taskBtn"), "m_taskBtnEffHolder")->SetVisible(!shown);
    RequireChild(Child<UI::Component>("m_levelBtn"), "m_levelBtnEffHolder")->SetVisible(!shown);
}

// A tutorial that ends without a press on its target must not leave the mask over all buttons.
void MainViewMediator::RestoreUIWidgetIndex() {
    SetTutorialMask(false);
    // Going upwards from 0 settles one place after another: a later move takes its child from
    // further up and leaves the places below alone. Going through the list in another order would
    // disturb places already filled.
    int index = 0;
    for (const auto& child : authoredOrder_) PanelView->SetChildIndex(child, index++);
}

// The position goes unused, because the flight starts from where the icon itself stands. The power
// is paid on landing, not here.
void MainViewMediator::OnGetPower(Vec3 /*position*/, const Ref<UI::Image>& powerIcon, int taskId) {
    powerGifts_->Start(powerIcon, taskId);
}

// Other kinds of loading do not concern this view. On the way to a match both the touches and the
// handlers go, so no button can open a panel during loading; the next build has to bind them
// again.
void MainViewMediator::OnBuildMatchLoadingMeditor(LoadingPanelType type) {
    if (type != LoadingPanelType::FromMainToMatch) return;
    PanelView->SetTouchable(false);
    BindButtons(false);
}

void MainViewMediator::UpdateSpecialEntranceVisible(SpecialEntranceType type, bool visible) {
    if (type != SpecialEntranceType::ShopGiftBag) return;
    ShowLeftColumn();
    // Comes after ShowLeftColumn, which decides by its own tests and might show the gift button
    // again. An event that says false therefore has the last word.
    if (!visible) ShowEntrance("m_giftBtn", false);
}

void MainViewMediator::OnEvaluatedFinished() {
    Child("m_evaluateGroup")->SetVisible(false);
    Raise(Event::MainView_SetUserEvaluated);
}

}  // namespace Game
