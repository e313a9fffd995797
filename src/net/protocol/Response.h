#pragma once

#include <optional>
#include <string>

#include "engine/base/Fields.h"

/// The messages between the game and its server. Member names are the keys on the wire.
namespace Game::inline Protocol {

/// The envelope of every reply. A route's reply derives from it and names the route: `GroupName` and `MethodName`.
template <class Data>
struct Response {
    std::string code;
    std::string msg;
    std::optional<Data> data;
    FIELDS(Response, code, msg, data)

    bool IsSuccess() const { return code == "0"; }
};

}  // namespace Game::inline Protocol
