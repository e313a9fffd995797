#pragma once

#include "assets/Content.h"

// The builders of what ships as it is written.
namespace ContentBuild {

void BuildTexts(Sources sources, Content& content);
/// Checks that each is well-formed.
void BuildJson(Sources sources, Content& content);
/// "X.ogg" becomes "X.mp3", which is how the game names sounds; the player goes by the content.
void BuildSounds(Sources sources, Content& content);
/// "X.font" names an installed font as fontconfig does, "Quicksand:bold", and its file is shipped in its place.
void BuildFonts(Sources sources, Content& content);
/// Any XML, as a `DataAsset`.
void BuildRecords(Sources sources, Content& content);

}  // namespace ContentBuild
