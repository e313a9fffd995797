#pragma once

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"

namespace Game {

class UserAvatarWindow;

/// An empty panel that owns the profile's window. It lives from `User_BuildUserMediator` to `User_CloseUserMediator`,
/// which the window raises when it closes.
class UserMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "UserMediator";

    UserMediator() : FairyBase(NAME) {}

    std::string SetPackageName() const override { return "Panel_UserView"; }
    std::string GetViewComponentName() const override { return NAME; }

private:
    void AddEventListener() override;
    void RemoveEventListener() override;

    void ShowUserAvatarWindow();
    void MakeWay();
    void DestroyWindow();

    Ref<UserAvatarWindow> window_;
    Subscriptions subscriptions_;
};

}  // namespace Game
