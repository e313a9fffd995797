#pragma once

#include <string>
#include <vector>

namespace ContentBuild {

/// One call of the tool.
struct Plan {
    struct Target {
        std::string root;    ///< the folder that holds "Assets"; it may be missing
        std::string folder;  ///< gets this root's content and that of the targets before it
    };
    std::vector<Target> targets;
    std::string cacheFolder;
    /// The tool itself: when it changes, so may its checks and formats.
    std::string program;
};

struct Outcome {
    std::vector<std::string> problems;
    bool wasUpToDate = false;
    int bundlesWritten = 0;
};

/// Does nothing when no source, output or the tool has changed since the last success. Otherwise every check runs
/// again, since any file may name any other; only drawing pictures and films is slow, and that is cached. A target with
/// problems is left as it was.
Outcome Run(const Plan& plan);

}  // namespace ContentBuild
