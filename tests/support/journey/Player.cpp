/*
 * Plays the game one look at a time. Step lets Act deal with the front screen, waits a glance and
 * looks again. Act asks Goals for what is due, and falls back on the table in Screens when there
 * is no goal or the goal has no stop for that screen. ReturnToGarden runs a like loop without
 * goals. Both rest on front_ and frontSince_, which Look keeps, so IsAtRest judges the screen by
 * the last look.
 */
#include "support/journey/Player.h"

#include <fmt/core.h>

#include <algorithm>
#include <stdexcept>

#include "engine/app/Lifecycle.h"
#include "engine/app/Screen.h"
#include "engine/base/Clock.h"
#include "support/driver/Play.h"
#include "support/driver/Sandbox.h"
#include "support/driver/Tutorial.h"
#include "support/journey/Goals.h"
#include "support/journey/Screens.h"
#include "support/journey/Sight.h"

namespace Game {
namespace {

/// Seconds: between two looks, to take in a new screen, and to see that nothing more follows in the garden.
constexpr double Glance = 0.2, TakeIn = 0.35, Settle = 1.2;
constexpr double LongestWayBack = 600;

}  // namespace

// Seed 30, for one, sets all four: 30 % 7 is 2, so finales are skipped; 30 % 5 is 0, so boxes
// wait; it is even, so the later task goes first; and 30 % 3 is 0, the first way of thanking.
void Habits::TakeSeed(int newSeed) {
    seed = newSeed;
    skipsFinales = newSeed % 7 == 2;
    leavesBoxes = newSeed % 5 == 0;
    goesBackwards = newSeed % 2 == 0;
    thanks = newSeed % 3;
}

void Player::Step() {
    const std::size_t touches = Sandbox::Current().touches.size();
    Act(/*hasGoals=*/true);
    if (habits.fumbles && Sandbox::Current().touches.size() > touches && OneIn(3)) {
        Play::Frames(memory.random.Range(0, 12));
        Play::Tap(Sandbox::Current().touches.back().point);
    }
    if (habits.fumbles && OneIn(6)) Fumble();
    Play::Wait(Glance);
    Look();
}

void Player::ReturnToGarden() {
    const double giveUp = Clock::GameTime() + LongestWayBack;
    // Makes the next look count as a new screen, so that the garden has to stay in front for the
    // full Settle once more.
    front_.clear();
    for (Look(); !IsAtRest(); Look()) {
        if (Lifecycle::HasQuit()) throw std::runtime_error("The game has quit on the way back to the garden");
        if (Clock::GameTime() > giveUp) throw std::runtime_error("No way leads back to the garden from " + front_);
        Act(/*hasGoals=*/false);
        Play::Wait(Glance);
    }
}

bool Player::IsAtRest() const {
    return front_ == Sight::Garden && SecondsInFront() >= Settle && Tutorial::Step() == 0 &&
           Sight::CanReach("m_levelBtn") && Sight::CanReach("m_taskBtn");
}

bool Player::HasNothingToDo() const {
    return IsAtRest() && !Goals::FirstDue(*this);
}

std::string Player::Describe() const {
    return fmt::format("It wanted to {}, with {} in front", goal_.empty() ? "rest" : goal_,
                       front_.empty() ? "nothing" : front_);
}

bool Player::HasSeen(std::string_view screen) const {
    return memory.seenScreens[Screens::IndexOf(screen)];
}

void Player::WaitFor(double seconds) {
    ++memory.waits;
    memory.secondsWaited += seconds;
    Play::Pause(seconds);
}

void Player::Look() {
    const std::string front = Sight::FrontScreen();
    // A restart sets the clock back.
    if (std::exchange(front_, front) != front || SecondsInFront() < 0) frontSince_ = Clock::GameTime();
}

double Player::SecondsInFront() const {
    return Clock::GameTime() - frontSince_;
}

void Player::Act(bool hasGoals) {
    Look();
    // With a look every 0.2 s, a screen first seen at 0 s is still too new at 0.2 s and is dealt
    // with at 0.4 s.
    if (front_.empty() || SecondsInFront() < TakeIn) return;
    if (front_ != Sight::Finger) memory.seenScreens.set(Screens::IndexOf(front_));
    if (front_ == Sight::Garden && !IsAtRest()) return;

    const Goals::Goal* goal = hasGoals ? Goals::FirstDue(*this) : nullptr;
    goal_ = goal ? goal->name : "";
    if (goal) {
        const auto stop = std::ranges::find(goal->stops, front_, &Goals::Stop::screen);
        if (stop != goal->stops.end()) return stop->act(*this);
    }
    Screens::Handle(front_, *this);
}

void Player::Fumble() {
    Play::Frames(memory.random.Range(0, 12));
    const Vec2 point = Screen::Size() * Vec2{memory.random.Float(), memory.random.Float()};
    OneIn(3) ? Play::DoubleTap(point) : Play::Tap(point);
}

}  // namespace Game
