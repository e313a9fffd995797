#pragma once

#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <string_view>

#include "engine/assets/Blob.h"

namespace ContentBuild {

/// Keeps what is slow to make between runs, in a folder of its own and under the digest of all that went into it. So
/// nothing in it is ever out of date; it is only no longer asked for. Any thread may use it.
class Cache {
public:
    explicit Cache(std::string folder);

    std::optional<Engine::Blob> Find(std::string_view inputs);
    void Store(std::string_view inputs, std::string_view result);
    /// Deletes what this run did not ask for.
    void Prune();

private:
    std::string FileOf(std::string_view inputs);

    std::string folder_;
    std::mutex mutex_;
    std::set<std::string> used_;
};

}  // namespace ContentBuild
