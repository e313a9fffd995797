#include "Costs.h"
#include "Figure.h"
#include "core/events/EventCenter.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"

namespace Game {
namespace {

/// Every opening builds the group's other styles anew. The argument is an option of the group.
void StylePanelOpens(benchmark::State& state) {
    const Sandbox sandbox;
    Garden::Enter(Garden::AllRestored);
    Play::Wait(2);
    const auto open = [option = static_cast<int>(state.range(0))] {
        Raise(GameEventType::Facility_BuildBuildingMediator, option, 0, false, false);
    };
    const auto close = [] {
        Raise(GameEventType::Facility_CloseBuildingMediator);
        Play::Frames(2);
    };
    Costs::OpeningFrame(state, open, close);
}
BENCHMARK(StylePanelOpens)->Arg(4030150)->Arg(4030170);
const Figure trees("opening the style panel on the fruit trees", Milliseconds("StylePanelOpens/4030150"), AtMost(4));
const Figure mills("opening the style panel on the windmill", Milliseconds("StylePanelOpens/4030170"), AtMost(4));

}  // namespace
}  // namespace Game
