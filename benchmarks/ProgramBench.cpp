// What is measured from outside: the start of the real program, and a build. Both run in the project's root.

#include <fmt/core.h>

#include <cstdlib>
#include <filesystem>

#include "Figure.h"
#include "PlayedGame.h"
#include "engine/io/Files.h"

namespace Engine {
namespace {

bool Shell(const std::string& command) {
    // Only exit status 0 counts as success, so a run that `timeout` had to end is a failure too.
    return std::system(command.c_str()) == 0;
}

/// The time includes the quit that follows the first picture; the memory is the most that was ever resident.
void StartOn(const std::string& save, benchmark::State& state) {
    const Sandbox sandbox({.save = save});
    const std::string peakFile = sandbox.DataFolder() + "/peak";
    // `timeout` ends a hanging game after 60 seconds and kills it 2 seconds later if need be. As
    // its argument, `time` is the program and not the shell's keyword, which may not know `-f` and
    // `-o`. It writes the peak in kibibytes to a file of its own, apart from the game's output.
    const std::string command = fmt::format(
        "SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy timeout -k 2 60 time -f %M -o '{}' "
        "build/release/yurbel-garden --data '{}' --size 1920x1080 --offline --quit-after 0 2>/dev/null",
        peakFile, sandbox.DataFolder());
    Shell(command);  // warms the disk
    for (auto _ : state) {
        if (!Shell(command)) return state.SkipWithError("the game failed: try ./play");
    }
    // From kibibytes to megabytes: 200000 becomes 204.8. An unreadable file gives 0.
    state.counters["peakMB"] = std::atof(Files::Read(peakFile).value_or("").c_str()) * 1024 / 1e6;
}

void FirstPicture(benchmark::State& state) {
    StartOn("", state);
}
BENCHMARK(FirstPicture)->Iterations(1)->Unit(benchmark::kMillisecond);
const Figure start("program start to first picture", InSeconds("FirstPicture"), AtMost(1));
const Figure memory("memory at the first picture", Counted("FirstPicture", "peakMB", "MB"), AtMost(250));

void FinishedStart(benchmark::State& state) {
    // The journey is played while this argument is worked out, so before `StartOn` opens its own
    // sandbox and outside the timed loop.
    StartOn(Game::PlayedGame::Once().finishedSave, state);
}
BENCHMARK(FinishedStart)->Iterations(1)->Unit(benchmark::kMillisecond);
const Figure finished("program start to first picture, with the finished save", InSeconds("FinishedStart"), AtMost(1));

void Rebuild(benchmark::State& state) {
    namespace fs = std::filesystem;
    fs::directory_entry largest;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator("src")) {
        if (entry.path().extension() != ".cpp") continue;
        // The empty path lets the first .cpp file in; after that only a larger one replaces it.
        if (largest.path().empty() || entry.file_size() > largest.file_size()) largest = entry;
    }
    state.SetLabel(largest.path());
    for (auto _ : state) {
        // A new time stamp is enough for ninja to compile the file again. As its content stays the
        // same, ccache could answer from its store, hence it is switched off below.
        fs::last_write_time(largest, fs::file_time_type::clock::now());
        if (!Shell("CCACHE_DISABLE=1 timeout -k 2 300 ninja -C build/release yurbel-garden >/dev/null")) {
            return state.SkipWithError("the build failed");
        }
    }
}
BENCHMARK(Rebuild)->Iterations(1)->Repetitions(1)->Unit(benchmark::kSecond);
const Figure rebuild("release build after a change in the largest .cpp file", InSeconds("Rebuild"), AtMost(10));

}  // namespace
}  // namespace Engine
