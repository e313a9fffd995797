#include <algorithm>

#include "Figure.h"
#include "story/StoryManager.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "support/driver/Stories.h"

namespace Game {
namespace {

void LoadLongestScript(benchmark::State& state) {
    const Sandbox sandbox;
    Garden::Enter(Garden::AllRestored);
    const int longest = std::ranges::max(Stories::All(), {}, [](int id) {
        return StoryManager::GetStoryDataWithPath(StoryFilePath(id))->storyConfigs.size();
    });
    for (auto _ : state) {
        // Not the game's own, whose commands would have to be played to be rid of them.
        StoryManager manager;
        manager.ParseStoryModel(manager.GetStoryData(longest));
    }
}
BENCHMARK(LoadLongestScript)->Unit(benchmark::kMillisecond)->Iterations(200);
const Figure load("loading and building the longest story", Milliseconds("LoadLongestScript"), AtMost(2));

}  // namespace
}  // namespace Game
