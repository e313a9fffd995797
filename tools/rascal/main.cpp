// Lets the rascal loose on many seeds, or shows what it does with one.

#include <fmt/core.h>

#include <cstdio>
#include <filesystem>
#include <map>

#include "../levels/Workers.h"
#include "engine/base/Console.h"
#include "engine/base/Guard.h"
#include "support/rascal/Mischief.h"

namespace Game {
namespace {

// Plays chosen seeds and turns the outcome into the exit status. Run reads the options and makes
// the saves if need be, before either mode plays from them. Show then plays one seed and prints
// its whole report, while PlayMany shares a range out over the cores and lists the seeds that
// failed.
constexpr const char* Usage = "./rascal [--checked] [--seeds N] [--from SEED] [--show SEED]";
/// Of processor time, with the sanitizers too.
constexpr int MostSecondsForASeed = 200;

/// They are kept, so that a fault can be played again while it is being mended.
constexpr const char* Saves = "build/rascal-saves";

bool Show(int seed) {
    const std::string picture = fmt::format("build/rascal-{}.png", seed),
                      report = Mischief::PlaySeed(seed, Saves, picture);
    fmt::print("{}\n", report.empty() ? "All went well" : report);
    return report.empty();
}

bool PlayMany(int first, int count) {
    Console::SetEcho(false);
    const auto play = [&](int game) {
        const std::string report = Mischief::PlaySeed(first + game, Saves);
        // Only the first line is kept, so a failed seed takes one line in the list; without a
        // newline, find gives npos and substr keeps it all.
        if (!report.empty()) throw std::runtime_error(report.substr(0, report.find('\n')));
        return Robot::Score();
    };
    const std::vector<GameResult> results = PlayOnAllCores(count, play, MostSecondsForASeed);
    int clean = count;
    for (int game = 0; game < count; ++game) {
        if (!results[game].HasFault()) continue;
        // With --from 50, game 3 is named as seed 53, ready to be shown.
        fmt::print("./rascal --show {}: {}\n", first + game, results[game].fault.data());
        --clean;
    }
    fmt::print("{} seeds with {} inputs went well, {} did not\n", clean, clean * Mischief::InputsOfASeed,
               count - clean);
    return clean == count;
}

bool Run(std::span<char*> words) {
    std::map<std::string_view, int> options{{"--seeds", 100}, {"--from", 1}, {"--show", 0}};
    for (std::size_t i = 0; i < words.size(); i += 2) {
        // A missing number and one that atoi can't read both become 0, and so end in the usage.
        const int number = i + 1 < words.size() ? std::atoi(words[i + 1]) : 0;
        if (!options.contains(words[i]) || number <= 0) {
            fmt::print(stderr, "Usage: {}\n", Usage);
            return false;
        }
        options[words[i]] = number;
    }
    // This one save answers for the whole set: while it exists, none are made.
    if (!std::filesystem::exists(Mischief::SaveOf(Saves, Trial::CountLevels() + 1))) Mischief::MakeSaves(Saves);
    // Zero can only mean that --show was not given, since the loop refuses it as input.
    return options["--show"] ? Show(options["--show"]) : PlayMany(options["--from"], options["--seeds"]);
}

}  // namespace
}  // namespace Game

int main(int argc, char** argv) {
    // Stays false if Run throws before the assignment.
    bool holds = false;
    Engine::Guard([&] { holds = Game::Run({argv + 1, argv + argc}); });
    return holds ? 0 : 1;
}
