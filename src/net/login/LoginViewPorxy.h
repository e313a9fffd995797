#pragma once

#include <optional>
#include <string>

#include "core/events/Subscriptions.h"
#include "core/module/Proxy.h"
#include "net/AccessTokenSource.h"
#include "net/WebNetManager.h"
#include "net/protocol/UserMessages.h"

namespace Game::inline Module::inline User {

/// Logs the device in and holds the access token, in memory only. A login that fails costs the player nothing but a
/// tip. The facade owns it for the run, over all returns to the login scene.
class LoginViewPorxy final : public Proxy, public AccessTokenSource {
public:
    static constexpr const char* NAME = "LoginViewProxy";

    enum class LoginType { None = 0, device = 1 };

    LoginViewPorxy() : Proxy(NAME) {}

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

    std::optional<std::string> AccessToken() const override { return _accessToken; }

    /// From the first login on, whatever its reply; never for a client that is older than its save.
    bool CanEnterGame() const { return canEnterGame_; }
    /// The start button has been accepted: a reply that is still to come leaves the music alone.
    void OnGameEntered() { hasEntered_ = true; }

private:
    void OnVisitorLoginGame();
    void Login(const std::optional<UserResponse>& response);
    void Accept(const Protocol::User& user);
    void SignUp();

    std::string _userID;
    bool _isNewUser = false;
    std::string _deviceID;
    std::optional<std::string> _accessToken;
    bool canEnterGame_ = false;
    bool hasEntered_ = false;
    bool awaitsReply_ = false;
    Subscriptions subscriptions_;
};

}  // namespace Game::inline Module::inline User
