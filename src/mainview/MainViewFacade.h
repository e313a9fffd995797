#pragma once

#include "core/module/PlaceholderFacade.h"
#include "economy/MainViewProxy.h"

namespace Game {

/// The module of the display over the home world, and the player's balances.
class MainViewFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "MainViewFacade";

    MainViewFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        RegisterProxy(MakeOwn<MainViewProxy>());
        HearWithoutAnswer(GameEventType::MainView_BuildMainViewMediator, GameEventType::MainView_CloseMainViewMediator,
                          GameEventType::MainView_ClearMouseClickTime, GameEventType::MainView_MainViewMediatorTheTop,
                          GameEventType::MainView_MainViewMediatorNoTheTop);
    }
    void OnRemove() override {
        PlaceholderFacade::OnRemove();
        RemoveProxy(MainViewProxy::NAME);
    }
};

}  // namespace Game
