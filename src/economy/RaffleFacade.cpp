/*
 * Opens and closes the panels of the two raffles on events. Each build handler first has
 * RaffleProxy record the end time, then opens its panel and raises Furnish_ShowTopView; OnClose
 * raises the matching hide event. The room store and wardrobe views push the wish panel aside
 * through its own close event.
 */
#include "economy/RaffleFacade.h"

#include "economy/RaffleProxy.h"
#include "economy/raffle/RaffleGoldMediator.h"
#include "economy/raffle/RaffleMediator.h"

namespace Game {

using Event = GameEventType;

void RaffleFacade::OnRegister() {
    using Self = RaffleFacade;
    subscriptions_.Add(Event::Raffle_BuildRaffleMediator, Bind(this, &Self::OnBuildRaffleMediator));
    // The panel's name is bound here, so one OnClose serves both raffles.
    subscriptions_.Add(Event::Raffle_CloseRaffleMediator, Bind(this, &Self::OnClose, RaffleMediator::NAME));
    subscriptions_.Add(Event::Raffle_BuildRaffleGoldMediator, Bind(this, &Self::OnBuildRaffleGoldMediator));
    subscriptions_.Add(Event::Raffle_CloseRaffleGoldMediator, Bind(this, &Self::OnClose, RaffleGoldMediator::NAME));
    // This event carries a bool, which MakeWay does not take.
    subscriptions_.Add(Event::UI_ShowRoomStoreView, Bind(this, [this](bool /*isMain*/) { MakeWay(); }));
    subscriptions_.Add(Event::UI_ShowClothesChangeView, Bind(this, &Self::MakeWay));
    subscriptions_.Add(Event::UI_ShowClothesCollectView, Bind(this, &Self::MakeWay));
    RegisterProxy(MakeOwn<RaffleProxy>());
}

void RaffleFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(RaffleProxy::NAME);
}

void RaffleFacade::OnBuildRaffleMediator() {
    // Has to come before the period check, since the first recording is what begins the raffle's
    // days.
    RaffleProxy::Find()->RecordRaffleEndTime();
    if (!RaffleProxy::WithinPeriod()) return;
    Open<RaffleMediator>()->ShowMediator();
    Raise(Event::Furnish_ShowTopView);
}

void RaffleFacade::OnBuildRaffleGoldMediator() {
    RaffleProxy::Find()->RecordRaffleGoldEndTime();
    Open<RaffleGoldMediator>()->ShowMediator();
    Raise(Event::Furnish_ShowTopView);
}

// The wish panel may have opened by itself below the window of a prize, and would cover where that window leads.
void RaffleFacade::MakeWay() {
    if (HasMediator(RaffleMediator::NAME)) Raise(Event::Raffle_CloseRaffleMediator);
}

void RaffleFacade::OnClose(const char* panel) {
    RemoveMediator(panel);
    Raise(Event::Furnish_HideTopView);
}

}  // namespace Game
