/*
 * The parts of the inspection that reach into the built content: reporting a fault in an asset,
 * insisting on one, and listing those below a prefix.
 */
#include "assets/checks/Inspection.h"

namespace ContentBuild {

void Inspection::Problem(const Output& asset, int line, std::string_view text) const {
    content_.Problem(asset.file, line, text);
}

const Output* Inspection::Need(std::string_view path) const {
    const Output* asset = Find(path);
    // In an excerpt a missing asset is no fault, but the caller still gets null and has to stop
    // there.
    if (!asset && !content_.IsExcerpt()) content_.Problem(path, 1, "the game needs this file");
    return asset;
}

std::vector<const Output*> Inspection::Below(std::string_view prefix) const {
    std::vector<const Output*> found;
    const auto& outputs = content_.Outputs();
    // Paths are sorted, so those with the prefix stand together: the walk begins at the first that
    // is not before it and ends at the first without it.
    for (auto it = outputs.lower_bound(prefix); it != outputs.end() && it->first.starts_with(prefix); ++it) {
        found.push_back(&it->second);
    }
    return found;
}

}  // namespace ContentBuild
