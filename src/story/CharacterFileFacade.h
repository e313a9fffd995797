#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of the files on the story's characters.
class CharacterFileFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "CharacterFileFacade";

    CharacterFileFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        HearWithoutAnswer(GameEventType::CharacterFile_BuildCharacterFileMediator,
                          GameEventType::CharacterFile_CloseCharacterFileMediator);
    }
};

}  // namespace Game
