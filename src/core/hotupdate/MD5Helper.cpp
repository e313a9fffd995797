#include "core/hotupdate/MD5Helper.h"

#include <fmt/core.h>

#include <array>
#include <bit>
#include <cstdint>

#include "core/log/LogHelper.h"
#include "engine/assets/Blob.h"

namespace Game::inline Core::inline HotUpdate {
namespace {

using State = std::array<std::uint32_t, 4>;
constexpr std::size_t BlockSize = 64;

constexpr std::uint32_t Sines[64] = {
    0xd76aa478, 0xe8c7b756, 0x242070db, 0xc1bdceee, 0xf57c0faf, 0x4787c62a, 0xa8304613, 0xfd469501,
    0x698098d8, 0x8b44f7af, 0xffff5bb1, 0x895cd7be, 0x6b901122, 0xfd987193, 0xa679438e, 0x49b40821,
    0xf61e2562, 0xc040b340, 0x265e5a51, 0xe9b6c7aa, 0xd62f105d, 0x02441453, 0xd8a1e681, 0xe7d3fbc8,
    0x21e1cde6, 0xc33707d6, 0xf4d50d87, 0x455a14ed, 0xa9e3e905, 0xfcefa3f8, 0x676f02d9, 0x8d2a4c8a,
    0xfffa3942, 0x8771f681, 0x6d9d6122, 0xfde5380c, 0xa4beea44, 0x4bdecfa9, 0xf6bb4b60, 0xbebfbc70,
    0x289b7ec6, 0xeaa127fa, 0xd4ef3085, 0x04881d05, 0xd9d4d039, 0xe6db99e5, 0x1fa27cf8, 0xc4ac5665,
    0xf4292244, 0x432aff97, 0xab9423a7, 0xfc93a039, 0x655b59c3, 0x8f0ccc92, 0xffeff47d, 0x85845dd1,
    0x6fa87e4f, 0xfe2ce6e0, 0xa3014314, 0x4e0811a1, 0xf7537e82, 0xbd3af235, 0x2ad7d2bb, 0xeb86d391};
constexpr int Shifts[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};

void Absorb(State& state, const char* block) {
    std::uint32_t words[16] = {};
    for (std::size_t i = 0; i < BlockSize; ++i) {
        words[i / 4] |= std::uint32_t{static_cast<std::uint8_t>(block[i])} << (i % 4 * 8);
    }
    auto [a, b, c, d] = state;
#pragma unroll
    for (int i = 0; i < 64; ++i) {
        const int round = i / 16;
        const std::uint32_t mixes[] = {(b & c) | (~b & d), (d & b) | (~d & c), b ^ c ^ d, c ^ (b | ~d)};
        const int picks[] = {i, 5 * i + 1, 3 * i + 5, 7 * i};
        const std::uint32_t sum = a + mixes[round] + Sines[i] + words[picks[round] % 16];
        a = d;
        d = c;
        c = b;
        b += std::rotl(sum, Shifts[round][i % 4]);
    }
    state = {state[0] + a, state[1] + b, state[2] + c, state[3] + d};
}

}  // namespace

std::optional<std::string> MD5Helper::GetMD5Code(std::string_view path) {
    constexpr std::string_view Space = " \t\r\n";
    const std::size_t first = path.find_first_not_of(Space);
    if (first == path.npos) {
        LogHelper::LogError("The path to generate MD5 is null!");
        return std::nullopt;
    }
    const auto file = Blob::OfFile(std::string(path.substr(first, path.find_last_not_of(Space) + 1 - first)));
    return file ? std::optional(OfBytes(file->View())) : std::nullopt;
}

std::string MD5Helper::OfBytes(std::string_view bytes) {
    const std::size_t whole = bytes.size() / BlockSize * BlockSize;
    std::string tail = std::string(bytes.substr(whole)) + '\x80';
    while (tail.size() % BlockSize != BlockSize - 8) tail += '\0';
    for (int shift = 0; shift < 64; shift += 8) tail += static_cast<char>((std::uint64_t{bytes.size()} * 8) >> shift);

    State state{0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
    for (std::size_t at = 0; at < whole; at += BlockSize) Absorb(state, bytes.data() + at);
    for (std::size_t at = 0; at < tail.size(); at += BlockSize) Absorb(state, tail.data() + at);

    std::string digest;
    for (const std::uint32_t word : state) {
        for (int shift = 0; shift < 32; shift += 8) digest += fmt::format("{:02x}", (word >> shift) & 0xFF);
    }
    return digest;
}

}  // namespace Game::inline Core::inline HotUpdate
