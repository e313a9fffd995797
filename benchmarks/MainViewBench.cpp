#include "Costs.h"
#include "Figure.h"
#include "core/events/EventCenter.h"
#include "core/ui/UIManager.h"
#include "engine/app/Frame.h"
#include "engine/ui/Widget.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

void ToGarden() {
    Play::StartGame();
    Travel::ThroughLogin();
    Play::Wait(5);
}

void BuildHud() {
    Raise(GameEventType::MainView_BuildMainViewMediator);
}

/// With its parked view, as on the way into a level.
void RemoveHud() {
    Raise(GameEventType::MainView_CloseMainViewMediator);
    UIManager::Instance().RemoverAllPaneViewCache();
    Frame::Run();
}

// The garden's own logic is in the figure too.
void StillHud(benchmark::State& state) {
    const Sandbox sandbox;
    ToGarden();
    RemoveHud();
    state.counters["batches"] = Costs::BatchesAddedBy([] {
        BuildHud();
        Play::Wait(2);  // both glints are showing
    });
    for (auto _ : state) Frame::Run();
}
BENCHMARK(StillHud)->Iterations(2000);  // fewer frames than the idle watch waits
const Figure still("a frame of the garden with a still main view", Milliseconds("StillHud"), AtMost(0.05));
const Figure batches("batches that the main view adds", Counted("StillHud", "batches"), AtMost(15));

void BuildingHud(benchmark::State& state) {
    const Sandbox sandbox;
    ToGarden();
    RemoveHud();
    Costs::OpeningFrame(state, BuildHud, RemoveHud);
}
BENCHMARK(BuildingHud)->Iterations(200);
const Figure building("building the main view", Milliseconds("BuildingHud"), AtMost(5));

void LanguageSwitch(benchmark::State& state) {
    const Sandbox sandbox;
    ToGarden();
    for (const char* button : {"m_characterBtn", "btn_set", "btn_languageType"}) {
        Play::Press(button);
        Play::Wait(0.5);
    }
    bool toChinese = false;
    for (auto _ : state) {
        toChinese = !toChinese;
        Play::Find(toChinese ? "btn_SelectChinese" : "btn_SelectEnglish")->Click();
        Frame::Run();
        benchmark::DoNotOptimize(Costs::Batches());  // which lays the new texts out
    }
}
BENCHMARK(LanguageSwitch)->Iterations(20);
const Figure language("a language switch with the menu open", Milliseconds("LanguageSwitch"), AtMost(16));

}  // namespace
}  // namespace Game
