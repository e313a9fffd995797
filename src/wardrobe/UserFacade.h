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
                       EventCenter::Instance().TriggerEvent(GameEventType::User_CloseUserMediator);
                       EventCenter::Instance().TriggerEvent(GameEventType::MainView_MainViewMediatorTheTop);
                       EventCenter::Instance().TriggerEvent(GameEventType::UICommon_CloseWindowPanel, "AvatarWindow");
                   }));
        HearWithoutAnswer(GameEventType::User_CloseUserMediator);
    }
};

}  // namespace Game
