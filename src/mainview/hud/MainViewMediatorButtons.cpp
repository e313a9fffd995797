/*
 * Binds the buttons of the home display to their handlers through one table, and turns presses
 * into events that build panels elsewhere. The display mostly does not slide itself away here: the
 * same events come back to the handlers in MainViewMediatorListeners.cpp, which do that. Entrances
 * that depend on a period test it again on the press, because the button may still be showing
 * after the period has ended. Handlers that a tutorial can point at lift its mask before they
 * raise anything.
 */
#include "core/audio/AudioManager.h"
#include "core/module/Facade.h"
#include "core/services/FirebasePoint.h"
#include "core/services/JumpAppstore.h"
#include "core/ui/MakeWindow.h"
#include "core/ui/reddot/RedDotManager.h"
#include "mainview/hud/MainViewMediator.h"
#include "mainview/menu/WaitingMenu.h"
#include "services/AdYurbelWindow.h"
#include "services/EvaluateWindow.h"
#include "userdata/PlayerTaskInfo.h"
#include "userdata/RafflePeriod.h"
#include "world/CameraController.h"

namespace Game {
namespace {

using Event = GameEventType;
using Self = MainViewMediator;

constexpr float IndoorMusicVolume = 0.8f;

// Takes the mark off on the press itself, without asking the panel whether something new remains
// in it.
void ClearRedDot(RedDotType type) {
    RedDotManager::Instance().SetRedDotData(type, false);
}

}  // namespace

// Binding and clearing walk the same table, so a button added there is also released again. Every
// name must exist in the view, since the child is used without a test.
void MainViewMediator::BindButtons(bool listen) {
    static constexpr std::pair<const char*, void (Self::*)()> Buttons[] = {
        {"m_taskBtn", &Self::OnClickTaskBtn},
        {"m_levelBtn", &Self::OnClickLevelBtn},
        {"m_characterBtn", &Self::OnClickCharacterBtn},
        {"btn_sp", &Self::OnClickSpBtn},
        {"btn_furnish", &Self::OnClickFrunishBtn},
        {"btn_ZBG", &Self::OnClickZBGBtn},
        {"m_head", &Self::OnClickHeadIcon},
        {"m_btnRaffle", &Self::OnRaffleBtnClick},
        {"m_giftBtn", &Self::OnGiftBtnClick},
        {"m_btnGoldRaffle", &Self::OnGoldRaffleBtnClick},
        {"m_freeGold", &Self::OnFreeGoldBtnClick},
        {"m_yurbeladBtn", &Self::OnAdYurbelBtnClick},
        {"m_evaluateBtn", &Self::OnShowEvaluateWindow},
        {"leave", &Self::OnBackKey},
    };
    for (const auto& [name, handler] : Buttons) {
        UI::TouchHandlers& click = Child(name)->OnClick();
        listen ? click.Set(Bind(this, handler)) : click.Clear();
    }
}

void MainViewMediator::OnBackKey() {
    if (const Ref<CameraController> garden = CameraController::Instance()) garden->OnBackKey();
}

// Refused while a power gift is flying: PowerGiftFlights withdraws the permission at the start and
// gives it back when its list is empty.
void MainViewMediator::OnClickTaskBtn() {
    if (!PlayerTaskInfo::AllowOpenTaskWindow()) return;
    SetTutorialMask(false);
    // Before the events: the window may close again inside them, and only its close event brings the head back.
    head_.SetAway(true);
    Raise(Event::MainView_MainViewMediatorNoTheTop);
    Raise(Event::BeginnerTutorial_SetCurrentUIWidgetClicked);
    // OnBuildTaskMediator hears this too; it notes that the task window is open and slides the
    // display away.
    Raise(Event::Task_BuildTaskMediator);
    Raise(Event::RoleAndNPC_HideAllRoleAndNPC);
    ClearRedDot(RedDotType::Task_MainTask);
}

// Also runs without a press, when ClothesChaneg_GoPlay is raised, so it must not count on a touch.
void MainViewMediator::OnClickLevelBtn() {
    SetTutorialMask(false);
    Raise(Event::MainView_MainViewMediatorNoTheTop);
    FirebasePoint::LogEventClickMatch("main");
    Raise(Event::BeginnerTutorial_SetCurrentUIWidgetClicked);
    Raise(Event::Match_BuildMatchInfoMediator, MatchInfoType::Normal);
    ClearRedDot(RedDotType::Main_Match);
}

void MainViewMediator::OnClickCharacterBtn() {
    menu_->Open();
}

void MainViewMediator::OnClickSpBtn() {
    Raise(Event::MainView_MainViewMediatorNoTheTop);
    Raise(Event::UI_ShowScenePackageView);
    ClearRedDot(RedDotType::ScenePackage);
}

void MainViewMediator::OnClickFrunishBtn() {
    SetTutorialMask(false);
    Raise(Event::BeginnerTutorial_SetCurrentUIWidgetClicked);
    Raise(Event::MainView_MainViewMediatorNoTheTop);
    Raise(Event::Furnish_BuildFurnishMediator, FurnishShowType::Normal);
    FirebasePoint::EnterFurnish("main");
    const auto music = AudioManager::Instance().Play(AudioRes::IndoorBGM, /*loop=*/true);
    // Play may give back nothing, and then there is no volume to set.
    if (music) music->SetVolume(IndoorMusicVolume);
}

void MainViewMediator::OnClickZBGBtn() {
    // With true, OnShowRoomStore slides the display away; a store opened with false leaves it
    // where it is. UI_CloseRoomStoreView brings it back.
    Raise(Event::UI_ShowRoomStoreView, /*isMain=*/true);
    Raise(Event::MainView_MainViewMediatorNoTheTop);
}

void MainViewMediator::OnClickHeadIcon() {
    // The build event goes first, so that a mediator made by it can already hear the request for
    // the avatar window.
    Raise(Event::User_BuildUserMediator);
    Raise(Event::User_ShowUserAvatarWindow);
    Raise(Event::MainView_MainViewMediatorNoTheTop);
}

void MainViewMediator::OnRaffleBtnClick() {
    // A press after the end of the period opens nothing and takes the stale entrance away instead.
    if (!RafflePeriod::WithinPeriod()) return ShowEntrance("m_btnRaffle", false);
    Raise(Event::Raffle_BuildRaffleMediator);
}

void MainViewMediator::OnGiftBtnClick() {
    // Here the whole column is worked out anew, not just this one button, so the entrances below
    // can close up.
    if (!GiftBagPeriod::GiftBagCanPurchase()) return ShowLeftColumn();
    Raise(Event::Shop_BuildGiftBagMediator);
    FirebasePoint::ShowLXGiftbagPanel("main");
}

void MainViewMediator::OnGoldRaffleBtnClick() {
    if (!RafflePeriod::CanGoldRaffle()) return ShowEntrance("m_btnGoldRaffle", false);
    Raise(Event::Raffle_BuildRaffleGoldMediator);
    FirebasePoint::ShowGoldRaffle("main");
}

void MainViewMediator::OnFreeGoldBtnClick() {
    Raise(Event::Furnish_ShowFreeVoucherWindow, false, ResourceType::Gold);
}

void MainViewMediator::OnAdYurbelBtnClick() {
    // A press that PopUpOnce declines stops here, so it neither logs again nor adds a second
    // listener for the window's end.
    if (!PopUpOnce(_adYurbelWindow)) return;
    FirebasePoint::PanelShow("index_yurbhua_gift");
    _adYurbelWindow->SetData();
    _adYurbelWindow->RemovedFromStage().Add(Bind(this, &Self::CloseAdYurbelWindow));
    buttons_.SetAway(true);
}

// Hangs on the window leaving the stage, so the buttons return whichever way it was closed.
void MainViewMediator::CloseAdYurbelWindow() {
    buttons_.SetAway(false);
}

// Many things ask for a rating, which leads to the store.
void MainViewMediator::OnShowEvaluateWindow() {
    if (!JumpAppstore::IsPossible()) return;
    PopUpOnce(_evaluateWindow);
}

}  // namespace Game
