#include "support/driver/Play.h"

#include <fmt/core.h>

#include <stdexcept>

#include "engine/app/Lifecycle.h"
#include "engine/app/Screen.h"
#include "engine/base/Clock.h"
#include "engine/base/Task.h"
#include "engine/input/Input.h"
#include "engine/io/Device.h"
#include "main/Game.h"
#include "support/driver/FrameWatch.h"
#include "support/driver/Sandbox.h"
#include "support/driver/Tutorial.h"

namespace Engine::Play {
namespace {

using Kind = Sandbox::Touch::Kind;

void Note(Kind kind, Vec2 point) {
    Sandbox::Current().touches.push_back({kind, point, Clock::GameTime()});
}

}  // namespace

void StartGame() {
    Game::StartGame();
    Game::Tutorial::OnGameStarted();
}

bool IsEnglish() {
    return Device::Language() == SystemLanguage::English;
}

void Frames(int count) {
    for (int i = 0; i < count; ++i) FrameWatch::RunFrame();
}

void Wait(double seconds) {
    Frames(static_cast<int>(Clock::FramesIn(seconds)));
}

void WaitUntil(std::string_view what, const std::function<bool()>& condition, double limit) {
    for (auto left = Clock::FramesIn(limit); !condition(); Frames()) {
        if (left-- > 0) continue;
        std::string tasks;
        Tasks::Dump(tasks);
        throw std::runtime_error(fmt::format("Waited {} s in vain for {}. These wait too:\n{}", limit, what, tasks));
    }
}

void TouchDown(Vec2 point, int finger) {
    Note(Kind::Down, point);
    Input::PutTouchDown(Screen::FlipY(point), finger);
    Frames();
}

void TouchMove(Vec2 point, int finger) {
    Note(Kind::Move, point);
    Input::PutTouchMove(Screen::FlipY(point), finger);
    Frames();
}

void TouchUp(Vec2 point, int finger) {
    Note(Kind::Up, point);
    Input::PutTouchUp(Screen::FlipY(point), finger);
    Frames();
}

void Drag(Vec2 from, Vec2 to, double seconds) {
    TouchDown(from);
    const auto steps = Clock::FramesIn(seconds);
    for (int step = 1; step <= steps; ++step) {
        TouchMove(Lerp(from, to, static_cast<float>(step) / static_cast<float>(steps)));
    }
    TouchUp(to);
}

void Pinch(Vec2 centre, float fromDistance, float toDistance, double seconds) {
    Vec2 half{fromDistance / 2, 0};
    TouchDown(centre - half, 0);
    TouchDown(centre + half, 1);
    const auto steps = Clock::FramesIn(seconds);
    for (int step = 1; step <= steps; ++step) {
        half.x = Lerp(fromDistance, toDistance, static_cast<float>(step) / static_cast<float>(steps)) / 2;
        Input::PutTouchMove(Screen::FlipY(centre - half), 0);
        TouchMove(centre + half, 1);
    }
    TouchUp(centre + half, 1);
    TouchUp(centre - half, 0);
}

void Pause(double seconds) {
    Lifecycle::Pause();
    Clock::Skip(seconds);
    Lifecycle::Resume();
    Frames();
}

void Restart(Ending ending, double secondsAway, const std::function<void()>& prepare) {
    if (ending == Ending::Quit) {
        Lifecycle::RequestQuit();
        Frames();
    }
    const double back = Clock::UtcMilliseconds() + secondsAway * 1000;
    const auto device = Device::Override();
    Sandbox::Current().NewRun();
    Clock::SetVirtualUtc(back);
    Device::Override() = device;
    if (prepare) prepare();
    StartGame();
}

void PressBack() {
    Input::PutKey(Key::Back);
    Frames();
}

}  // namespace Engine::Play
