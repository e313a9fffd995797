#pragma once

#include <optional>

#include "assets/Content.h"

namespace ContentBuild {

/// Parses a template, scene or skeleton, and builds each element that says `from="Other.prefab"` (or ".skel") on the
/// root of that file: its own attributes and children are laid over the other's. The game never sees a `from`. None,
/// with a problem, when the file is not well-formed.
std::optional<DataNode> ParseWithIncludes(const Source& source, Content& content);

}  // namespace ContentBuild
