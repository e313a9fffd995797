#include "Costs.h"
#include "Figure.h"
#include "config/WardrobeTables.h"
#include "core/events/EventCenter.h"
#include "engine/assets/Bundle.h"
#include "engine/base/Random.h"
#include "engine/ui/Root.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "wardrobe/ClothesChangeHelper.h"

namespace Game {
namespace {

/// A heroine in the middle of the screen, in a started game.
ClothesView ShowHeroine() {
    const auto holder = UI::Make<UI::Graph>();
    holder->SetSortingOrder(1000);
    UI::Root::Instance().AddChild(holder);
    return ClothesChangeHelper::SetClothesView(holder, 80, {960, -900, 0});
}

void HeroineDresses(benchmark::State& state) {
    const Sandbox sandbox;
    Garden::Enter(0);
    const auto heroine = ShowHeroine().skeleton;
    const std::vector<int> outfits[] = {{10005, 10006, 10007, 10008, 10009}, {10023, 10024, 10025, 10026, 10027}};
    const int loaded = Bundle::LoadedAssetCount();
    int turn = 0;
    for (auto _ : state) ClothesChangeHelper::SetClothes(heroine, outfits[++turn % 2]);
    state.counters["loads"] = Bundle::LoadedAssetCount() - loaded;
}
BENCHMARK(HeroineDresses);
const Figure dressing("dressing the heroine in five pieces", Milliseconds("HeroineDresses"), AtMost(0.05));
const Figure loads("assets that dressing her loads", Counted("HeroineDresses", "loads"), AtMost(0));

/// Puts on piece after piece at random, so that the suits mix.
void HeroineBatches(benchmark::State& state) {
    const Sandbox sandbox;
    Garden::Enter(0);
    Play::Wait(3);
    const int without = Costs::Batches();
    const auto heroine = ShowHeroine().skeleton;
    std::vector<int> pieces;
    for (const auto& [id, row] : ClothesCfgManager::Instance().TableDataDict()) pieces.push_back(id);
    Random random(1);
    Outfit outfit;
    int most = 0;
    for (auto _ : state) {
        ClothesChangeHelper::PutOn(outfit, *random.Pick(pieces));
        ClothesChangeHelper::SetClothes(heroine, IdsOf(outfit));
        most = std::max(most, Costs::Batches() - without);
    }
    state.counters["batches"] = most;
}
BENCHMARK(HeroineBatches)->Iterations(500);
const Figure batches("batches of the heroine in any outfit", Counted("HeroineBatches", "batches"), AtMost(3));

void WardrobeOpens(benchmark::State& state) {
    const Sandbox sandbox;
    Garden::Enter(Garden::YardRestored);
    Play::Wait(2);
    Costs::OpeningFrame(state, GameEventType::UI_ShowClothesChangeView, GameEventType::UI_CloseClothesChangeView);
}
BENCHMARK(WardrobeOpens);
const Figure opening("opening the wardrobe", Milliseconds("WardrobeOpens"), AtMost(5));

}  // namespace
}  // namespace Game
