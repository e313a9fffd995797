// The journey with pictures, and a tour of the screens that it leaves out, all in one run. The driver is the one that
// draws without a graphics card, so its textures are in the memory of the process.

#include <GLES2/gl2.h>
#include <SDL_hints.h>
#include <fmt/format.h>
#include <malloc.h>

#include <fstream>
#include <map>
#include <set>

#include "Costs.h"
#include "Figure.h"
#include "core/events/EventCenter.h"
#include "core/scenes/SceneController.h"
#include "engine/app/Screen.h"
#include "engine/app/Snapshot.h"
#include "engine/app/Window.h"
#include "engine/base/Clock.h"
#include "support/driver/FrameWatch.h"
#include "support/driver/Play.h"
#include "support/journey/Journey.h"
#include "support/journey/Screens.h"
#include "support/journey/Sight.h"

namespace Game {
namespace {

using Event = GameEventType;

/// Gives back what earlier benchmarks have freed; what they still hold counts against this one.
void ResetPeakMemory() {
    malloc_trim(0);
    std::ofstream("/proc/self/clear_refs") << "5";
}

double PeakMegabytes() {
    std::ifstream status("/proc/self/status");
    double kilobytes = 0;
    for (std::string word; status >> word;) {
        if (word == "VmHWM:") status >> kilobytes;
    }
    return kilobytes * 1024 / 1e6;
}

/// Hands the driver every texture that comes into sight, and draws each screen once.
class Painter {
public:
    explicit Painter(Window& window) : window_(window) {}

    /// The real seconds that it took to lay the picture out, and to unpack and hand over its new textures.
    double Load() {
        const double start = Costs::RealSeconds();
        Snapshot::Build(picture_);
        Batch dots;
        dots.Begin({1, 1});
        std::set<std::weak_ptr<Texture>, std::owner_less<>> inSight;
        bool hasNews = false;
        for (const Batch::Run& run : picture_.Runs()) {
            dots.Add(run.texture, Affine(), {0, 0, 1, 1}, {0, 0, 0, 0});
            inSight.insert(run.texture);
            hasNews |= !inSight_.contains(run.texture);
        }
        inSight_ = std::move(inSight);
        if (hasNews) window_.Drawing().DrawToPixels(dots);
        const double seconds = Costs::RealSeconds() - start;
        if (drawn.insert(Sight::FrontScreen()).second) {
            window_.Drawing().DrawToWindow(picture_);
            glFinish();
        }
        picture_.Begin({});  // lets go of the textures
        return seconds;
    }

    std::set<std::string, std::less<>> drawn;

private:
    Window& window_;
    Batch picture_;
    std::set<std::weak_ptr<Texture>, std::owner_less<>> inSight_;
};

/// The buttons that lead from the garden to a screen.
const std::vector<std::vector<std::string_view>> Tour = {
    {"m_characterBtn", "btn_set", "btn_languageType"},
    {"m_characterBtn", "btn_set", "btn_bindphone"},
    {"m_characterBtn", "btn_set", "btn_lxkf"},
    {"m_characterBtn", "btn_set", "btn_quit"},
    {"m_characterBtn", "btn_package", "m_resPowerLabel"},
    {"m_characterBtn", "btn_shop", "btn_props"},
    {"m_characterBtn", "btn_mail"},
    {"m_head"},
    {"m_giftBtn"},
    {"m_btnGoldRaffle"},
    {"btn_sp"},
    {"btn_furnish", "m_btnphoto"},
    {"btn_furnish", "m_freeDiamond"},
    {"btn_furnish", "m_btndressroom", "btn_Collection"},
};

void TakeTour(Player& player) {
    for (const auto& buttons : Tour) {
        for (const std::string_view button : buttons) {
            Sight::Tap(button);
            Play::Wait(1.5);
        }
        player.ReturnToGarden();
    }
    const auto open = [&]<class... Args>(GameEvent<Args...> event, std::type_identity_t<Args>... args) {
        Raise(event, args...);
        Play::Wait(1.5);
        player.ReturnToGarden();
    };
    open(Event::UICommon_ShowPowerAlertWindow, ResourceType::Yurbel);
    open(Event::UICommon_ShowQuickBuyWindow, 1020003, 1);
    open(Event::UICommon_ShowAssetsExchangeWindow, ResourceType::Gold);
}

void DrawnJourney(benchmark::State& state) {
    constexpr int FramesToAPicture = 20;
    ResetPeakMemory();
    const Sandbox sandbox;
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_setenv("LIBGL_ALWAYS_SOFTWARE", "1", /*overwrite=*/1);
    Window* window = Window::Open("", Screen::DesignSize);
    if (!window) return state.SkipWithError("no graphics driver");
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
        EventCenter::Instance().AddEventListener(Event::MatchLoading_ShowDoorOpenAnimation,
                                                 Bind(scope, [&] { doorsOpen = true; }));
    }});
    for (auto _ : state) {
        journey.PlayToEnd();
        TakeTour(journey.GetPlayer());
    }

    state.counters["toLevelMs"] = slowest["Match"] * 1000;
    state.counters["toGardenMs"] = slowest["Main"] * 1000;
    state.counters["peakMB"] = PeakMegabytes();
    std::vector<std::string_view> missed = Screens::Names();
    std::erase_if(missed, [&](std::string_view screen) { return painter.drawn.contains(screen); });
    if (!missed.empty()) state.SetLabel(fmt::format("not drawn: {}", fmt::join(missed, ", ")));
}
BENCHMARK(DrawnJourney)->Iterations(1)->Repetitions(1)->Unit(benchmark::kSecond);
const Figure toLevel("logic and loading behind the shut doors into a level, at worst",
                     Counted("DrawnJourney", "toLevelMs", "ms"), AtMost(150));
const Figure toGarden("the same on the way back to the garden", Counted("DrawnJourney", "toGardenMs", "ms"),
                      AtMost(150));
const Figure memory("memory without a graphics card, once every screen has been drawn",
                    Counted("DrawnJourney", "peakMB", "MB"), AtMost(500));

}  // namespace
}  // namespace Game
