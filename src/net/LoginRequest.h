#pragma once

#include <string>
#include <string_view>

#include "net/protocol/UserMessages.h"

namespace Game::inline Core::inline Net {

/// The login by device id, with what the device and the client say about themselves. An empty `userID` asks for a new
/// account. Send it with `ServerCenter::SendMessage<UserResponse>`.
UserClient MakeLoginRequest(std::string userID, std::string deviceID);

/// The start of a text, of at most `maxLen` UTF-16 units, which is how the server counts. No character is cut in two.
std::string ConetntSubString(std::string_view content, int maxLen);

}  // namespace Game::inline Core::inline Net
