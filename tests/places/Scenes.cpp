#include "core/events/EventCenter.h"
#include "support/driver/Place.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

const Place launch("launch", "the first scene, without the login panel that covers it", [] {
    Play::StartGame();
    Travel::WaitForScene("Login");
    Raise(GameEventType::LoginView_CloseLoginViewMediator);
    Play::Wait(4);  // until the tip about the server has gone
});

const Place match("match", "the scene of a level", [] {
    Play::StartGame();
    Travel::ThroughLogin();
    Travel::ToMatch();
});

}  // namespace
}  // namespace Game
