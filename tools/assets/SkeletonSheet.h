#pragma once

#include <vector>

#include "assets/Content.h"
#include "engine/anim/Skeleton.h"

namespace ContentBuild {

/// The parts of a skeleton's sheet: one for each outermost group that has an id, with the box round its drawing and the
/// group's origin as the pivot. Boxes that overlap or leave a sheet that was laid out by hand are problems.
std::vector<Engine::SheetPart> MeasureParts(const Source& sheet, Content& content);

/// Makes of a drawing that says `data-pack="true"` the sheet on which its parts lie side by side, where `MeasureParts`
/// says that they do. Any other source stays as it is.
void PackIfAsked(Source& source, Content& content);

}  // namespace ContentBuild
