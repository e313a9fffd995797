#pragma once

#include <set>
#include <string>

#include "assets/Content.h"
#include "assets/tables/Sheet.h"

namespace ContentBuild::Tables {

/// What the tables may name although it is not made yet, each as folder and name: "UI/Shop/goods_vip".
using AwaitedAssets = std::set<std::string>;

/// Each record of the source is a folder below "Assets/Res/" and some names. One that exists is reported, so
/// that the list never excuses a picture which gets lost later.
AwaitedAssets ReadAwaitedAssets(const Source& source, Content& content);

/// Applies the rules of TableRules.cpp and compares the facility GUIDs with the world's template. A rule that needs a
/// table which is not among the sheets is left out: that table has been reported already.
void CheckTables(const Sheets& sheets, const AwaitedAssets& awaited, const Content& content);

}  // namespace ContentBuild::Tables
