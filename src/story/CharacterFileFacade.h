#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

/// The module of the files on the story's characters, whose pages main tasks unlock.
class CharacterFileFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "CharacterFileFacade";

    CharacterFileFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    void BuildCharacterFileMediator();

    Subscriptions subscriptions_;
};

}  // namespace Game
