#pragma once

#include <map>
#include <string>

#include "assets/Content.h"
#include "engine/assets/BundleFormat.h"

namespace ContentBuild {

using Bundles = std::map<std::string, Engine::BundleContents>;

/// Sorts the outputs into their bundles and adds the index. Two paths with one key are a problem.
Bundles MakeBundles(Content& content);

/// Answers whether it wrote; throws when it can't.
bool WriteIfChanged(const std::string& file, std::string_view bytes);

/// Makes the folder hold these bundles and their list: writes those that differ, and deletes those of the last list
/// that are gone. Answers how many were written; throws when one can't be.
int WriteBundles(const Bundles& bundles, const std::string& folder);

}  // namespace ContentBuild
