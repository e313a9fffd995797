#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Blob.h"

namespace Engine {

struct BundleEntry {
    std::string path;
    std::string kind;  ///< the `Kind` of the class that reads it
    Blob data;
    std::vector<std::string> links;  ///< paths of the assets that it names
};

/// A bundle file: a mark, the table of its entries, then their data one after another.
struct BundleContents {
    std::vector<BundleEntry> entries;
    /// All bundles that the entries need, directly or through others.
    std::vector<std::string> dependencies;

    std::string Encode() const;
    /// Reads only the table; the entries' data are parts of `file`. Throws `FormatError`.
    static BundleContents Decode(const Blob& file);
};

}  // namespace Engine
