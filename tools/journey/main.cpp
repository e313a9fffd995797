// Lets a robot play the whole game with many seeds, and prints what each chapter took and brought.

#include <fmt/core.h>

#include <algorithm>
#include <cstdio>
#include <optional>

#include "../levels/Workers.h"
#include "engine/base/Guard.h"
#include "support/driver/Sandbox.h"
#include "support/journey/Journey.h"
#include "support/journey/SoundDiary.h"

namespace Game {
namespace {

constexpr const char* Usage =
    "./journey [SEED|FIRST-LAST] [--casual] [--chinese] [--read] [--fumble] [--quits|--kills] [--clock] "
    "[--saves FOLDER] [--sounds]";

// MostSeeds is also the length of the shared array in Journeys, so ReadRequest has to refuse
// longer ranges before a game index could run past its end.
constexpr int MostSeeds = 1000, MostSecondsForAJourney = 600;

using Figures = Journey::Figures;
/// At the start, at the end of each chapter, and at the very end.
using Stages = std::array<Figures, 5>;

struct Request {
    int firstSeed = 1, lastSeed = 50;
    Sandbox::Setup setup;
    Journey::Plan plan;
    bool listens = false;
};

// An empty answer makes Journeys print the usage. Words are read from left to right, so a later
// seed range replaces an earlier one.
std::optional<Request> ReadRequest(std::span<char*> arguments) {
    Request request;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string_view word = arguments[i];
        if (word == "--chinese") {
            request.setup.language = SystemLanguage::ChineseSimplified;
        } else if (word == "--casual") {
            request.plan.habits.isCasual = true;
        } else if (word == "--read") {
            request.plan.habits.readsStories = true;
        } else if (word == "--fumble") {
            request.plan.habits.fumbles = true;
        } else if (word == "--sounds") {
            request.listens = request.plan.habits.misjudges = true;
        } else if (word == "--quits" || word == "--kills") {
            request.plan.interruptions = Interruptions::When::Seeded;
            request.plan.kills = word == "--kills";
        } else if (word == "--clock") {
            request.plan.hasWrongClock = true;
        } else if (word == "--saves" && i + 1 < arguments.size()) {
            // As the last word, `--saves` has no folder after it. It then falls through to the
            // number test below and is refused there.
            request.plan.saves = arguments[++i];
        } else if (const int read = std::sscanf(arguments[i], "%6d-%6d", &request.firstSeed, &request.lastSeed);
                   read < 1) {
            return {};
        } else if (read == 1) {
            // A lone number fills only `firstSeed`. Without this line "7" would mean 7 to 50,
            // because `lastSeed` starts at 50.
            request.lastSeed = request.firstSeed;
        }
    }
    // The clock is set between two starts.
    if (request.plan.hasWrongClock) request.plan.interruptions = Interruptions::When::Seeded;
    const int count = request.lastSeed - request.firstSeed + 1;
    // "1-1000" passes and "1-1001" does not. With a folder for saves or with sounds only one seed
    // is taken, so the default range of 50 is refused too and a seed must be named.
    if (request.firstSeed < 1 || count < 1 || count > (request.plan.saves.empty() && !request.listens ? MostSeeds : 1))
        return {};
    return request;
}

// Plays one journey within its own sandbox. The sandbox is declared first and so is destroyed
// last, after the diary and the journey that were made inside it.
Stages PlaySeed(const Request& request, int seed) {
    const Sandbox sandbox(request.setup);
    // The plan is copied because the seed goes into its habits, while the request serves every
    // seed.
    Journey::Plan plan = request.plan;
    plan.habits.TakeSeed(seed);
    Journey journey(plan);
    std::optional<SoundDiary> diary;
    if (request.listens) diary.emplace(journey.GetPlayer());
    try {
        journey.PlayToEnd();
        if (diary) fmt::print("{}\n", diary->Report());
    } catch (const std::exception& report) {
        // The whole report goes to the output here. The short error thrown next is what reaches
        // the fault of the GameResult, which has room for 239 characters.
        fmt::print("{}\n\n", report.what());
        throw std::runtime_error("see above");
    }
    const auto& ends = journey.AtChapterEnds();
    // These are running totals. The fresh Figures in front give chapter 1 something to be
    // subtracted from in PrintFigures.
    return {Figures(), ends[0], ends[1], ends[2], journey.SoFar()};
}

// `journeys` must not be empty, since the mean divides by its size. Journeys calls this only when
// at least one seed has ended.
void PrintFigures(std::span<const Stages> journeys) {
    // A lambda becomes a function pointer only if its return type matches exactly, so a row that
    // reads a whole number needs the `-> double` to compile.
    constexpr std::pair<const char*, double (*)(const Figures&)> Rows[] = {
        {"levels passed", [](const Figures& at) -> double { return at.levelsPassed; }},
        {"attempts", [](const Figures& at) -> double { return at.attempts; }},
        {"moves", [](const Figures& at) -> double { return at.moves; }},
        {"minutes played", [](const Figures& at) { return at.secondsPlayed / 60; }},
        {"waits for energy", [](const Figures& at) -> double { return at.waits; }},
        {"minutes waited", [](const Figures& at) { return at.secondsWaited / 60; }},
        {"gold came", [](const Figures& at) -> double { return at.gold.came; }},
        {"gold went", [](const Figures& at) -> double { return at.gold.went; }},
        {"diamonds came", [](const Figures& at) -> double { return at.diamonds.came; }},
        {"diamonds went", [](const Figures& at) -> double { return at.diamonds.went; }},
        {"ads", [](const Figures& at) -> double { return at.ads; }},
        {"restarts", [](const Figures& at) -> double { return at.restarts; }},
    };
    fmt::print("{:<20}{:>22}{:>22}{:>22}{:>22}\n", "mean (least-most)", "chapter 1", "chapter 2", "chapter 3",
               "after it");
    for (const auto& [name, read] : Rows) {
        fmt::print("{:<20}", name);
        // Starts at 1 because each column is the step from the stage before: five stages make four
        // columns.
        for (std::size_t stage = 1; stage < Stages().size(); ++stage) {
            double sum = 0, least = 1e9, most = -1e9;
            for (const Stages& stages : journeys) {
                // With 40 gold come by the end of chapter 1 and 100 by the end of chapter 2, the
                // second column takes 60 for this journey.
                const double value = read(stages[stage]) - read(stages[stage - 1]);
                sum += value;
                least = std::min(least, value);
                most = std::max(most, value);
            }
            // Formatted in two steps so that the text as a whole is aligned to the column.
            // Journeys with 2, 3 and 4 attempts show as "3.0 (2-4)".
            fmt::print("{:>22}", fmt::format("{:.1f} ({:.0f}-{:.0f})", sum / std::ssize(journeys), least, most));
        }
        fmt::print("\n");
    }
}

// True only when each seed asked for has reached the end, which becomes the exit code in `main`.
bool Journeys(std::span<char*> arguments) {
    const std::optional<Request> request = ReadRequest(arguments);
    if (!request) {
        fmt::print(stderr, "Usage: {}\n", Usage);
        return false;
    }
    Console::SetEcho(false);
    const int count = request->lastSeed - request->firstSeed + 1;
    // The games run in forked processes, where a plain array would be filled in the child's copy
    // and stay blank here. A GameResult carries only a score, so the stages need this way back,
    // and it must exist before PlayOnAllCores forks.
    const SharedMemory<std::array<Stages, MostSeeds>> stages;
    const auto play = [&](int game) {
        (*stages)[game] = PlaySeed(*request, request->firstSeed + game);
        // The score is not read afterwards. Journeys only asks whether the game has a fault.
        return Robot::Score();
    };
    const std::vector<GameResult> results = PlayOnAllCores(count, play, MostSecondsForAJourney);

    std::vector<Stages> ended;
    for (int game = 0; game < count; ++game) {
        // A failed game has no complete stages in the shared array, so it is named here and kept
        // out of the means.
        if (results[game].HasFault()) {
            fmt::print("Seed {} has failed: {}\n", request->firstSeed + game, results[game].fault.data());
        } else {
            ended.push_back((*stages)[game]);
        }
    }
    if (!ended.empty()) PrintFigures(ended);
    fmt::print("{} of {} journeys reached the end\n", ended.size(), count);
    return std::ssize(ended) == count;
}

}  // namespace
}  // namespace Game

int main(int argc, char** argv) {
    // Starts as false, so that an exception before the assignment cannot end in exit code 0.
    bool holds = false;
    Engine::Guard([&] { holds = Game::Journeys({argv + 1, argv + argc}); });
    return holds ? 0 : 1;
}
