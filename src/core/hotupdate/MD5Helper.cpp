/*
 * Computes MD5 digests as text, for a file or for bytes in memory; the file variant trims its path
 * and gives nullopt if it is blank or the file can't be opened.
 */
#include "core/hotupdate/MD5Helper.h"

#include <md5.h>

#include <cstdint>

#include "engine/assets/Blob.h"
#include "engine/base/Console.h"

namespace Game::inline Core::inline HotUpdate {

std::optional<std::string> MD5Helper::GetMD5Code(std::string_view path) {
    constexpr std::string_view Space = " \t\r\n";
    const std::size_t first = path.find_first_not_of(Space);
    if (first == path.npos) {
        Console::Error("The path to generate MD5 is null!");
        return std::nullopt;
    }
    // For "  a.txt " first is 2 and the last other character is at 6, so 6 + 1 - 2 = 5 characters
    // remain.
    const auto file = Blob::OfFile(std::string(path.substr(first, path.find_last_not_of(Space) + 1 - first)));
    return file ? std::optional(OfBytes(file->View())) : std::nullopt;
}

std::string MD5Helper::OfBytes(std::string_view bytes) {
    char digest[MD5_DIGEST_STRING_LENGTH];
    return MD5Data(reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size(), digest);
}

}  // namespace Game::inline Core::inline HotUpdate
