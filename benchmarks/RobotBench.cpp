// The board in play. Times are those of the processor, on the game's own thread.

#include <algorithm>
#include <ctime>

#include "Costs.h"
#include "Figure.h"
#include "core/audio/AudioManager.h"
#include "engine/base/Clock.h"
#include "match/level/MatchMediator.h"
#include "support/driver/Census.h"
#include "support/driver/Play.h"
#include "support/driver/SampleLevel.h"
#include "support/driver/Travel.h"
#include "support/robot/Board.h"
#include "support/robot/Robot.h"
#include "support/robot/Trial.h"

namespace Game {
namespace {

// Processor time of the calling thread alone: neither sleeping nor the work of other threads adds
// to it. Only differences between two calls mean anything.
double BusySeconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}

/// Adds up frames and their time, the robot's thinking included.
struct Pace {
    double frames = 0, seconds = 0;

    // Expects a level that has already been entered, so that loading and entering stay out of both
    // sums. Totals grow over several calls, which gives long levels more weight than short ones.
    void PlayLevel(std::uint64_t seed) {
        const auto firstFrame = Clock::Frame();
        const double start = BusySeconds();
        Robot(seed).PlayLevel();
        seconds += BusySeconds() - start;
        frames += static_cast<double>(Clock::Frame() - firstFrame);
    }
};

void RobotOnFullBoard(benchmark::State& state) {
    const Sandbox sandbox;
    Trial::StartGame();
    Pace pace;
    for (std::uint64_t seed = 1; [[maybe_unused]] auto _ : state) {
        // 999 blue in 30 steps would take more than 33 a step, so the robot is kept busy for the
        // whole level. The same seed serves the board and the robot, and it moves on only after
        // both have used it.
        Trial::Enter(SampleLevel{.steps = 30, .targets = {{SampleLevel::Blue, 999}}}, seed);
        pace.PlayLevel(seed++);
    }
    // A rate over the busy seconds of play, not over the benchmark's own time, which includes
    // entering the level.
    state.counters["frames"] = pace.frames / pace.seconds;
}
BENCHMARK(RobotOnFullBoard)->Iterations(10);
const Figure frames("logical frames of the robot's play on a full board", Counted("RobotOnFullBoard", "frames", "/s"),
                    AtLeast(20'000));

void RobotOnAllLevels(benchmark::State& state) {
    const Sandbox sandbox;
    Trial::StartGame();
    Pace pace;
    for (auto _ : state) {
        for (int level = 1; level <= Trial::CountLevels(); ++level) {
            Trial::Enter(Trial::Load(level), 1);
            pace.PlayLevel(1);
        }
    }
    // Frames times their length is game time; 600 seconds of it played in 2 busy seconds would
    // give 300.
    state.counters["faster"] = pace.frames * Clock::FrameSeconds / pace.seconds;
}
BENCHMARK(RobotOnAllLevels)->Iterations(1);
const Figure faster("the robot plays all levels faster than life", Counted("RobotOnAllLevels", "faster", "times"),
                    AtLeast(300));

// Compares a census after the first game with one after the fiftieth. The first game serves as the
// baseline so that whatever is made once and then kept does not count as growth.
void RobotPlaysFiftyGames(benchmark::State& state) {
    const Sandbox sandbox;
    Trial::StartGame();
    const auto playGame = [](int game) {
        // Games walk through the levels in order and start again at level 1 after the last one.
        // The game's number is also the seed, so each run plays the same fifty games.
        Trial::Enter(Trial::Load(game % Trial::CountLevels() + 1), game);
        Robot(game).PlayLevel();
        Travel::ToMain();
        Play::Wait(5);
        // Each sound that has ever been heard keeps one object for the run, however often it comes again.
        Census census = Census::Take();
        census.counts["scene objects"] -= AudioManager::Instance().soundPlayerObject()->ChildCount();
        return census;
    };
    for (auto _ : state) {
        const Census first = playGame(0);
        for (int game = 1; game < 49; ++game) playGame(game);
        const Census last = playGame(49);
        state.counters["more"] = 0;
        for (const char* kind : {"scene objects", "widgets", "timers", "listeners"}) {
            // Each kind is cut off at zero before adding, so a loss in one cannot hide a gain in
            // another: 3 more widgets and 5 fewer timers give 3.
            state.counters["more"] += std::max(last.counts.at(kind) - first.counts.at(kind), 0);
        }
        // Names what has grown, since the counter only tells how much.
        state.SetLabel(last.GrowthSince(first));
    }
}
BENCHMARK(RobotPlaysFiftyGames)->Iterations(1);
const Figure growth("objects (sounds apart), widgets, timers, listeners added by 50 games",
                    Counted("RobotPlaysFiftyGames", "more"), AtMost(0));

/// Sets off a special, or the pair, in the middle of a full board.
void SetOff(std::string_view specials) {
    // A full board of ':' cells, with the specials written into row 4 from column 5 on.
    CellPicture pieces(MAX_ROW, std::string(MAX_COL, ':'));
    pieces[4].replace(5, specials.size(), specials);
    Board::Lay({.pieces = pieces, .refills = true, .targets = {{"Blue", 999}, {"Red", 999}}, .fill = "bgryv"});
    Play::Wait(1.5);
    // For a pair such as "@@" this swaps columns 5 and 6. For a single special both cells are
    // column 5, so the move is on the special itself.
    Robot::Make({{4, 5}, {4, 4 + static_cast<int>(specials.size())}});
}

/// Until the board has been refilled and the first cascades have gone.
constexpr int BlastFrames = 6 * Clock::FramesPerSecond;

// Keeps the slowest frame of each blast and reports the median of those, so that one disturbed run
// does not decide the figure. Laying the board and making the move happen before the frames are
// measured.
void BlastOfTwoColours(benchmark::State& state) {
    const Sandbox sandbox;
    std::vector<double> longest;
    for (auto _ : state) {
        SetOff("@@");
        longest.push_back(0);
        for (int frame = 0; frame < BlastFrames; ++frame) {
            const double start = BusySeconds();
            Play::Frames();
            longest.back() = std::max(longest.back(), BusySeconds() - start);
        }
    }
    std::ranges::sort(longest);
    // Nine blasts sorted by time give index 4, the middle one; the factor turns seconds into
    // milliseconds.
    state.counters["ms"] = 1000 * longest[longest.size() / 2];
}
BENCHMARK(BlastOfTwoColours)->Iterations(9);
const Figure longestFrame("the longest logical frame of Colour + Colour", Counted("BlastOfTwoColours", "ms", "ms"),
                          AtMost(2));

// Looks for the single frame with the most batches over all specials and pairs, and labels the
// result with the specials that caused it. On a tie the earlier one keeps the label.
void BlastBatches(benchmark::State& state) {
    const Sandbox sandbox;
    int most = 0;
    for (auto _ : state) {
        for (const char* specials :
             {"+", "-", "*", "Y", "@", "++", "+-", "+*", "+@", "-|", "-*", "-@", "**", "*@", "@@"}) {
            SetOff(specials);
            // The in-level screen has batches of its own, which LevelScreen counts; hidden, it
            // leaves the board's.
            MatchMediator::Find()->ChangeVisible(false);
            for (int frame = 0; frame < BlastFrames; ++frame, Play::Frames()) {
                if (const int batches = Costs::Batches(); batches > most) {
                    most = batches;
                    state.SetLabel(specials);
                }
            }
        }
    }
    state.counters["batches"] = most;
}
BENCHMARK(BlastBatches)->Iterations(1);
const Figure batches("batches of the board at the height of any blast", Counted("BlastBatches", "batches"), AtMost(20));

}  // namespace
}  // namespace Game
