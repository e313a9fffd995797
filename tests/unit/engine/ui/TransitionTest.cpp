#include "UiTest.h"

namespace Engine::UI {
namespace {

class Transitions : public UiTest {
protected:
    const Ref<Component> panel_ = Show(R"(<panel><graph name="box" y="50"/>
        <transition name="slide">
          <tween what="box" x="0 30" time="0.3" ease="Linear"/>
          <tween what="box" y="~+10 ~" at="0.2" time="0.1" ease="Linear"/>
          <set what="box" at="0.1" greyed="true"/>
        </transition>
        <transition name="empty"/>
        <transition name="instant"><set what="box" alpha="0.5"/></transition></panel>)");
    const Ref<Widget> box_ = panel_->Child("box");
    const Ref<Transition> slide_ = panel_->GetTransition("slide");
};

TEST_F(Transitions, PlayTheirStretchAndCallBackOnceInTheLastFrame) {
    const struct {
        PlayOptions options;
        int frames;
        float first, afterSixFrames, last;
    } cases[] = {
        {{}, 18, 0, 10, 30},
        {{.reversed = true}, 18, 30, 20, 0},
        {{.times = 2}, 36, 0, 10, 30},
        {{.delay = 0.5}, 48, 0, 0, 30},
        {{.from = 0.05, .to = 0.25}, 12, 5, 15, 25},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(&test - cases);
        slide_->Play(Note("done"), test.options);
        EXPECT_NEAR(box_->X(), test.first, 1e-3);
        RunFrames(6);
        EXPECT_NEAR(box_->X(), test.afterSixFrames, 1e-3);
        RunFrames(test.frames - 7);
        EXPECT_TRUE(slide_->IsPlaying());
        RunFrames();
        EXPECT_NEAR(box_->X(), test.last, 1e-3);
        EXPECT_FALSE(slide_->IsPlaying());
        RunFrames(5);
        EXPECT_THAT(TakeDiary(), ElementsAre("done"));
    }
}

TEST_F(Transitions, LateStepsHoldTheirStartAndJumpsAreUndoneInReverse) {
    slide_->Play();
    EXPECT_EQ(box_->Y(), 60);
    EXPECT_FALSE(box_->IsGreyed());
    RunSeconds(0.3);
    EXPECT_EQ(box_->Y(), 50);
    EXPECT_TRUE(box_->IsGreyed());
    slide_->Play({}, {.reversed = true});
    RunSeconds(0.3);
    EXPECT_FALSE(box_->IsGreyed());
}

TEST_F(Transitions, WhatGoesOnForEverMovesInFewerFramesWhileItIsSlow) {
    const auto panel = Show(R"(<panel><graph name="cloud"/><transition name="drift">
        <tween what="cloud" x="0 6 60" time="1.95" ease="Linear"/></transition></panel>)");
    const auto cloud = panel->Child("cloud");
    const auto stepsInSixteenFrames = [&] {
        int steps = 0;
        for (int frame = 0; frame < 16; ++frame) {
            const float last = cloud->X();
            RunFrames();
            steps += cloud->X() != last;
        }
        return steps;
    };
    const auto drift = panel->GetTransition("drift");
    drift->Play();
    EXPECT_EQ(stepsInSixteenFrames(), 16);
    drift->Play({}, {.times = ForEver});
    EXPECT_EQ(stepsInSixteenFrames(), 4);
    RunFrames(48);  // the fast part has begun
    EXPECT_EQ(stepsInSixteenFrames(), 16);

    drift->Play({}, {.times = ForEver});
    for (int round = 0; round < 4; ++round) {
        RunFrames(117);
        EXPECT_LT(cloud->X(), 1) << "it begins its next round late";
    }
}

TEST_F(Transitions, WithNothingToPlayCallBackInsideTheCall) {
    for (const char* name : {"missing", "empty", "instant"}) {
        Play(panel_->GetTransition(name), Note(name), {.times = ForEver});
        EXPECT_THAT(TakeDiary(), ElementsAre(name));
    }
    EXPECT_EQ(box_->Alpha(), 0.5f);
    RunFrames(3);
    EXPECT_THAT(TakeDiary(), IsEmpty());
}

TEST_F(Transitions, AStoppedOrReplacedPlayCallsBackInsideThatCall) {
    slide_->Play(Note("first"));
    RunFrames(3);
    slide_->Play(Note("second"), {.times = ForEver});
    EXPECT_THAT(TakeDiary(), ElementsAre("first"));
    RunFrames(18 * 3 + 6);
    EXPECT_NEAR(box_->X(), 10, 1e-3);
    slide_->Stop();
    slide_->Stop();
    EXPECT_EQ(box_->X(), 30);
    RunSeconds(1);
    EXPECT_THAT(TakeDiary(), ElementsAre("second"));
}

TEST_F(Transitions, ACompletionMayPlayAgainOrDisposeThePanel) {
    int plays = 0, ends = 0;
    Delegate<> again;
    again = Bind(scope_, [&] {
        if (++ends < 4) ++plays, slide_->Play(again);
    });
    ++plays, slide_->Play(again);
    RunFrames(18);
    EXPECT_EQ(ends, 1);
    slide_->Play(Note("from outside"));
    RunSeconds(2);
    EXPECT_EQ(ends, plays);
    EXPECT_THAT(TakeDiary(), ElementsAre("from outside"));

    slide_->Play(Bind(panel_, &Widget::Dispose));
    slide_->Play(Note("too late"));
    RunSeconds(1);
    EXPECT_FALSE(panel_);
    EXPECT_THAT(TakeDiary(), IsEmpty());
}

}  // namespace
}  // namespace Engine::UI
