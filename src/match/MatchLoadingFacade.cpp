/*
 * Opens and closes the loading doors in answer to two events, so whoever raises them needs no link
 * to the mediator. A request that comes while a mediator is still registered reuses it and hands
 * it the new panel type.
 */
#include "match/MatchLoadingFacade.h"

#include "match/level/MatchLoadingMediator.h"

namespace Game {

void MatchLoadingFacade::OnRegister() {
    subscriptions_.Add(GameEventType::Match_BuildMatchLoadingMediator,
                       Bind(this, &MatchLoadingFacade::OnBuildMatchLoadingMeditor));
    subscriptions_.Add(GameEventType::Match_CloseMatchLoadingMediator,
                       Bind(this, &MatchLoadingFacade::OnCloseMatchLoadingMediator));
}

void MatchLoadingFacade::OnBuildMatchLoadingMeditor(LoadingPanelType loadPanelType) {
    if (!HasMediator(MatchLoadingMediator::NAME)) RegisterMediator(MakeOwn<MatchLoadingMediator>());
    RetrieveMediator(MatchLoadingMediator::NAME).As<MatchLoadingMediator>()->SetData(loadPanelType);
}

void MatchLoadingFacade::OnCloseMatchLoadingMediator() {
    RemoveMediator(MatchLoadingMediator::NAME);
}

}  // namespace Game
