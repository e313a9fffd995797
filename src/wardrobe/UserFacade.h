#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of the player's profile and avatar.
class UserFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "UserFacade";

    UserFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        CloseAgain(GameEventType::User_BuildUserMediator, Bind(this, [] {
                       Raise(GameEventType::User_CloseUserMediator);
                       Raise(GameEventType::MainView_MainViewMediatorTheTop);
                       Raise(GameEventType::UICommon_CloseWindowPanel, "AvatarWindow");
                   }));
        HearWithoutAnswer(GameEventType::User_CloseUserMediator);
    }
};

}  // namespace Game
