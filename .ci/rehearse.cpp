// rehearse WxH PACE: plays from the title screen to a passed level 1 without a window, and prints its touches as a
// script for xdotool. With the same seed and size the real game goes the same way. Every pause between two touches
// becomes PACE times as long and a second longer, so all touches are made where the game waits for the player.

#include <fmt/core.h>

#include <cmath>
#include <cstdlib>

#include "engine/app/AppOptions.h"
#include "engine/base/Guard.h"
#include "support/driver/Play.h"
#include "support/driver/Sandbox.h"
#include "support/driver/Stories.h"
#include "support/driver/Travel.h"
#include "support/driver/Tutorial.h"
#include "support/robot/Robot.h"

namespace Game {
namespace {

/// The search for a hint draws a random number, so the rehearsal must always wait for it, as the slower replay does.
constexpr double UntilHint = 4.5;
constexpr double Look = 1.5;

void SkipStory() {
    Play::WaitFor("m_bottomView");
    Play::Wait(Look);
    Play::Press("m_skipBtn");
    Play::WaitUntil("the story to end", [] { return !Stories::IsPlaying(); });
}

void FollowChain() {
    Tutorial::WaitForStep();
    Tutorial::Follow();
}

void PlayFirstMinutes() {
    Tutorial::SwitchOn();
    Play::StartGame();
    Travel::ThroughLoginAsNewPlayer();
    SkipStory();
    FollowChain();  // to the first task
    Play::WaitFor("BuildingMediator");
    Stories::ChooseStyle();
    SkipStory();
    FollowChain();  // into the level
    Travel::WaitForDoors();

    Robot robot;
    robot.onMove = [](const BoardView&, Move) { Play::Wait(UntilHint); };
    if (!robot.PlayLevel().passed) throw std::runtime_error("The robot did not pass level 1");
    Robot::GoHome();
}

void PrintScript(const std::vector<Sandbox::Touch>& touches, double pace) {
    using Kind = Sandbox::Touch::Kind;
    constexpr double Beat = 0.1;
    for (double before = 0; const auto& [kind, point, time] : touches) {
        const double pause = (time - std::exchange(before, time)) * pace;
        fmt::print("sleep {:.2f}\n", pause + (kind == Kind::Down ? 1 : kind == Kind::Up ? Beat : 0));
        fmt::print("mousemove --window $1 {} {}\n", std::lround(point.x), std::lround(point.y));
        if (kind != Kind::Move) fmt::print("{} 1\nsleep {}\n", kind == Kind::Down ? "mousedown" : "mouseup", Beat);
    }
}

}  // namespace
}  // namespace Game

int main(int count, char** arguments) {
    const auto size = count == 3 ? Engine::ParseSize(arguments[1]) : std::nullopt;
    if (!size) return 2;
    const Engine::Sandbox sandbox({.size = *size});
    if (!Engine::Guard(Game::PlayFirstMinutes)) return 1;
    Game::PrintScript(sandbox.touches, std::atof(arguments[2]));
}
