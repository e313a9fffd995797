#pragma once

#include "assets/Content.h"

namespace ContentBuild {

/// Compiles the ".package" and ".panel" files into their packages' description bundles, and checks them by creating
/// every component in both languages. Runs after the pictures.
void BuildPanels(Sources sources, Content& content);

}  // namespace ContentBuild
