#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/json/Value.h"
#include "formats/StoryConfig.h"

namespace Game {

/// A story script: a few settings and its commands, in the order of the file.
struct StoryModel {
    int storyId = 0;
    float duration = 0;  ///< for the author
    bool canSkip = false;
    bool canAutoPlay = false;
    std::string desc;
    std::vector<std::shared_ptr<const StoryConfig>> storyConfigs;

    /// Of equal start times the file's order counts.
    std::vector<std::shared_ptr<const StoryConfig>> InStartOrder() const;
};

/// "Assets/Res/Story/StoryData_0012.json"
std::string StoryFilePath(int storyFileId);

/// What is wrong with a part of a script. The rest can be played.
struct StoryFault {
    int line = 1;
    std::string what;
};

/// The game passes over a key that no record has; the content build takes it for a slip.
enum class UnknownKeys { Ignored, Reported };

/// Fails when the text is no script at all. A command that cannot be read is left out and added to `faults`.
Json::Result<StoryModel> ReadStory(std::string_view text, std::vector<StoryFault>& faults,
                                   UnknownKeys unknownKeys = UnknownKeys::Ignored);

}  // namespace Game
