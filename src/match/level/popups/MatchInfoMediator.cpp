/*
 * Prepares the start of a level: the player picks helpers, may watch an ad for one, and starts or
 * turns back. The rows' events and a finished ad both fill _selectedBombPropItems, which
 * OnEnterMatch saves before it has the level loaded and entered. Starting, a finished ad and
 * closing all set isDecided_, after which late clicks and ads do nothing. For a restart,
 * ResetForReplay also clears the old match away.
 */
#include "match/level/popups/MatchInfoMediator.h"

#include <algorithm>

#include "config/SystemTables.h"
#include "core/resources/ResourceManager.h"
#include "core/services/FirebasePoint.h"
#include "core/types/TutorialSource.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/LevelTutorial.h"
#include "core/ui/popups/ClosedWindows.h"
#include "economy/CurrentScene.h"
#include "engine/anim/Skeleton.h"
#include "engine/ui/Timers.h"
#include "match/MatchOperationController.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/StillToCome.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

constexpr int NoMoreLevelsTextId = 7010184;
constexpr double TutorialLeadSeconds = 0.2;

}  // namespace

// Tells the player itself when no level is left, so that callers only have to return.
bool MatchInfoMediator::CheckHighestLevel() {
    if (StillToCome::Levels() > 0) return true;
    Raise(Event::UICommon_ShowMiddleAlertTip, CommonMethods::ClientString(NoMoreLevelsTextId));
    return false;
}

void MatchInfoMediator::AddEventListener() {
    const auto hear = [this](auto event, auto handler) { subscriptions_.Add(event, Bind(this, handler)); };
    hear(Event::UICommon_CloseWindowPanel, &MatchInfoMediator::OnWindowPanelClose);
    hear(Event::Match_UseBombPropItem, &MatchInfoMediator::OnUseBombPropItem);
    hear(Event::BeginnerTutorial_SetCurrentUIWidgetHighLight, &MatchInfoMediator::OnUIWidgetHighLightSet);
    hear(Event::Ad_OnADPlayComplete, &MatchInfoMediator::OnADPlayComplete);
}

void MatchInfoMediator::GetMediatorData() {
    if (_matchProxy->LoadCurrentLevel()) SetDataComplete();
    // Read whether or not the level could be loaded.
    ReadAdOffer();
}

void MatchInfoMediator::ReadAdOffer() {
    // Passes itself on as the callback, so each call back replaces the offer with a fresh one. The
    // view may not exist at that time, hence the check below.
    _adItem = AdOffer(ADType::MatchPropBomb, Bind(this, &MatchInfoMediator::ReadAdOffer));
    if (PanelView) ShowAdInfo();
}

// May come before the view exists or after. List and rows are cleared separately, because
// SetSelected changes only a row's look and raises no event.
void MatchInfoMediator::SetData(MatchInfoType type) {
    _curShowType = type;
    _selectedBombPropItems.clear();
    for (const auto& row : _matchBombPropItems) row->SetSelected(false);
    if (PanelView) ShowStartTitle();
}

// The buttons get their handlers only here, so clicks during the opening have no effect. A popup
// that was decided before it was shown stays without them.
void MatchInfoMediator::OnShown() {
    if (isDecided_) return;
    Child("m_matchPropsList")->SetTouchable(true);
    if (!StartTutorial()) return WireButtons();
    // The tutorial gets a head start, so that an early click does not start the level ahead of it.
    UI::Timers::After(TutorialLeadSeconds, Bind(this, &MatchInfoMediator::WireButtons));
}

bool MatchInfoMediator::StartTutorial() const {
    const auto id = TutorialOfLevel(BeginnerTutorialType::MatchInfoTutorialType, _matchProxy->LevelFileNumber());
    if (id) Raise(Event::BeginnerTutorial_BuildBeginnerTutorialMediator, *id);
    return id.has_value();
}

void MatchInfoMediator::WireButtons() {
    _bgMask->OnClick().Set(Bind(this, &MatchInfoMediator::OnClickBgMask));
    Child("m_closeBtn")->OnClick().Set(Bind(this, &MatchInfoMediator::OnClickBgMask));
    Child("m_startBtn")->OnClick().Set(Bind(this, &MatchInfoMediator::OnClickStartBtn));
    Child("m_adBtn")->OnClick().Set(Bind(this, &MatchInfoMediator::OnClickAdBtn));
}

void MatchInfoMediator::OnUIWidgetHighLightSet(const std::string& panelName, const std::string& widgetName) {
    // The event goes out for any panel, and may come before this one has its view.
    if (panelName != NAME || !PanelView) return;
    _bShowingBeginnerTutorial = true;
    _bgMask->SetVisible(true);
    // Otherwise a click beside the highlighted widget would close the popup.
    _bgMask->SetTouchable(false);
    // The dark background then lies over everything but the button.
    if (widgetName == "m_startBtn") PanelView->SetChildIndex(_bgMask, PanelView->ChildIndex(Child(widgetName)) - 1);
}

// Without a highlight this does nothing, so it may be called at every start. Otherwise the
// background goes back below all other children and takes clicks again.
void MatchInfoMediator::EndHighlight() {
    if (!std::exchange(_bShowingBeginnerTutorial, false)) return;
    _bgMask->SetVisible(true);
    _bgMask->SetTouchable(true);
    PanelView->SetChildIndex(_bgMask, 0);
}

void MatchInfoMediator::OnUseBombPropItem(int selectedItemID, bool bUsed, bool bGuideUsed) {
    if (!bUsed) std::erase(_selectedBombPropItems, selectedItemID);
    if (bUsed && !IsChosen(selectedItemID)) _selectedBombPropItems.push_back(selectedItemID);
    _isGuideUsed = bGuideUsed;
}

bool MatchInfoMediator::IsChosen(int bombId) const {
    return std::ranges::count(_selectedBombPropItems, bombId) > 0;
}

// Only looks, and takes no power. Time left of unlimited power is enough, even with an amount of
// 0.
bool MatchInfoMediator::CheckPower() const {
    if (PlayerResourceInfo::UnLimitPowerTime() > 0 || PlayerResourceInfo::GetResource(ResourceType::Power) != 0) {
        return true;
    }
    Raise(Event::UICommon_ShowPowerAlertWindow, ResourceType::Power);
    _bgMask->SetVisible(false);  // that window darkens the screen itself
    return false;
}

// The counterpart to CheckPower, which hid the background for that window.
void MatchInfoMediator::OnWindowPanelClose(const std::string& windowName) {
    if (windowName == ClosedWindows::Alert && _bgMask) _bgMask->SetVisible(true);
}

void MatchInfoMediator::OnClickStartBtn() {
    if (isDecided_ || !CheckHighestLevel()) return;
    Raise(Event::BeginnerTutorial_SetCurrentUIWidgetClicked);
    // Has to come before CheckPower: it shows the background, which CheckPower may then hide for
    // the alert.
    EndHighlight();
    if (CheckPower()) OnEnterMatch();
    ResetForReplay();
    UserDataManager::Instance().SerializeMatchUserData();
}

// Nothing tells of an ad that was closed early, so the button is not held back while one plays.
void MatchInfoMediator::OnClickAdBtn() {
    // Levels and power are checked before the ad, as they are not checked again after it: nobody
    // watches one for a start that is then refused.
    if (isDecided_ || !_adItem || !CheckHighestLevel() || !CheckPower()) return;
    Raise(Event::Ad_StartToWatchADs, ADType::MatchPropBomb, _adItem->AdParamId());
}

// `param` is the helper that was offered. The view has been counted by now, so the item names that of the next one.
void MatchInfoMediator::OnADPlayComplete(ADType type, int param) {
    if (isDecided_ || type != ADType::MatchPropBomb || !_adItem) return;
    ShowAdInfo();
    // A helper that the player had already picked is left alone, which also keeps _isGuideUsed as
    // that choice set it.
    if (!IsChosen(param)) OnUseBombPropItem(param, /*bUsed=*/true, /*bGuideUsed=*/false);
    OnEnterMatch();
    ResetForReplay();
}

void MatchInfoMediator::OnEnterMatch() {
    // Set before the first event, so that nothing raised below can lead to a second start.
    isDecided_ = true;
    // Read before the events, as loading may change the scene.
    const bool isRetry = IsCurrentScene("Match");
    // The choice has to be saved before the level is entered at the end.
    Raise(Event::Match_SaveSelectedBombProp, _selectedBombPropItems, _isGuideUsed);
    LogFirebaseOnMatchStart(isRetry ? "retry" : "new");
    Raise(Event::Match_BuildMatchLoadingMediator,
          isRetry ? LoadingPanelType::FromMatchToMatch : LoadingPanelType::FromMainToMatch);
    Raise(Event::Match_CloseMatchInfoMediator);
    Raise(Event::AD_ResetADTimes, ADType::AddMatchStep);
    Raise(Event::Match_EnterCurrentInstance);
}

// Does nothing unless the popup was opened for a restart. On a start, OnEnterMatch has asked for
// the loading panel by now, so the old board is hidden only after that.
void MatchInfoMediator::ResetForReplay() const {
    if (_curShowType != MatchInfoType::Restart) return;
    Raise(Event::Match_CloseMatchBuyStepsMediator);
    Raise(Event::Match_CloseMatchExitMediator);
    Raise(Event::Match_RestartCurrentInstance);
    Raise(Event::Match_HideAllNodeExceptBackground);
}

// Helpers are logged as 1 or 0 in the order of the tuning list. Goals always fill three places: 12
// and 5 become 12, 5, 0, and a fourth is cut off.
void MatchInfoMediator::LogFirebaseOnMatchStart(const std::string& startType) const {
    std::vector<int> chosen, goals;
    for (const auto& bomb : LevelTuning::PreLevelBombs()) chosen.push_back(IsChosen(bomb.itemId));
    for (const auto& [id, count] : _matchProxy->OriginalCollectionDict()) goals.push_back(count);
    goals.resize(3);
    FirebasePoint::LogEventStartMatch(startType, _matchProxy->MatchInstanceMaxSteps(),
                                      FirebasePoint::NumberConnectWithUnderLine(chosen),
                                      FirebasePoint::NumberConnectWithUnderLine(goals));
}

void MatchInfoMediator::OnClickBgMask() {
    if (std::exchange(isDecided_, true)) return;
    Raise(Event::MainView_MainViewMediatorTheTop);
    Raise(Event::Match_CloseMatchInfoMediator);
    // Outside the Match scene closing the popup is enough; within it the match is ended too.
    if (IsCurrentScene("Match")) MatchOperationController::Instance().GameExit(/*bMidway=*/false);
}

// Needs a flag of its own, since isDecided_ is usually set before the closing begins. The callback
// runs after the hiding animation, or at once without a view; a repeated call is dropped together
// with its callback.
void MatchInfoMediator::OnDestroyViewSelf(Delegate<> callback) {
    if (std::exchange(_isClosing, true)) return;
    isDecided_ = true;
    if (!PanelView) return callback();
    // Keeps the helpers from being toggled while the popup fades out.
    Child("m_matchPropsList")->SetTouchable(false);
    for (const auto& row : _matchBombPropItems) row->PlayDestroyAnimation();
    UI::Play(PanelView->GetTransition("m_hideAnim"), std::move(callback));
}

void MatchInfoMediator::OnDestoryView() {
    ShowBelowAllComponent();
    CommonMethods::ClearViewList(_matchBombPropItems);
    targets_.Clear();
    clothes_.Release();
    if (prizeGlow_) ResourceManager::Instance().ReleaseResource(prizeGlow_);
}

}  // namespace Game
