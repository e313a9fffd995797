#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/Prelude.h"

namespace Game::inline Core::inline HotUpdate {

/// MD5 digests (RFC 1321) as 32 lower-case hexadecimal digits. They tell whether a file is whole and up to date; that
/// it comes from our server is the connection's business. Any thread may call it.
class MD5Helper {
public:
    /// Of a file; none when it can't be read. White space around the path is ignored.
    static std::optional<std::string> GetMD5Code(std::string_view path);
    static std::string OfBytes(std::string_view bytes);
};

}  // namespace Game::inline Core::inline HotUpdate
