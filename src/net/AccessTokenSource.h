#pragma once

#include <optional>
#include <string>

namespace Game::inline Core::inline Net {

/// What the client needs of the login proxy, which derives from this and is registered as "LoginViewProxy".
class AccessTokenSource {
public:
    /// None until a login has succeeded.
    virtual std::optional<std::string> AccessToken() const = 0;

protected:
    ~AccessTokenSource() = default;
};

}  // namespace Game::inline Core::inline Net
