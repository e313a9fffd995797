#pragma once

#include "core/module/ModuleFacade.h"

namespace Game {

/// The module of the rewarded ads. It has no panel; it also supplies the contact and the phone window.
class ADFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "ADFacade";

    ADFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;
};

}  // namespace Game
