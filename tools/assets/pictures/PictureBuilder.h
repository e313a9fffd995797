#pragma once

#include "assets/Content.h"

namespace ContentBuild {

/// Draws the SVG files. The small pictures of a bundle share texture pages, unless a ".spriteatlas" gathers them.
void BuildPictures(Sources sources, Content& content);

}  // namespace ContentBuild
