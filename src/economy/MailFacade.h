#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of the mailbox.
class MailFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "MailFacade";

    MailFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        HearWithoutAnswer(GameEventType::Mail_BuildMailMediator, GameEventType::Mail_CloseMailMediator);
    }
};

}  // namespace Game
