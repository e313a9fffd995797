/*
 * Times how long four popups around a hard level take to open. All of them go through the same
 * preparation and the shared opening helper, which raises the event that builds the popup and
 * removes its mediator between rounds, untimed. The level info opens before the match is entered,
 * and the other three inside it.
 */
#include "Costs.h"
#include "Figure.h"
#include "core/events/EventCenter.h"
#include "core/module/Facade.h"
#include "match/MatchProxy.h"
#include "support/driver/Play.h"
#include "support/driver/SampleLevel.h"
#include "support/driver/Travel.h"
#include "userdata/PlayerMatchInfo.h"

namespace Game {
namespace {

using Event = GameEventType;

/// It has the most to show: clothes, the crown and the ad.
constexpr int HardLevel = 12;
// A fixed number, so the library doesn't choose its own for popups that are slow to close and
// reopen.
constexpr int Rounds = 100;

// The level number and the proxy's level must agree, and both are set before anyone travels into
// the match.
void ReachHardLevel() {
    Play::StartGame();
    Travel::ThroughLogin();
    PlayerMatchInfo::SetCurrentLevelIDByGM(HardLevel);
    MatchProxy::Find()->SetLevel(HardLevel, SampleLevel());
}

// The frames after the removal let it take effect before the next opening is timed.
void Close(const char* mediator) {
    Facade::Instance().RemoveMediator(mediator);
    Play::Frames();
}

// Its rows come a few frames after the panel, so those frames count too.
void LevelInfoOpens(benchmark::State& state) {
    const Sandbox sandbox;
    ReachHardLevel();
    // Five frames here and the one that the helper adds make six in the measured time.
    const auto open = [] {
        Raise(Event::Match_BuildMatchInfoMediator, MatchInfoType::Normal);
        Play::Frames(5);
    };
    Costs::OpeningFrame(state, open, [] { Close("MatchInfoMediator"); });
}
BENCHMARK(LevelInfoOpens)->Iterations(Rounds);

// The name must be that of the mediator that `build` brings up, or the popup would still be open
// when the next round starts. The lambdas refer to the parameters, which outlive the helper's
// call.
void PopupOpens(benchmark::State& state, GameEvent<> build, const char* mediator) {
    const Sandbox sandbox;
    ReachHardLevel();
    Travel::ToMatch();
    Costs::OpeningFrame(state, [&] { Raise(build); }, [&] { Close(mediator); });
}
// The macro takes a function with the state alone and reports it by its name, so each popup has a
// small function of its own that the figures below can name.
void BuyStepsOpens(benchmark::State& state) {
    PopupOpens(state, Event::Match_BuildMatchBuyStepsMediator, "MatchBuyStepsMediator");
}
void LevelExitOpens(benchmark::State& state) {
    PopupOpens(state, Event::Match_BuildMatchExitMediator, "MatchExitMediator");
}
void LevelResultOpens(benchmark::State& state) {
    PopupOpens(state, Event::Match_BuildMatchResultMediator, "MatchResultMediator");
}
BENCHMARK(BuyStepsOpens)->Iterations(Rounds);
BENCHMARK(LevelExitOpens)->Iterations(Rounds);
BENCHMARK(LevelResultOpens)->Iterations(Rounds);

const Figure info("opening the level-info popup with its rows", Milliseconds("LevelInfoOpens"), AtMost(5));
const Figure buySteps("opening the buy-steps popup", Milliseconds("BuyStepsOpens"), AtMost(5));
const Figure leaving("opening the exit popup", Milliseconds("LevelExitOpens"), AtMost(5));
const Figure result("opening the result popup, with its save", Milliseconds("LevelResultOpens"), AtMost(5));

}  // namespace
}  // namespace Game
