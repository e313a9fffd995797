/*
 * Ends a level as won or out of steps without a move on the board: it changes the counts, then has
 * the operation controller check the progress.
 */
#include "support/driver/SampleLevel.h"

#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "support/driver/Play.h"

namespace Game {

void CollectAllTargets() {
    const Ref<MatchProxy> level = MatchProxy::Find();
    for (const auto& [id, left] : MatchProxy::Targets(level->CurrentCollectionDict())) {
        level->OnAddCollectionItem(id, left);
    }
    MatchOperationController::Instance().OnCallCheckGameProgress();
}

void SpendAllSteps() {
    // The count is read anew on each pass, so the loop relies on the event to lower it.
    while (MatchProxy::Find()->CurrentLeftSteps() > 0) {
        Raise(GameEventType::Match_DeleteStepsLimit);
    }
    MatchOperationController::Instance().OnCallCheckGameProgress();
    Play::WaitFor("MatchBuyStepsMediator");
    Play::Wait(0.5);
}

}  // namespace Game
