// Runs the program in drawn/, in the project's root.

#include <fmt/ranges.h>

#include <cstdlib>
#include <fstream>
#include <iterator>

#include "Figure.h"

namespace Engine {
namespace {

// The figures come from a separate process, which writes them into a file in the sandbox's folder.
// The time of the iteration itself is in no figure.
void DrawnJourney(benchmark::State& state) {
    const Sandbox sandbox;
    const std::string file = sandbox.DataFolder() + "/figures";
    // After 600 seconds the program is told to end, and two seconds later it is killed. Running
    // out of time gives a non-zero status, just as a failed journey does.
    const std::string command = fmt::format("timeout -k 2 600 build/release/yurbel-drawn-journey '{}'", file);
    for (auto _ : state) {
        if (std::system(command.c_str()) != 0) return state.SkipWithError("the journey failed");
    }
    std::ifstream figures(file);
    // Read by position, so the names must stand in the order in which the program writes its three
    // numbers.
    for (const char* name : {"toLevelMs", "toGardenMs", "peakMB"}) figures >> state.counters[name].value;
    // Every word after the numbers names one screen, so a name can't contain spaces. With no words
    // left the count is 0, which is what the target demands.
    const std::vector<std::string> missed{std::istream_iterator<std::string>(figures), {}};
    state.counters["notDrawn"] = static_cast<double>(missed.size());
    if (!missed.empty()) state.SetLabel(fmt::format("not drawn: {}", fmt::join(missed, ", ")));
}
BENCHMARK(DrawnJourney)->Iterations(1)->Repetitions(1)->Unit(benchmark::kSecond);
const Figure toLevel("logic and loading behind the shut doors into a level, at worst",
                     Counted("DrawnJourney", "toLevelMs", "ms"), AtMost(150));
const Figure toGarden("the same on the way back to the garden", Counted("DrawnJourney", "toGardenMs", "ms"),
                      AtMost(150));
const Figure memory("memory without a graphics card, once every screen has been drawn",
                    Counted("DrawnJourney", "peakMB", "MB"), AtMost(500));
const Figure notDrawn("screens that were not drawn for it", Counted("DrawnJourney", "notDrawn"), AtMost(0));

}  // namespace
}  // namespace Engine
