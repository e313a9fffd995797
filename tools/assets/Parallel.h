#pragma once

#include <cstddef>
#include <functional>
#include <string_view>

namespace ContentBuild {

/// Calls `work` with every index below `count`, on all cores, and shows the progress of what takes long. The first
/// exception is thrown again once all have ended.
void ForEachInParallel(std::string_view what, std::size_t count, const std::function<void(std::size_t)>& work);

}  // namespace ContentBuild
