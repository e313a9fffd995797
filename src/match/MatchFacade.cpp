#include "match/MatchFacade.h"

#include "match/MatchProxy.h"
#include "match/level/MatchMediator.h"
#include "match/level/screen/MatchPropMediator.h"
#include "match/specials/hints/MatchHintController.h"

namespace Game {

template <class Panel>
Ref<Panel> MatchFacade::Open() {
    if (!HasMediator(Panel::NAME)) RegisterMediator(MakeOwn<Panel>());
    return RetrieveMediator(Panel::NAME).template As<Panel>();
}

template <class Panel>
void MatchFacade::Close() {
    RemoveMediator(Panel::NAME);
}

void MatchFacade::OnRegister() {
    using Event = GameEventType;
    subscriptions_.Add(Event::Match_BuildMatchMediator, Bind(this, &MatchFacade::OnBuildMatchMediator));
    subscriptions_.Add(Event::Match_CloseMatchMediator, Bind(this, &MatchFacade::Close<MatchMediator>));
    HearWithoutAnswer(Event::Match_BuildMatchResultMediator, Event::Match_CloseMatchResultMediator,
                      Event::Match_BuildMatchExitMediator, Event::Match_CloseMatchExitMediator,
                      Event::Match_BuildMatchBuyStepsMediator, Event::Match_CloseMatchBuyStepsMediator,
                      Event::Match_BuildMatchInfoMediator, Event::Match_CloseMatchInfoMediator);
    subscriptions_.Add(Event::Match_BuildMatchPropMediator, Bind(this, &MatchFacade::OnBuildMatchPropMediator));
    subscriptions_.Add(Event::Match_CloseMatchPropMediator, Bind(this, &MatchFacade::Close<MatchPropMediator>));
    RegisterProxy(MakeOwn<MatchProxy>());
}

void MatchFacade::OnRemove() {
    PlaceholderFacade::OnRemove();
    subscriptions_.RemoveAll();
    RemoveProxy(MatchProxy::NAME);
}

void MatchFacade::OnBuildMatchMediator() {
    Open<MatchMediator>();
}

void MatchFacade::OnBuildMatchPropMediator(int selectedItemID, Vec2 propItemPosition) {
    const Ref<MatchPropMediator> popup = Open<MatchPropMediator>();
    MatchHintController::Instance().StopCheckPotentialMatches();
    popup->SetData(selectedItemID, propItemPosition);
}

}  // namespace Game
