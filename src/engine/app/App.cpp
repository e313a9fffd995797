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

void QuitWhenDue(const AppOptions& options) {
    if (options.quitAfter && Clock::GameTime() + Clock::Tolerance >= *options.quitAfter) Quit();
}

void RunHeadless(const AppOptions& options) {
    while (!Lifecycle::HasQuit()) {
        Frame::RunDue();
        QuitWhenDue(options);
    }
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
        frames = Clock::IsVirtual() ? 1 : pacer.FramesDue(stopwatch.Seconds());
        stopwatch.Restart();
    }
}

bool Play(const AppOptions& options, void (*start)()) {
    if (!BeginRun(options) || !Folders::ClaimData()) return false;
    Settings::Load(Folders::Data() + "/settings.json", options.settingsPrefix);
    Window* window = options.headless ? nullptr : Window::Open(std::string(Product::Name()), options.size);
    if ((!window && !options.headless) || !Guard(start)) return false;
    if (window) {
        RunInWindow(*window, options);
    } else {
        RunHeadless(options);
    }
    return true;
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
    const bool played = Play(options, start);
    EndRun();
    return played ? 0 : 1;
}

}  // namespace Engine::App
