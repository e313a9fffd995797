#pragma once

#include <vector>

#include "assets/Content.h"

namespace ContentBuild {

/// Replaces every `<borrow>` in the SVG files by the drawing that it names, so that what is shown in several places or
/// sizes is drawn once. `content` must know all sources.
void ResolveBorrowing(std::vector<Source>& sources, Content& content);

}  // namespace ContentBuild
