#pragma once

#include <span>
#include <vector>

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"
#include "mainview/hud/HudSlide.h"

namespace Engine::UI {
class Wrapper;
}  // namespace Engine::UI

namespace Game {

class AdYurbelWindow;
class EvaluateWindow;
class FingerHint;
class PowerGiftFlights;
class RedDotItem;
class WaitingMenu;

/// The display over the home world: the resource bar, the player's head and the buttons that lead everywhere else. It
/// slides away while a panel is open and comes back at that panel's close event. Its view is parked between two
/// mediators, and a panel on the back stack makes the same mediator build it again, so each build sets everything.
///
/// MainViewMediator.cpp builds and ends it, MainViewMediatorButtons.cpp has its buttons, MainViewMediatorListeners.cpp
/// its events.
class MainViewMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "MainViewMediator";
    static constexpr const char* IconRootPath = "ui://Panel_UserView/";
    static constexpr const char* HeadPackageName = "Panel_UserView";

    MainViewMediator();
    ~MainViewMediator() override;

    void AddEventListener() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void GetMediatorData() override;
    int ConfigId() const override { return 8010007; }
    std::string SetPackageName() const override { return "Panel_MainView"; }
    void GetUIElement() override;
    std::string GetViewComponentName() const override { return NAME; }
    void InitComplete() override;
    void OnDestoryView() override;
    void OnRecycleView() override { OnDestoryView(); }

private:
    // What it shows.
    void MainViewMediatorSwitchInterfaceUI();
    void SetReddotData();
    void UpdateHead();
    void UpdateFrame();
    void ShowEntrance(std::string_view button, bool isOpen);
    void ShowLeftColumn();
    /// Puts the entrances that show below one another, from the place of the first.
    void CloseUp(std::span<const char* const> column, float step);
    void ActiveSpBtnAndFrunishBtn(int storyId);
    void ShowStoryEntrances();
    void OnHiddenUIAnima() { SetAway(true); }
    void OnShowUIAnima() { SetAway(false); }
    void SetAway(bool away);

    // Its buttons.
    void BindButtons(bool listen);
    void OnClickTaskBtn();
    void OnClickLevelBtn();
    void OnClickCharacterBtn();
    void OnClickSpBtn();
    void OnClickFrunishBtn();
    void OnClickZBGBtn();
    void OnClickHeadIcon();
    void OnRaffleBtnClick();
    void OnGiftBtnClick();
    void OnGoldRaffleBtnClick();
    void OnFreeGoldBtnClick();
    void OnAdYurbelBtnClick();
    void CloseAdYurbelWindow();
    void OnShowEvaluateWindow();
    void OnBackKey();

    // What it hears.
    template <class... Args, class Handler>
    void Hear(GameEvent<Args...> event, Handler handler);
    void OnBuildTaskMediator();
    void OnCloseTaskMediator();
    void OnShowRoomStore(bool isMain);
    void OnChangeBaseUIComponentState(bool shown) { SetAway(!shown); }
    void OnShowAssetsExchangeWindow() { _bShowingDiamondEx = true; }
    void OnAnyWindowClosed(const std::string& name);
    void OnShowGestureObject();
    void OnCloseGestureObject();
    void OnUIWidgetHighLightSet(const std::string& panelName, const std::string& widgetName);
    void SetTutorialMask(bool shown);
    void RestoreUIWidgetIndex();
    void OnGetPower(Vec3 position, const Ref<UI::Image>& powerIcon, int taskId);
    void OnBuildMatchLoadingMeditor(LoadingPanelType type);
    void UpdateSpecialEntranceVisible(SpecialEntranceType type, bool visible);
    void OnEvaluatedFinished();

    int _currentLevel = 0;
    bool _isShowTaskWindow = false;
    bool _bShowingDiamondEx = false;
    bool wasBuilt_ = false;
    HudSlide buttons_, top_, menuButton_, head_;
    std::vector<Ref<UI::Widget>> authoredOrder_;
    Ref<UI::Wrapper> _taskBtnEffect, _levelBtnEffect;
    Own<FingerHint> fingerHint_;
    Own<PowerGiftFlights> powerGifts_;
    std::vector<Own<RedDotItem>> redDots_;
    Own<WaitingMenu> menu_;
    Ref<AdYurbelWindow> _adYurbelWindow;
    Ref<EvaluateWindow> _evaluateWindow;
    Subscriptions subscriptions_;
};

}  // namespace Game
