#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

/// The module of the mailbox. No button of the game leads to it.
class MailFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "MailFacade";

    MailFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    void BuildMailMediator();

    Subscriptions subscriptions_;
};

}  // namespace Game
