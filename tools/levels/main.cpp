// Lets the robot play the levels with many seeds, and holds what it finds against the curve of difficulty.

#include <fmt/core.h>

#include <cstdio>
#include <memory>
#include <optional>

#include "Curve.h"
#include "engine/base/Guard.h"
#include "support/driver/Sandbox.h"
#include "support/robot/Soak.h"
#include "support/robot/Trial.h"

namespace Game {
namespace {

constexpr const char* Usage =
    "./levels [LEVEL|FIRST-LAST]… [--seeds N] [--other-seeds N] [--steps] [--show SEED [--attentive|--careless]]\n"
    "./levels --soak [--seeds N] [--from SEED] [--show SEED]";

/// The limit of the games that find out how many steps a level needs.
constexpr int AmpleSteps = 36;

struct Request {
    std::vector<int> levels;
    int seeds = 250;
    std::optional<int> otherSeeds;  ///< of the attentive and of the careless player: a fifth unless given
    std::optional<int> shownSeed;
    int firstSeed = 1;
    bool soaks = false;
    bool findsSteps = false;
    Robot::Mind shownMind = Robot::Mind::Casual;
};

// An empty answer makes Levels print the usage. Several levels and ranges may be given, and they
// add up in the order of the words.
std::optional<Request> ReadRequest(std::span<char*> arguments) {
    Request request;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string_view word = arguments[i];
        // Moves `i` on to the value, so that the loop does not read it as a word of its own. A
        // missing value becomes -1, which the check at the end refuses for both counts of seeds.
        const auto number = [&] { return ++i < arguments.size() ? std::atoi(arguments[i]) : -1; };
        int first = 0, last = 0;
        if (word == "--seeds") {
            request.seeds = number();
        } else if (word == "--other-seeds") {
            request.otherSeeds = number();
        } else if (word == "--show") {
            request.shownSeed = number();
        } else if (word == "--from") {
            request.firstSeed = number();
        } else if (word == "--soak") {
            request.soaks = true;
        } else if (word == "--steps") {
            request.findsSteps = true;
        } else if (word == "--attentive") {
            request.shownMind = Robot::Mind::Attentive;
        } else if (word == "--careless") {
            request.shownMind = Robot::Mind::Careless;
        } else if (std::sscanf(arguments[i], "%4d-%4d", &first, &last) > 0 && first > 0) {
            // "12" leaves `last` at 0, and the larger of the two makes it level 12 alone. "3-5"
            // adds 3, 4 and 5.
            for (int level = first; level <= std::max(first, last); ++level) request.levels.push_back(level);
        } else {
            return {};
        }
    }
    if (request.seeds <= 0 || request.otherSeeds.value_or(0) < 0) return {};
    return request;
}

/// The run of this process. Starting one costs more than a game, so it is kept for as long as all goes well.
using KeptRun = std::unique_ptr<Sandbox>;

// Plays one game in the run that `kept` holds, or starts one when it is empty. On return `kept`
// holds the run for the next game.
Robot::Score PlayGame(const Request& request, int levelId, int seed, Robot::Mind mind, KeptRun& kept) {
    const Trial::ErrorWatch errors;
    // The run is taken out and put back only at the very end. If anything throws in between, it is
    // destroyed with this function, and the next game begins with a new one.
    KeptRun run = std::move(kept);
    if (!run) {
        run = std::make_unique<Sandbox>();
        Trial::StartGame();
    }
    LevelData level = Trial::Load(levelId);
    // Must come before Enter, which is handed the level with the raised limit.
    if (request.findsSteps) level.StepLimit = AmpleSteps;
    Trial::Enter(level, seed);

    Robot robot(seed, mind);
    // An exception from here passes through the robot and ends the game, and the worker records it
    // as the game's fault.
    robot.onMove = [&](const BoardView& view, Move move) {
        if (request.shownSeed) fmt::print("{}{}\n\n", view.Picture(), move.Text());
        errors.Check();
        if (const auto cell = FindCellThatNeverRefills(view)) {
            throw std::runtime_error(fmt::format("The cell {};{} never refills", cell->row, cell->col));
        }
    };
    // ReportCurve averages the gold of the casual games only, and ReportStepsNeeded reads no gold
    // at all.
    const bool wantsGold = mind == Robot::Mind::Casual && !request.findsSteps;
    const Robot::Score score = wantsGold ? robot.PlayLevel() : robot.PlayMoves();
    // Catches errors that came after the last move, which the check in `onMove` cannot see.
    errors.Check();
    kept = std::move(run);
    return score;
}

// Plays in this process, with one run for all the levels. A level that the robot fails still
// counts as shown, so the answer stays true.
bool Show(const Request& request) {
    KeptRun run;
    for (const int level : request.levels) {
        const Robot::Score score = PlayGame(request, level, *request.shownSeed, request.shownMind, run);
        fmt::print("Level {} {} after {} moves, for {} gold\n", level, score.passed ? "passed" : "failed", score.moves,
                   score.gold);
    }
    return true;
}

bool Measure(const Request& request) {
    Console::SetEcho(false);
    // With 250 seeds the other two players get 50 each, which makes 350 games for a level. Fewer
    // than 5 seeds leave them none.
    const int seeds = request.seeds, others = request.findsSteps ? 0 : request.otherSeeds.value_or(seeds / 5);
    const int perLevel = seeds + 2 * others;
    const int count = perLevel * static_cast<int>(request.levels.size());
    // The pointer to the run is still empty when the workers are forked, so each of them starts
    // its own. It is a shared pointer because `std::function` must be copyable and a KeptRun is
    // not.
    const std::vector<GameResult> results = PlayOnAllCores(count, [&, run = std::make_shared<KeptRun>()](int game) {
        // The games of a level lie together: casual, then attentive, then careless. With 350 for a
        // level, game 620 is number 270 of the second level, and `other` is 20.
        const int level = request.levels[game / perLevel], index = game % perLevel;
        if (index < seeds) return PlayGame(request, level, index + 1, Robot::Mind::Casual, *run);
        const int other = index - seeds;
        // Both players get the same seeds: with 50 each, `other` 20 and `other` 70 both play seed
        // 21, the first attentive, the second careless. When `others` is 0 this line is not
        // reached, so nothing is divided by zero.
        return PlayGame(request, level, other % others + 1,
                        other < others ? Robot::Mind::Attentive : Robot::Mind::Careless, *run);
    });

    std::vector<LevelGames> levels;
    for (const int level : request.levels) {
        // `levels.size()` is the number of levels done so far, and so the position of this one.
        // The split must match the order in which the games were numbered above.
        const auto games = std::span(results).subspan(levels.size() * perLevel, perLevel);
        levels.push_back({level, games.first(seeds), games.subspan(seeds, others), games.last(others)});
    }
    // The game counts as whole when as many levels were played as there are.
    return request.findsSteps ? ReportStepsNeeded(levels, AmpleSteps)
                              : ReportCurve(levels, std::ssize(levels) == Trial::CountLevels());
}

bool Soak(const Request& request) {
    if (request.shownSeed) {
        // One seed is played in this process, and its report is printed in full instead of being
        // cut to one line.
        const std::string report = SoakOneSeed(*request.shownSeed);
        fmt::print("{}", report.empty() ? "All went well\n" : report);
        return report.empty();
    }
    Console::SetEcho(false);
    const std::vector<GameResult> results = PlayOnAllCores(request.seeds, [&](int game) {
        const std::string report = SoakOneSeed(request.firstSeed + game);
        // Throwing is what marks the game as failed in PlayOnAllCores. Only the first line is
        // passed on, since a fault has little room; a report without a line break goes whole.
        if (!report.empty()) throw std::runtime_error(report.substr(0, report.find('\n')));
        return Robot::Score();
    });
    int failed = 0;
    for (int game = 0; game < request.seeds; ++game) {
        if (!results[game].HasFault()) continue;
        fmt::print("./levels --soak --show {}: {}\n", request.firstSeed + game, results[game].fault.data());
        ++failed;
    }
    fmt::print("{} seeds went well, {} did not\n", request.seeds - failed, failed);
    return failed == 0;
}

bool Levels(std::span<char*> arguments) {
    std::optional<Request> request = ReadRequest(arguments);
    if (!request) {
        fmt::print(stderr, "Usage: {}\n", Usage);
        return false;
    }
    // Soaking takes no levels, so it branches off before the list is filled.
    if (request->soaks) return Soak(*request);
    if (request->levels.empty()) {
        for (int level = 1; level <= Trial::CountLevels(); ++level) request->levels.push_back(level);
    }
    return request->shownSeed ? Show(*request) : Measure(*request);
}

}  // namespace
}  // namespace Game

int main(int argc, char** argv) {
    // Stays false when an exception cuts the work short, so the exit code is then 1.
    bool holds = false;
    Engine::Guard([&] { holds = Game::Levels({argv + 1, argv + argc}); });
    return holds ? 0 : 1;
}
