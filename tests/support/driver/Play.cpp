#include "support/driver/Play.h"

#include <fmt/core.h>

#include <stdexcept>

#include "engine/app/Frame.h"
#include "engine/app/Screen.h"
#include "engine/base/Clock.h"
#include "engine/input/Input.h"
#include "engine/io/Device.h"
#include "main/Game.h"

namespace Engine::Play {

void StartGame() {
    Game::StartGame();
}

bool IsEnglish() {
    return Device::Language() == SystemLanguage::English;
}

void Frames(int count) {
    for (int i = 0; i < count; ++i) Frame::Run();
}

void Wait(double seconds) {
    Frames(static_cast<int>(Clock::FramesIn(seconds)));
}

void WaitUntil(std::string_view what, const std::function<bool()>& condition, double limit) {
    for (auto left = Clock::FramesIn(limit); !condition(); Frames()) {
        if (left-- == 0) throw std::runtime_error(fmt::format("Waited {} s in vain for {}", limit, what));
    }
}

void TouchDown(Vec2 point) {
    Input::PutTouchDown(Screen::FlipY(point));
    Frames();
}

void TouchUp(Vec2 point) {
    Input::PutTouchUp(Screen::FlipY(point));
    Frames();
}

void Tap(Vec2 point) {
    TouchDown(point);
    TouchUp(point);
}

void Drag(Vec2 from, Vec2 to, double seconds) {
    TouchDown(from);
    const auto steps = Clock::FramesIn(seconds);
    for (int step = 1; step <= steps; ++step) {
        Input::PutTouchMove(Screen::FlipY(Lerp(from, to, static_cast<float>(step) / static_cast<float>(steps))));
        Frames();
    }
    TouchUp(to);
}

void PressBack() {
    Input::PutKey(Key::Back);
    Frames();
}

}  // namespace Engine::Play
