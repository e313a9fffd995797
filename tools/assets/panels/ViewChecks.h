#pragma once

#include "assets/Content.h"

namespace ContentBuild {

/// A view in a template or scene names its component by package and name, not by a path, so it is not among the links.
/// Runs when all builders have.
void CheckViews(Content& content);

}  // namespace ContentBuild
