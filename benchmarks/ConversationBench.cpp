/*
 * Measures what a conversation with three portraits adds to the picture, in batches and in texture
 * memory. The costs are taken once, before the timed loop, as differences between the picture
 * before the conversation shows and after it has settled.
 */
#include "Costs.h"
#include "Figure.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "support/driver/Talk.h"

namespace Game {
namespace {

using namespace Garden;
using Talk::Portrait;

/// Against the picture of the story between two conversations, when the main view has gone already.
void ConversationOfThree(benchmark::State& state) {
    const Sandbox sandbox;
    Enter(YardRestored);
    Talk::Begin({{.talkRoleID = Hazel,
                  .dialogText = "6104001",
                  .roleList = {Portrait(Gardener, "gardener", 0), Portrait(Puff, "puff", 2),
                               Portrait(Hazel, "hazel", 4, "talk")}}});
    Play::Frames();
    const double megabytesBefore = Costs::TextureMegabytes();
    // The four seconds give the portraits time to appear, and the memory on the next line relies
    // on that wait too.
    state.counters["batches"] = Costs::BatchesAddedBy([] { Play::Wait(4); });
    state.counters["megabytes"] = Costs::TextureMegabytes() - megabytesBefore;
    for (auto _ : state) Play::Frames();
}
BENCHMARK(ConversationOfThree);
const Figure batches("batches that a conversation with three portraits adds", Counted("ConversationOfThree", "batches"),
                     AtMost(10));

}  // namespace
}  // namespace Game
