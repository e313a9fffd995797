#pragma once

#include "core/module/PlaceholderFacade.h"
#include "economy/BackpackProxy.h"

namespace Game {

/// The module of the backpack.
class BackpackFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "BackpackFacade";

    BackpackFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        RegisterProxy(MakeOwn<BackpackProxy>());
        HearWithoutAnswer(GameEventType::Backpack_BuildBackpackMediator, GameEventType::Backpack_CloseBackpackMediator);
    }
    void OnRemove() override {
        PlaceholderFacade::OnRemove();
        RemoveProxy(BackpackProxy::NAME);
    }
};

}  // namespace Game
