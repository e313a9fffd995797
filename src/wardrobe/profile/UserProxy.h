#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/Proxy.h"

namespace Game {

/// Stores the chosen avatar and frame, and after the login starts the modules that keep the player's other belongings.
/// `PlayerAvatarInfo` owns the lists, so nothing is kept here. It lasts for the run.
class UserProxy final : public Proxy {
public:
    static constexpr const char* NAME = "UserProxy";

    UserProxy() : Proxy(NAME) {}

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

private:
    void OnInitUserBaseData();
    void OnSetUserAvatar(int id);
    void OnSetUserAvatarFrame(int id);

    Subscriptions subscriptions_;
};

}  // namespace Game
