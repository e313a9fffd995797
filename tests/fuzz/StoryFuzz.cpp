#include <algorithm>
#include <cstdint>
#include <cstdlib>

#include "formats/StoryModel.h"

// What has been read can be checked and sorted, and the build's stricter reading keeps the same commands.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    using namespace Game;
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    std::vector<StoryFault> faults;
    const auto story = ReadStory(text, faults);
    if (!story) return 0;
    const auto configs = story->InStartOrder();
    if (!std::ranges::is_sorted(configs, {}, &StoryConfig::startTime)) std::abort();
    for (const auto& config : configs) config->Fault();
    if (ReadStory(text, faults, UnknownKeys::Reported)->storyConfigs.size() != configs.size()) std::abort();
    return 0;
}
