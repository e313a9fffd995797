/*
 * Wires up the mailbox: the build event opens the panel, shows it and then fills it, the close
 * event closes it, and the proxy stays registered from OnRegister to OnRemove.
 */
#include "economy/MailFacade.h"

#include "economy/MailProxy.h"
#include "economy/mail/MailMediator.h"

namespace Game {

void MailFacade::OnRegister() {
    subscriptions_.Add(GameEventType::Mail_BuildMailMediator, Bind(this, &MailFacade::BuildMailMediator));
    subscriptions_.Add(GameEventType::Mail_CloseMailMediator, Bind(this, &MailFacade::Close<MailMediator>));
    RegisterProxy(MakeOwn<MailProxy>());
}

void MailFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(MailProxy::NAME);
}

void MailFacade::BuildMailMediator() {
    const auto panel = Open<MailMediator>();
    panel->ChangeVisible(true);
    panel->SetData();
}

}  // namespace Game
