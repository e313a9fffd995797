#include "match/MatchFacade.h"

#include "core/services/FirebasePoint.h"
#include "core/ui/MakeWindow.h"
#include "economy/CurrentScene.h"
#include "match/LevelStage.h"
#include "match/MatchProxy.h"
#include "match/level/MatchMediator.h"
#include "match/level/popups/MatchBuyStepsMediator.h"
#include "match/level/popups/MatchExitMediator.h"
#include "match/level/popups/MatchInfoMediator.h"
#include "match/level/popups/MatchResultMediator.h"
#include "match/level/popups/WinStreakDescWindow.h"
#include "match/level/screen/MatchPropMediator.h"
#include "match/specials/hints/MatchHintController.h"
#include "userdata/UserDataManager.h"

namespace Game {

void MatchFacade::OnRegister() {
    using Event = GameEventType;
    const auto hear = [this](auto event, auto handler) { subscriptions_.Add(event, Bind(this, handler)); };
    hear(Event::Match_BuildMatchMediator, &MatchFacade::OnBuildMatchMediator);
    hear(Event::Match_CloseMatchMediator, &MatchFacade::Close<MatchMediator>);
    hear(Event::Match_BuildMatchResultMediator, &MatchFacade::OnBuildMatchResultMediator);
    hear(Event::Match_CloseMatchResultMediator, &MatchFacade::Close<MatchResultMediator>);
    hear(Event::Match_BuildMatchExitMediator, &MatchFacade::OnBuildMatchExitMediator);
    hear(Event::Match_CloseMatchExitMediator, &MatchFacade::Close<MatchExitMediator>);
    hear(Event::Match_BuildMatchBuyStepsMediator, &MatchFacade::OnBuildMatchBuyStepsMediator);
    hear(Event::Match_CloseMatchBuyStepsMediator, &MatchFacade::Close<MatchBuyStepsMediator>);
    hear(Event::Match_BuildMatchInfoMediator, &MatchFacade::OnBuildMatchInfoMediator);
    hear(Event::Match_CloseMatchInfoMediator, &MatchFacade::OnCloseMatchInfoMediator);
    hear(Event::Match_BuildMatchPropMediator, &MatchFacade::OnBuildMatchPropMediator);
    hear(Event::Match_CloseMatchPropMediator, &MatchFacade::Close<MatchPropMediator>);
    hear(Event::Ad_OnADPlayComplete, &MatchFacade::OnADPlayComplete);
    RegisterProxy(MakeOwn<MatchProxy>());
    PopupManager::Instance().SetMaker(Popups::WinStreak, [] { return Popup{MakeWindow<WinStreakDescWindow>()}; });
}

void MatchFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(MatchProxy::NAME);
}

void MatchFacade::OnBuildMatchMediator() {
    Open<MatchMediator>();
}

void MatchFacade::OnBuildMatchResultMediator() {
    resultFactor_ = MatchProxy::Find()->Rewards().ResultCoinDoubleTimes();
    Open<MatchResultMediator>();
    LevelStage::ReportPieces();
    UserDataManager::Instance().SerializeAllUserDatas(true);
}

void MatchFacade::OnBuildMatchExitMediator() {
    if (!MatchProxy::Find()->IsPassCurrentInstance()) Open<MatchExitMediator>();
}

void MatchFacade::OnBuildMatchBuyStepsMediator() {
    FirebasePoint::ShowPurchaseMoves();
    Open<MatchBuyStepsMediator>();
}

void MatchFacade::OnBuildMatchInfoMediator(MatchInfoType infoType) {
    // The resource bar's windows lead here from anywhere, also from a level that is still running.
    if (infoType == MatchInfoType::Normal && IsCurrentScene("Match")) return;

    const EventCenter& events = EventCenter::Instance();
    const Ref<MatchProxy> level = MatchProxy::Find();
    if (!MatchInfoMediator::CheckHighestLevel() || !level->LoadCurrentLevel()) {
        return events.TriggerEvent(GameEventType::MainView_MainViewMediatorTheTop);
    }
    const Ref<MatchInfoMediator> popup = Open<MatchInfoMediator>();
    if (infoType == MatchInfoType::Restart && level->Rewards().GetShowClothRewardID() > 0) {
        events.TriggerEvent(GameEventType::Match_ResetClothRewardData);
    }
    popup->SetData(infoType);
}

void MatchFacade::OnCloseMatchInfoMediator() {
    if (const auto popup = RetrieveMediator(MatchInfoMediator::NAME).As<MatchInfoMediator>()) {
        popup->OnDestroyViewSelf(Bind(this, &MatchFacade::Close<MatchInfoMediator>));
    }
}

void MatchFacade::OnBuildMatchPropMediator(int selectedItemID, Vec2 propItemPosition) {
    const Ref<MatchPropMediator> popup = Open<MatchPropMediator>();
    MatchHintController::Instance().StopCheckPotentialMatches();
    popup->SetData(selectedItemID, propItemPosition);
}

// The result's ad may outlast the result, and is paid all the same.
void MatchFacade::OnADPlayComplete(ADType type, int param) {
    if (!MatchResultMediator::IsItsAd(type, param) || HasMediator(MatchResultMediator::NAME)) return;
    Raise(GameEventType::Match_MultipleCoinAfterAD, resultFactor_);
}

}  // namespace Game
