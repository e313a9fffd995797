#pragma once

#include "assets/Content.h"

namespace ContentBuild {

/// Makes "Name.bytes" of each "Name.csv", and "Name_En.bytes" too where the table is translated, and checks the tables
/// against each other and against what has been built before them. See docs/tables.md.
void BuildTables(Sources sources, Content& content);

}  // namespace ContentBuild
