#include "engine/app/App.h"

#include <SDL.h>

#include <chrono>
#include <random>
#include <thread>

#include "engine/app/Dissolve.h"
#include "engine/app/Frame.h"
#include "engine/app/FramePacer.h"
#include "engine/app/Lifecycle.h"
#include "engine/app/Product.h"
#include "engine/app/Screen.h"
#include "engine/app/Window.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/PerRun.h"
#include "engine/base/Random.h"
#include "engine/io/Device.h"
#include "engine/io/Folders.h"
#include "engine/io/PictureFolder.h"
#include "engine/io/Settings.h"

namespace Engine::App {
namespace {

std::uint64_t SeedFromSystem() {
    std::random_device source;
    return std::uint64_t{source()} << 32 | source();
}

/// After a gap of this length the device has slept, which no window event tells.
constexpr double SleepSeconds = 10;

/// Also gives the game the two notices of a pause, so whatever minds a pause minds the sleep.
void NoticeSleep(double secondsAway) {
    if (secondsAway < SleepSeconds) return;
    Lifecycle::Pause();
    Lifecycle::Resume();
}

void QuitWhenDue(const AppOptions& options) {
    if (options.quitAfter && Clock::GameTime() + Clock::Tolerance >= *options.quitAfter) Quit();
}

void RunHeadless(const AppOptions& options) {
    while (!Lifecycle::HasQuit()) {
        Frame::RunDue();
        QuitWhenDue(options);
    }
}

/// The error lines of a start that fails, which nobody sees who has started the game from a menu.
class StartErrors {
public:
    std::string Text() const { return text_; }

private:
    void Hear(const ConsoleMessage& message) {
        constexpr std::size_t Enough = 600;
        if (message.type == MessageType::Warning || message.type == MessageType::Log || text_.size() > Enough) return;
        text_ += (text_.empty() ? "" : "\n") + message.text;
    }

    std::string text_;
    ConsoleListener listener_{[this](const ConsoleMessage& message) { Hear(message); }};
};

/// Without a display the console has to do, and so it has where a driver was asked for that shows nothing.
bool CanShowMessageBox() {
    const char* driver = SDL_GetHint(SDL_HINT_VIDEODRIVER);
    const bool isUnseen = driver && (std::string_view(driver) == "offscreen" || std::string_view(driver) == "dummy");
    const bool isUnix = std::string_view(SDL_GetPlatform()) == "Linux";
    return !isUnseen && (!isUnix || SDL_getenv("DISPLAY") || SDL_getenv("WAYLAND_DISPLAY"));
}

void RunInWindow(Window& window, const AppOptions& options) {
    FramePacer pacer;
    Stopwatch stopwatch;
    Dissolve dissolve(window.Drawing());
    for (int frames = 1; !Lifecycle::HasQuit();) {
        window.HandleEvents(false);
        while (Lifecycle::IsPaused()) {
            window.HandleEvents(true);
            stopwatch.Restart();
        }
        for (int i = 0; i < frames; ++i) Frame::RunDue();
        if (Lifecycle::HasQuit()) break;

        if (frames > 0) {
            window.Show(dissolve.NextPicture());
            QuitWhenDue(options);
        } else {
            // The display is faster than the game, or does not make us wait: the picture would be the same.
            std::this_thread::sleep_for(std::chrono::duration<double>(pacer.SecondsToNextFrame()));
        }
        NoticeSleep(stopwatch.Seconds());
        frames = Clock::IsVirtual() ? 1 : pacer.FramesDue(stopwatch.Seconds());
        stopwatch.Restart();
    }
}

struct Started {
    bool succeeded = false;
    Window* window = nullptr;
};

Started Start(const AppOptions& options, void (*start)()) {
    if (!BeginRun(options) || !Folders::ClaimData()) return {};
    Settings::Load(Folders::Data() + "/settings.json", options.settingsPrefix);
    Window* window = options.headless ? nullptr : Window::Open(std::string(Product::Name()), options.size);
    return {(window || options.headless) && Guard(start), window};
}

}  // namespace

void Quit() {
    Lifecycle::RequestQuit();
}

void SetScreenStaysOn(bool staysOn) {
    if (staysOn) {
        SDL_DisableScreenSaver();
    } else {
        SDL_EnableScreenSaver();
    }
}

bool BeginRun(const AppOptions& options) {
    if (options.headless) Clock::UseVirtual();
    Random::SeedRun(options.seed ? *options.seed : SeedFromSystem());
    if (options.offline) Device::Override().network = false;
    Screen::SetSize(options.size == Vec2() ? Screen::DesignSize : options.size);

    const std::string data = options.data.empty() ? Folders::DefaultData(std::string(Product::Name())) : options.data;
    if (options.data.empty()) PictureFolder::SetPath(PictureFolder::OfUser());
    return !data.empty() && Folders::SetData(data) && Folders::FindContent(options.content);
}

int Run(const AppOptions& options, void (*start)()) {
    std::optional<StartErrors> errors(std::in_place);
    const Started started = Start(options, start);
    if (!started.succeeded) {
        const std::string title(Product::Name()), text = errors->Text();
        EndRun();
        if (options.explainsFailure && !options.headless && CanShowMessageBox())
            SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
        return 1;
    }
    errors.reset();
    started.window ? RunInWindow(*started.window, options) : RunHeadless(options);
    EndRun();
    return 0;
}

}  // namespace Engine::App
