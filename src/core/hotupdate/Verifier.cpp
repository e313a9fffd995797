/*
 * Converts the file list to text and back, and leaves out entries whose names could lead outside
 * the folder.
 */
#include "core/hotupdate/Verifier.h"

#include <algorithm>
#include <array>
#include <cctype>

namespace Game::inline Core::inline HotUpdate {
namespace {

bool StaysInside(std::string_view name) {
    // With a slash at both ends, whole steps can be matched: "../a" becomes "/../a/" and is
    // refused, "a..b" passes, and an empty name or a leading slash shows up as "//".
    const std::string steps = "/" + std::string(name) + "/";
    const auto isOdd = [](unsigned char c) { return c < ' ' || c == '\\' || c == ':'; };
    const auto occurs = [&](const char* step) { return steps.find(step) != steps.npos; };
    // A space at the end is dropped when a digest is taken, so another file would be checked than is written.
    return std::ranges::none_of(name, isOdd) && std::ranges::none_of(std::array{"//", "/./", "/../", " /"}, occurs);
}

}  // namespace

Verifier Verifier::Parse(std::string_view text) {
    Verifier verifier;
    while (!text.empty()) {
        const std::string_view line = text.substr(0, text.find('\n'));
        // The last line may lack its line break: for "a|1" the minimum of 4 and 3 removes just
        // what is there.
        text.remove_prefix(std::min(line.size() + 1, text.size()));
        const std::size_t bar = line.find('|');
        if (bar == line.npos || !StaysInside(line.substr(0, bar))) continue;

        File& file = verifier.files.emplace_back(std::string(line.substr(0, bar)));
        for (const unsigned char c : line.substr(bar + 1)) {
            // Drops the "\r" of a Windows line end too; lower case matches what `MD5Helper`
            // returns.
            if (!std::isspace(c)) file.digest += static_cast<char>(std::tolower(c));
        }
    }
    return verifier;
}

std::string Verifier::Text() const {
    std::string text;
    for (const auto& [name, digest] : files) text += name + "|" + digest + "\n";
    return text;
}

}  // namespace Game::inline Core::inline HotUpdate
