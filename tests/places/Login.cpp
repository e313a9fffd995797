/*
 * Stops at successive moments of the login panel, with later places replaying an earlier one
 * through Visit and then going on from there.
 */
#include "core/events/EventCenter.h"
#include "support/driver/Place.h"

namespace Game {
namespace {

const Place opening("login-opening", "the first moment of the login panel; --after shows the logo and the slide", [] {
    Play::StartGame();
    Play::WaitFor("m_loadingbar");
});

// The 2.2 seconds count from the moment the loading bar appears, where opening ends.
const Place login("login", "the login panel while the garden loads", [] {
    opening.Visit();
    Play::Wait(2.2);
});

const Place start("login-start", "the login panel with its start button", [] {
    Play::StartGame();
    Play::WaitFor("btn_startGame");
    Play::Wait(1.1);
});

// Raises the event itself, so no newer version has to exist.
const Place prompt("update-prompt", "the prompt of a version that cannot go on", [] {
    start.Visit();
    Raise(GameEventType::LoginView_ShowNewVersionTips, "2.0.0");
    Play::Wait(0.5);
});

}  // namespace
}  // namespace Game
