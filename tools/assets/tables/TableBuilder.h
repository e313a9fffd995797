#pragma once

#include "assets/Content.h"
#include "assets/tables/Sheet.h"

namespace ContentBuild {

/// Makes "Name.bytes" of each "Name.csv", and "Name_En.bytes" too where the table is translated, and checks the tables
/// against each other and against what has been built before them. See docs/tables.md.
Tables::Sheets BuildTables(Sources sources, Content& content);

/// The same, and then the features' own checks, if all tables and templates could be read.
void BuildTablesAndInspect(Sources sources, Content& content);

}  // namespace ContentBuild
