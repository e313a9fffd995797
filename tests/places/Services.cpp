#include "core/events/EventCenter.h"
#include "engine/io/Settings.h"
#include "engine/services/Purchases.h"
#include "support/driver/Place.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

void EnterGarden() {
    Play::StartGame();
    Travel::ToMain();
    EventCenter::Instance().TriggerEvent(GameEventType::Ad_InitAdData);
}

const Place adCard("ad-card", "the card that stands in for an ad", [] {
    EnterGarden();
    EventCenter::Instance().TriggerEvent(GameEventType::Ad_StartToWatchADs, ADType::RewardGold, 0);
    Play::Wait(2.1);
});

const Place testPurchase("test-purchase", "the box that stands in for the store", [] {
    Settings::Set("purchases.standin", "test");
    EnterGarden();
    Service<Purchases>().Initialise({"garden.gold.small"});
    Service<Purchases>().Buy("garden.gold.small");
    Play::Wait(0.5);
});

}  // namespace
}  // namespace Game
