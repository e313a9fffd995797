#pragma once

#include <string>
#include <vector>

namespace ContentBuild {

/// One change to an authored file: the first `from` in it becomes `to`. Without a `from` the file goes.
struct Edit {
    std::string path;  ///< below "Assets/Res/"
    std::string from;
    std::string to;
};

/// What the content build says of the game's own tables and JSON files after these changes, for the tests of a
/// feature's checks. Pictures, sounds, panels and stories are not built, and the garden's templates are empty. Throws
/// when a change finds nothing to change. `alsoBuilt` names further folders below "Assets/Res/" that are built whole.
std::vector<std::string> ProblemsAfter(const std::vector<Edit>& edits, const std::vector<std::string>& alsoBuilt = {});

}  // namespace ContentBuild
