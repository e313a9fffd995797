#pragma once

#include "assets/Content.h"
#include "assets/tables/Sheet.h"

namespace ContentBuild::Tables {

/// Applies the rules of TableRules.cpp, and compares the panels' packages with the game's list. A rule that needs a
/// table which is not among the sheets is left out: that table has been reported already.
void CheckTables(const Sheets& sheets, const Content& content);

}  // namespace ContentBuild::Tables
