/*
 * Decodes the values of a table file one after another. The typed reads all take their bytes
 * through `PackReadBytes`, which checks the size and moves the shared position on, so fields must
 * be read in the order in which they were written.
 */
#include "config/DynamicPacket.h"

#include <bit>

#include "config/TableError.h"

namespace Game {
namespace {

struct Sequence {
    size_t length;
    bool wellFormed;
};

/// The UTF-8 sequence with which `text` begins. A malformed one ends before the first byte that cannot continue it.
Sequence FirstSequence(std::string_view text) {
    // `text` must not be empty; the loop in `PackReadString` sees to that.
    const auto lead = static_cast<uint8_t>(text[0]);
    if (lead < 0x80) return {1, true};
    if (lead < 0xC2 || lead > 0xF4) return {1, false};

    // The limits of the second byte rule out overlong forms, surrogates and anything past U+10FFFF.
    uint8_t low = lead == 0xE0 ? 0xA0 : lead == 0xF0 ? 0x90 : 0x80;
    uint8_t high = lead == 0xED ? 0x9F : lead == 0xF4 ? 0x8F : 0xBF;
    const size_t length = lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : 4;
    for (size_t i = 1; i < length; ++i) {
        // The bytes E2 82 41 give {2, false}: the first two become one U+FFFD, and 41 is then read
        // as "A".
        if (i == text.size() || static_cast<uint8_t>(text[i]) < low || static_cast<uint8_t>(text[i]) > high) {
            return {i, false};
        }
        low = 0x80;
        high = 0xBF;
    }
    return {length, true};
}

}  // namespace

int32_t DynamicPacket::PackReadInt32() {
    uint32_t value = 0;
    int shift = 0;
    for (char byte : PackReadBytes(4)) {
        // Without the cast to `uint8_t`, a negative `char` would also set the higher bits.
        value |= uint32_t{static_cast<uint8_t>(byte)} << shift;
        shift += 8;
    }
    return static_cast<int32_t>(value);
}

float DynamicPacket::PackReadFloat() {
    return std::bit_cast<float>(PackReadInt32());
}

bool DynamicPacket::PackReadBoolean() {
    return PackReadBytes(1)[0] != 0;
}

std::string DynamicPacket::PackReadString() {
    std::string_view rest = PackReadBytes(PackReadInt32());
    std::string text;
    text.reserve(rest.size());
    while (!rest.empty()) {
        const auto [length, wellFormed] = FirstSequence(rest);
        text += wellFormed ? rest.substr(0, length) : "\uFFFD";
        rest.remove_prefix(length);
    }
    return text;
}

std::string_view DynamicPacket::PackReadBytes(int32_t count) {
    if (count < 0) throw TableError("negative size");
    // Subtracting cannot wrap, since `position_` never passes the end.
    if (static_cast<size_t>(count) > bytes_.size() - position_) throw TableError("the data ends too early");
    const std::string_view bytes = std::string_view(bytes_).substr(position_, count);
    position_ += count;
    return bytes;
}

}  // namespace Game
