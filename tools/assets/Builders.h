#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "assets/Content.h"

namespace ContentBuild {

/// Turns one kind of source into assets.
struct Builder {
    std::vector<std::string_view> endings;
    void (*build)(Sources sources, Content& content);
    std::string_view folder;  ///< it takes only what lies below
};

/// In the order in which they run.
std::span<const Builder> AllBuilders();

/// Gives each source to the first builder that knows its ending, then checks the links of all that was published.
void RunBuilders(std::vector<Source> sources, Content& content);

}  // namespace ContentBuild
