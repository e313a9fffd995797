/*
 * Asks before a running level is left. Both exit buttons go through ConfirmGivingUp, so the first
 * press only warns; the second closes the popups, takes a power and ends the match midway.
 */
#include "match/level/popups/MatchExitMediator.h"

#include "match/MatchOperationController.h"

namespace Game {
namespace {

constexpr int TitleTextId = 7010004;
constexpr int QuestionTextId = 7010095;
constexpr int LostPowerTextId = 7010224;

}  // namespace

void MatchExitMediator::GetUIElement() {
    for (const char* exit : {"m_exitBtn", "m_clothRewardExitBtn"}) {
        Child(exit)->OnClick().Set(Bind(this, &MatchExitMediator::OnClickExitBtn));
    }
    // Cancelling closes the popup even from the warning, unlike in MatchBuyStepsMediator, which
    // returns to its normal page.
    for (const char* cancel : {"m_cancelBtn", "m_clothRewardcancelBtn", "m_bgMask"}) {
        Child(cancel)->OnClick().Set(Bind(this, [] { Raise(Event::Match_CloseMatchExitMediator); }));
    }
}

void MatchExitMediator::InitComplete() {
    SetCaption("m_titleTxt", TitleTextId);
    SetCaption("m_tipsTxt", QuestionTextId);
    SetCaption("m_exitBtn", ExitTextId);
    SetCaption("m_cancelBtn", CancelTextId);
    ShowStakes(LostPowerTextId, {"n32", "n33"});
}

void MatchExitMediator::OnClickExitBtn() {
    if (!ConfirmGivingUp(ClothesPictures::Size::Small)) return;
    Raise(Event::Match_CloseMatchExitMediator);
    // The offer of further steps must not outlive the level either.
    Raise(Event::Match_CloseMatchBuyStepsMediator);
    Raise(Event::MainView_ReduceUserResource, ResourceType::Power, 1);
    MatchOperationController::Instance().GameExit(/*bMidway=*/true);
}

}  // namespace Game
