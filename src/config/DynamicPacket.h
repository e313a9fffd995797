#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace Game {

/// Reads little-endian values one after another from its own copy of some bytes. It lives for the reading of one
/// table. A read that asks for more than is left throws `TableError` before anything is allocated.
class DynamicPacket {
public:
    explicit DynamicPacket(std::string_view bytes) : bytes_(bytes) {}

    int32_t PackReadInt32();
    float PackReadFloat();
    bool PackReadBoolean();
    /// A byte count and that many bytes of UTF-8; each malformed sequence becomes U+FFFD.
    std::string PackReadString();
    /// The answer is valid as long as the packet is.
    std::string_view PackReadBytes(int32_t count);

private:
    std::string bytes_;
    size_t position_ = 0;
};

}  // namespace Game
