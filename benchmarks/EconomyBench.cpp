/*
 * Measures two moments of getting rewards: receiving a thousand of them at once, with the saves
 * that this causes, and opening the window that lists them. Both benchmarks start in the main view
 * with the same eight rewards. The window is timed by the shared opening helper and then opened
 * once more to count its batches.
 */
#include "Costs.h"
#include "Figure.h"
#include "core/events/EventCenter.h"
#include "core/ui/PopupManager.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

using enum ResourceType;

// Must be called inside a sandbox, as it starts the game. The two seconds let the main view settle
// before anything is measured.
std::vector<RewardItem> EnterGardenWithEightRewards() {
    Play::StartGame();
    Travel::ToMain();
    Play::Wait(2);
    return {{Gold, 12}, {Diamond, 8}, {Power, 1}, {Yurbel, 1}, {1020001, 2}, {1020007, 1}, {1020304, 1}, {1020402, 1}};
}

void ManyRewards(benchmark::State& state) {
    const Sandbox sandbox;
    const std::vector<RewardItem> rewards = EnterGardenWithEightRewards();
    Raise(GameEventType::Backpack_BuildBackpackMediator);  // shows the bar
    Play::Frames();
    // Read after the game has started and the bar is shown, so the saves of that preparation don't
    // count.
    const int savesBefore = UserDataManager::Instance().SavesHandedOver();
    for (auto _ : state) {
        // Goes round the eight rewards, so each is received 1000 / 8 = 125 times an iteration.
        for (std::size_t index = 0; index < 1000; ++index) rewards[index % rewards.size()].Receive();
        Play::Frames();
    }
    // The library divides this by the number of iterations: 50 saves in 50 iterations are reported
    // as 1.
    state.counters["saves"] = benchmark::Counter(UserDataManager::Instance().SavesHandedOver() - savesBefore,
                                                 benchmark::Counter::kAvgIterations);
}
BENCHMARK(ManyRewards);
const Figure receiving("a frame that receives 1,000 rewards", Milliseconds("ManyRewards"), AtMost(5));
const Figure saves("saves that 1,000 rewards cause", Counted("ManyRewards", "saves"), AtMost(1));

void RewardWindowOpens(benchmark::State& state) {
    const Sandbox sandbox;
    const std::vector<RewardItem> rewards = EnterGardenWithEightRewards();
    const auto open = [&] { Raise(GameEventType::UICommon_ShowRewardWindow, rewards, RewardShowType::Normal); };
    const auto close = [] { PopupManager::Instance().WindowOf(Popups::Reward)->HideImmediately(); };
    Costs::OpeningFrame(state, open, close);
    // The helper returns with the window open. Without this call it would already be in the count
    // before, and the difference would miss its batches.
    close();
    state.counters["batches"] = Costs::BatchesAddedBy([&] {
        open();
        Play::Wait(1);
    });
}
BENCHMARK(RewardWindowOpens);
const Figure opening("opening the reward window with eight rows", Milliseconds("RewardWindowOpens"), AtMost(3));
const Figure batches("batches that the reward window adds", Counted("RewardWindowOpens", "batches"), AtMost(10));

}  // namespace
}  // namespace Game
