// The journey with pictures, and a tour of the screens that it leaves out, all in one run. The driver is the one that
// draws without a graphics card, so its textures are in the memory of the process. It is a program of its own, so that
// this memory is the game's and holds nothing of other benchmarks. It writes its figures to the file that it is given.

#include <GLES2/gl2.h>
#include <SDL_hints.h>
#include <fmt/ranges.h>

#include <fstream>
#include <map>
#include <set>
#include <stdexcept>

#include "Costs.h"
#include "core/events/EventCenter.h"
#include "core/scenes/SceneController.h"
#include "drawn/Tour.h"
#include "engine/app/Dissolve.h"
#include "engine/app/Screen.h"
#include "engine/app/Window.h"
#include "engine/audio/Mixer.h"
#include "engine/base/Clock.h"
#include "support/driver/FrameWatch.h"
#include "support/driver/Play.h"
#include "support/driver/Sandbox.h"
#include "support/journey/Screens.h"
#include "support/journey/Sight.h"

namespace Game {
namespace {

double PeakMegabytes() {
    std::ifstream status("/proc/self/status");
    double kilobytes = 0;
    for (std::string word; status >> word;) {
        if (word == "VmHWM:") status >> kilobytes;
    }
    return kilobytes * 1024 / 1e6;
}

/// Makes pictures as the window's loop does, hands the driver every texture that comes into sight, and draws each
/// screen once.
class Painter {
public:
    explicit Painter(Window& window) : window_(window), dissolve_(window.Drawing()) {}

    /// The real seconds that it took to lay the picture out, and to unpack and hand over its new textures.
    double Load() {
        const double start = Costs::RealSeconds();
        const Batch& picture = dissolve_.NextPicture();
        Batch dots;
        dots.Begin({1, 1});
        std::set<std::weak_ptr<Texture>, std::owner_less<>> inSight;
        bool hasNews = false;
        for (const Batch::Run& run : picture.Runs()) {
            dots.Add(run.texture, Affine(), {0, 0, 1, 1}, {0, 0, 0, 0});
            inSight.insert(run.texture);
            hasNews |= !inSight_.contains(run.texture);
        }
        inSight_ = std::move(inSight);
        if (hasNews) window_.Drawing().DrawToPixels(dots);
        const double seconds = Costs::RealSeconds() - start;
        if (drawn.insert(Sight::FrontScreen()).second) window_.Drawing().DrawToWindow(picture);
        glFinish();
        return seconds;
    }

    std::set<std::string, std::less<>> drawn;

private:
    Window& window_;
    Dissolve dissolve_;
    std::set<std::weak_ptr<Texture>, std::owner_less<>> inSight_;
};

/// Milliseconds into a level and home, megabytes, and then the screens that were not drawn.
std::string Measure() {
    constexpr int FramesToAPicture = 20;
    const Sandbox sandbox;
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_setenv("LIBGL_ALWAYS_SOFTWARE", "1", /*overwrite=*/1);
    Window* window = Window::Open("", Screen::DesignSize);
    if (!window) throw std::runtime_error("There is no graphics driver");
    Painter painter(*window);

    // The doors ask for the switch in the frame in which they shut, and the new scene opens them in its last one.
    double behindDoors = 0;
    bool doorsOpen = false;
    std::map<std::string, double> slowest;
    const FrameWatch watch([&](double seconds) {
        const Ref<SceneController> scenes = SceneController::Instance();
        if (doorsOpen || (scenes && scenes->IsSwitching())) {
            behindDoors += seconds + painter.Load();
            if (!std::exchange(doorsOpen, false)) return;
            slowest[scenes->CurrentSceneName] = std::max(slowest[scenes->CurrentSceneName], behindDoors);
        } else if (Clock::Frame() % FramesToAPicture == 0) {
            painter.Load();
        }
        behindDoors = 0;
    });
    const Scope scope;
    Journey journey({.onStart = [&] {
        if (!Mixer::Instance().OpenDevice()) throw std::runtime_error("There is no sound driver");
        EventCenter::Instance().AddEventListener(GameEventType::MatchLoading_ShowDoorOpenAnimation,
                                                 Bind(scope, [&] { doorsOpen = true; }));
    }});
    PlayWithTour(journey);

    std::vector<std::string_view> missed = Screens::Names();
    // The task panel has nothing to draw: it only hosts its window.
    std::erase_if(missed, [&](auto screen) { return painter.drawn.contains(screen) || screen == "TaskMediator"; });
    return fmt::format("{} {} {} {}\n", slowest["Match"] * 1000, slowest["Main"] * 1000, PeakMegabytes(),
                       fmt::join(missed, " "));
}

}  // namespace
}  // namespace Game

int main(int argc, char** argv) try {
    if (argc != 2) throw std::runtime_error("Name the file for the figures");
    std::ofstream(argv[1]) << Game::Measure();
    return 0;
} catch (const std::exception& fault) {
    fmt::print(stderr, "{}\n", fault.what());
    return 1;
}
