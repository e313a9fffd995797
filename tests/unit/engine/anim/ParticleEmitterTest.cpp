/*
 * Checks how many particles an emitter gives off, when it counts as stopped and what it does then.
 * Make builds an emitter with a second one below it from markup, and a HookProbe on the same
 * object writes the hooks it receives into a journal. Tests then run frames and read either the
 * living particles or, through HeardStop, the stop notices in that journal.
 */
#include "engine/anim/ParticleEmitter.h"

#include "engine/base/Random.h"
#include "engine/scene/ObjectPlan.h"
#include "engine/scene/Scenes.h"
#include "support/EngineTest.h"
#include "support/HookProbe.h"
#include "support/TestAssets.h"

namespace Engine {
namespace {

class ParticleEmitterTest : public EngineTest {
protected:
    ~ParticleEmitterTest() override { NewRun(); }  // the last hooks still write to the journal

    Ref<ParticleEmitter> Make(std::string_view attributes, std::string_view below = "") {
        DataReport report;
        const auto xml =
            fmt::format("<object><particles {}/><object><particles {}/></object></object>", attributes, below);
        // The object is built asleep and woken only after the probe has been added, so that the
        // probe is in place before the emitter starts.
        const auto object = ObjectPlan::ReadObject(TestAssets::Xml(xml), report, Reading::Load).BuildAsleep(nullptr);
        report.ThrowIfFaulty();
        object->Add<HookProbe>(journal_);
        object->SetActive(true);
        return object->Find<ParticleEmitter>();
    }
    // Empties the journal as it looks, so each call answers only for the time since the one
    // before.
    bool HeardStop() { return std::exchange(journal_, {}).find("stopped") != std::string::npos; }

    std::string journal_;
};

TEST_F(ParticleEmitterTest, GivesOffWhatIsAuthored) {
    struct Case {
        const char* attributes;
        int frames;
        std::size_t alive;
    };
    // The loop of 0.5 s bursts at 0, 0.5 and 1 s, which makes 15 in 61 frames. Without a loop, 20
    // a second stop at 20 although 200 frames run. The prewarmed loop shows 10 times 2.05
    // particles, rounded down to 20, in its first frame.
    for (const auto& [attributes, frames, alive] : {
             Case{R"(burst="5")", 1, 5},
             Case{R"(burst="5" delay="0.5")", 30, 0},
             Case{R"(burst="5" life="9" duration="0.5" loop="true")", 61, 15},
             Case{R"(perSecond="20" life="9")", 200, 20},
             Case{R"(perSecond="600" most="7")", 30, 7},
             Case{R"(perSecond="10" life="2.05" loop="true" prewarm="true")", 1, 20},
             Case{R"(burst="5" play="false")", 1, 0},
         }) {
        const auto emitter = Make(attributes);
        RunFrames(frames);
        EXPECT_EQ(emitter->Particles().size(), alive) << attributes;
    }
}

TEST_F(ParticleEmitterTest, TheStopNoticeComesOncePerPlayAfterTheLastParticleBelow) {
    // The upper particle is gone after 0.1 s, but the lower one lives about a second, and the
    // notice has to wait for it.
    const auto emitter = Make(R"(burst="1" duration="0" life="0.1" whenStopped="notify")", R"(burst="1" duration="0")");
    for (int play = 0; play < 2; ++play) {
        RunFrames(60);
        EXPECT_TRUE(emitter->IsPlaying());
        EXPECT_FALSE(HeardStop());
        RunFrames(2);
        EXPECT_TRUE(HeardStop());
        RunFrames(10);
        EXPECT_FALSE(HeardStop() || emitter->IsPlaying());
        // Play must restart the lower emitter as well, or the second notice would come too early
        // for the checks above.
        emitter->Play();
    }
}

TEST_F(ParticleEmitterTest, StoppedOnesLiveOutAndDeactivatedOnesEndSilently) {
    const char* endless = R"(perSecond="60" loop="true" whenStopped="notify")";
    const auto emitter = Make(endless, endless);
    RunFrames(10);
    emitter->Owner().SetActive(false);
    RunFrames(100);
    EXPECT_TRUE(emitter->Particles().empty());
    EXPECT_FALSE(HeardStop());

    // The emitter starts afresh when woken. One particle a frame gives the 10 that are still alive
    // 40 frames after Stop, and 62 frames after it the last has gone and the notice is due.
    emitter->Owner().SetActive(true);
    RunFrames(10);
    emitter->Stop();
    RunFrames(40);
    EXPECT_EQ(emitter->Particles().size(), 10);
    RunFrames(22);
    EXPECT_TRUE(HeardStop());
}

TEST_F(ParticleEmitterTest, OneWithoutParticlesRunsItsStopActionInTheNextStep) {
    const auto destroyed = Make(R"(whenStopped="destroy")"), deactivated = Make(R"(whenStopped="deactivate")");
    RunFrames();
    EXPECT_FALSE(destroyed);
    EXPECT_FALSE(deactivated->Owner().IsActive());
}

// The jump to 10 happens before the first frame and must leave no trail. The step from 10 to 11
// then gives four particles a quarter of a unit apart, each keeping the place where it was given
// off.
TEST_F(ParticleEmitterTest, ATrailIsSpreadAlongTheWayFromWhereTheEffectWasPut) {
    const auto emitter = Make(R"(perUnit="4" leftBehind="true" loop="true")");
    emitter->Owner().SetPosition({10, 0, 0});
    RunFrames();
    emitter->Owner().SetPosition({11, 0, 0});
    RunFrames();
    std::vector<float> places;
    for (const Particle& particle : emitter->Particles()) places.push_back(particle.emitterToWorld.origin.x);
    EXPECT_EQ(places, (std::vector<float>{10.25, 10.5, 10.75, 11}));
}

TEST_F(ParticleEmitterTest, IsTheSameInEveryRunAndLeavesTheRulesStreamAlone) {
    std::string dumps[2];
    for (std::string& dump : dumps) {
        NewRun();
        const auto rules = Random::Rules().State();
        // The ranges for life and speed make the emitter draw random numbers; it must take them
        // from another stream than the rules, whose state is compared below.
        Make(R"(perSecond="30" life="1 2" speed="1 3")");
        RunFrames(20);
        Scenes::Dump(dump);
        EXPECT_EQ(Random::Rules().State(), rules);
    }
    EXPECT_EQ(dumps[0], dumps[1]);
}

}  // namespace
}  // namespace Engine
