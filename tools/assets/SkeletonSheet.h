#pragma once

#include <vector>

#include "assets/Content.h"
#include "engine/anim/Skeleton.h"

namespace ContentBuild {

/// The parts of a skeleton's sheet: one for each outermost group that has an id, with the box round its drawing and the
/// group's origin as the pivot. Boxes that overlap or leave the sheet are problems.
std::vector<Engine::SheetPart> MeasureParts(const Source& sheet, Content& content);

}  // namespace ContentBuild
