/*
 * Times three moments of the shops: the frame that opens the shop, a frame while it stands still,
 * and the first frame after a day away with the room store open. Each benchmark enters the garden
 * through the login first and raises events to open its view.
 */
#include "Costs.h"
#include "Figure.h"
#include "core/events/EventCenter.h"
#include "engine/app/Lifecycle.h"
#include "engine/app/Snapshot.h"
#include "engine/base/Clock.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

void EnterGarden() {
    Play::StartGame();
    Travel::ThroughLogin();
    Play::Wait(2);
}

void OpenShop() {
    Raise(GameEventType::Shop_BuildShopWithOutMain, GoodsType::RechargeGoods);
}

void ShopOpens(benchmark::State& state) {
    const Sandbox sandbox;
    EnterGarden();
    Costs::OpeningFrame(state, OpenShop, [] { Raise(GameEventType::Shop_CloseShopMediatorWithOutMain); });
}
BENCHMARK(ShopOpens);
const Figure opening("the frame that opens the shop and fills both pages", Milliseconds("ShopOpens"), AtMost(5));

void ShopStill(benchmark::State& state) {
    const Sandbox sandbox;
    EnterGarden();
    OpenShop();
    Play::Wait(1);
    // Kept outside the loop so that the same batch is built anew for each frame.
    Batch batch;
    for (auto _ : state) {
        Play::Frames();
        Snapshot::Build(batch);
    }
}
BENCHMARK(ShopStill);
const Figure still("a frame of the still shop, with its quads", Milliseconds("ShopStill"), AtMost(0.3));

void RoomStoreAfterADay(benchmark::State& state) {
    const Sandbox sandbox;
    EnterGarden();
    Raise(GameEventType::UI_ShowRoomStoreView, true);
    Play::Wait(1);
    for (auto _ : state) {
        state.PauseTiming();
        // The order matters: the day has to pass between pause and resume for the game to come
        // back to a later time. Saving and skipping are untimed, so the figure holds just the
        // resume and the frame after it.
        Lifecycle::Pause();  // waits for the save
        Clock::Skip(86400);
        state.ResumeTiming();
        Lifecycle::Resume();
        Play::Frames();
    }
}
BENCHMARK(RoomStoreAfterADay)->Iterations(30);
const Figure afterADay("the first frame after a day's pause in the room store", Milliseconds("RoomStoreAfterADay"),
                       AtMost(5));

}  // namespace
}  // namespace Game
