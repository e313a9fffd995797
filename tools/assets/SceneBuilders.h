#pragma once

#include "assets/Content.h"

namespace ContentBuild {

/// ".prefab" files.
void BuildTemplates(Sources sources, Content& content);
/// ".scene" files.
void BuildScenes(Sources sources, Content& content);
/// ".anim" files.
void BuildClips(Sources sources, Content& content);
/// Each "N.skel" becomes an atlas text, a material, the compiled rig, and the skeleton that names these three.
void BuildSkeletons(Sources sources, Content& content);

}  // namespace ContentBuild
