#include "core/events/EventCenter.h"
#include "support/driver/Place.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

const Place launch("launch", "the first scene, without the login panel that covers it", [] {
    Play::StartGame();
    Travel::WaitForScene("Login");
    EventCenter::Instance().TriggerEvent(GameEventType::LoginView_CloseLoginViewMediator);
});

const Place home("main", "the home world", [] {
    Play::StartGame();
    Travel::ToMain();
});

const Place match("match", "the scene of a level", [] {
    Play::StartGame();
    Travel::ToMain();
    Travel::ToMatch();
});

}  // namespace
}  // namespace Game
