/*
 * The command line of the content build: turns the arguments into a plan, runs it, and prints the
 * problems. It exits with 0 on success, 1 on problems or an exception, and 2 on wrong usage.
 */
#include <fmt/core.h>

#include <exception>

#include "assets/Run.h"
#include "engine/base/PerRun.h"

int main(int count, char** arguments) try {
    // The program, the cache and the pairs make an even count, at least 4.
    if (count < 4 || count % 2 != 0) {
        fmt::print(stderr,
                   "Usage: {} CACHE ROOT FOLDER [ROOT FOLDER]…\n"
                   "Builds each ROOT/Assets, with those before it, into its FOLDER. See docs/content.md.\n",
                   arguments[0]);
        return 2;
    }
    ContentBuild::Plan plan{.cacheFolder = arguments[1], .program = arguments[0]};
    for (int i = 2; i < count; i += 2) plan.targets.push_back({arguments[i], arguments[i + 1]});

    const ContentBuild::Outcome outcome = ContentBuild::Run(plan);
    Engine::EndRun();
    for (const std::string& problem : outcome.problems) fmt::print(stderr, "{}\n", problem);
    if (!outcome.problems.empty()) return 1;
    if (!outcome.wasUpToDate) fmt::print(stderr, "Bundles written: {}\n", outcome.bundlesWritten);
    return 0;
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
