#include "economy/RaffleFacade.h"

#include "economy/RaffleProxy.h"
#include "economy/raffle/RaffleGoldMediator.h"
#include "economy/raffle/RaffleMediator.h"

namespace Game {

using Event = GameEventType;

void RaffleFacade::OnRegister() {
    using Self = RaffleFacade;
    subscriptions_.Add(Event::Raffle_BuildRaffleMediator, Bind(this, &Self::OnBuildRaffleMediator));
    subscriptions_.Add(Event::Raffle_CloseRaffleMediator, Bind(this, &Self::OnClose, RaffleMediator::NAME));
    subscriptions_.Add(Event::Raffle_BuildRaffleGoldMediator, Bind(this, &Self::OnBuildRaffleGoldMediator));
    subscriptions_.Add(Event::Raffle_CloseRaffleGoldMediator, Bind(this, &Self::OnClose, RaffleGoldMediator::NAME));
    RegisterProxy(MakeOwn<RaffleProxy>());
}

void RaffleFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(RaffleProxy::NAME);
}

void RaffleFacade::OnBuildRaffleMediator() {
    RaffleProxy::Find()->RecordRaffleEndTime();
    if (!RaffleProxy::WithinPeriod()) return;
    Open<RaffleMediator>()->Show();
    Raise(Event::Furnish_ShowTopView);
}

void RaffleFacade::OnBuildRaffleGoldMediator() {
    RaffleProxy::Find()->RecordRaffleGoldEndTime();
    Open<RaffleGoldMediator>()->Show();
    Raise(Event::Furnish_ShowTopView);
}

void RaffleFacade::OnClose(const char* panel) {
    RemoveMediator(panel);
    Raise(Event::Furnish_HideTopView);
}

}  // namespace Game
