#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Prelude.h"

namespace Game::inline Core::inline HotUpdate {

/// The list of a content folder's files, a line "name|digest" for each. The content build writes it, so a built folder
/// can be served as it is.
struct Verifier {
    struct File {
        std::string name;    ///< relative, and never leading out of the folder
        std::string digest;  ///< in lower case
        bool operator==(const File&) const = default;
    };
    std::vector<File> files;

    /// Skips lines without "|" and names that would lead outside.
    static Verifier Parse(std::string_view text);
    std::string Text() const;
};

}  // namespace Game::inline Core::inline HotUpdate
