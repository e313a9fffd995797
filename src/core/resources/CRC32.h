#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace Game::inline Core::inline Resouces {

/// The key of an asset path or a bundle name: CRC-32/MPEG-2 of its bytes.
class CRC32 {
public:
    static constexpr std::uint32_t GetCRC32(std::string_view rawStr) {
        std::uint32_t crc = 0xFFFFFFFF;
        for (const char byte : rawStr) crc = Table[(crc >> 24) ^ static_cast<std::uint8_t>(byte)] ^ (crc << 8);
        return crc;
    }

private:
    static constexpr auto Table = [] {
        std::array<std::uint32_t, 256> table{};
        for (std::uint32_t i = 0; i < table.size(); ++i) {
            std::uint32_t crc = i << 24;
            for (int bit = 0; bit < 8; ++bit) crc = (crc << 1) ^ (crc >> 31 ? 0x04C11DB7 : 0);
            table[i] = crc;
        }
        return table;
    }();
};

}  // namespace Game::inline Core::inline Resouces
