/*
 * Turns the record of one played journey into figures for speed, frame times and growth. The frame
 * times are sorted twice, once in full and once without the frames that switch scenes, and the
 * high ranks are read from the sorted lists. Growth compares the counts after the last level with
 * those after a restart.
 */
#include <algorithm>

#include "Figure.h"
#include "PlayedGame.h"
#include "core/Prelude.h"

namespace Game {
namespace {

void WholeJourney(benchmark::State& state) {
    // Hands over the time that the journey itself recorded, so the result is right even if another
    // benchmark has already had it played.
    for (auto _ : state) state.SetIterationTime(PlayedGame::Once().secondsTaken);
    const PlayedGame& game = PlayedGame::Once();
    // 9000 seconds of play done in 30 seconds give 300, which just meets the target.
    state.counters["timesFaster"] = game.secondsPlayed / game.secondsTaken;

    std::vector<double> all, inPlay;
    for (const auto& [seconds, switchesScenes] : game.frames) {
        all.push_back(seconds * 1000);
        if (!switchesScenes) inPlay.push_back(seconds * 1000);
    }
    std::ranges::sort(all);
    std::ranges::sort(inPlay);
    // With 100,000 frames this is index 99,900, with 99 slower or equal ones behind it. The list
    // must not be empty.
    state.counters["nearlyAllMs"] = all[all.size() * 999 / 1000];
    state.counters["nearlyAllInPlayMs"] = inPlay[inPlay.size() * 999 / 1000];
    state.counters["longestMs"] = inPlay.back();

    int more = 0;
    for (const auto& [what, count] : game.afterLastLevel.counts) {
        // Growth alone counts: 12 against 10 adds 2, while 3 against 5 adds 0 and can't hide
        // growth elsewhere. A name that is not in the counts after the restart throws.
        more += std::max(count - game.afterRestart.counts.at(what), 0);
    }
    state.counters["more"] = more;
    state.SetLabel(game.afterLastLevel.GrowthSince(game.afterRestart));
}
BENCHMARK(WholeJourney)->Iterations(1)->Repetitions(1)->UseManualTime()->Unit(benchmark::kSecond);
const Figure speed("the whole journey without a window, against its playing time",
                   Counted("WholeJourney", "timesFaster", "times"), AtLeast(300));
const Figure nearlyAll("logic of 99.9 % of the journey's frames", Counted("WholeJourney", "nearlyAllMs", "ms"),
                       AtMost(1));
const Figure inPlay("the same outside scene switches", Counted("WholeJourney", "nearlyAllInPlayMs", "ms"), AtMost(1));
const Figure longest("logic of its longest frame outside scene switches", Counted("WholeJourney", "longestMs", "ms"),
                     AtMost(16));
const Figure census("what the garden holds more after level 40 than after a restart", Counted("WholeJourney", "more"),
                    AtMost(0));

}  // namespace
}  // namespace Game
