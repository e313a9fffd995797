/*
 * Checks path finding over a named graph and the running of behaviour trees. Both are built from
 * XML by Make, as scene objects, and advanced by running frames. Seeker answers come back through
 * a callback in a later frame, and a tree is judged by how often its Counter leaf has ticked.
 */
#include <gmock/gmock.h>

#include "engine/ai/BehaviourTree.h"
#include "engine/ai/Seeker.h"
#include "engine/scene/ObjectPlan.h"
#include "support/EngineTest.h"
#include "support/TestAssets.h"

namespace Engine {
namespace {

using testing::HasSubstr;

Ref<SceneObject> Make(std::string_view xml) {
    DataReport report;
    // Faults are gathered in the report, so it has to be checked before anything is built from the
    // plan.
    const ObjectPlan plan = ObjectPlan::ReadObject(TestAssets::Xml(xml), report, Reading::Load);
    report.ThrowIfFaulty();
    const Ref<SceneObject> object = plan.BuildAsleep(nullptr);
    object->SetActive(true);
    return object;
}

class SeekerTest : public EngineTest {
protected:
    SeekerTest() { seeker_->LimitTo("paths"); }

    void Request(Vec2 start, Vec2 end) {
        seeker_->Request(start, end, Bind(scope_, [this](Seeker::Path path) { answers_.push_back(path); }));
    }
    Seeker::Path Ask(Vec2 start, Vec2 end) {
        Request(start, end);
        RunFrames();
        // Throws if no answer came, so a silent seeker fails the test instead of giving an empty
        // path.
        return std::exchange(answers_, {}).at(0);
    }

    // The way over "far" has the fewest points, and the other is the shortest.
    Ref<SceneObject> graph_ = Make(R"(<object>
        <graph name="paths"><way points="a far z"/><way points="a b c z"/><way points="island"/></graph>
        <object name="a"/><object name="far" position="1 -9"/><object name="z" position="9 0"/>
        <object name="b" position="3 2"/><object name="c" position="6 2"/><object name="island" position="0 20"/>
    </object>)");
    Ref<Seeker> seeker_ = Make("<object><seeker/></object>")->Find<Seeker>();
    std::vector<Seeker::Path> answers_;
};

TEST_F(SeekerTest, FindsTheShortestWayOrSaysWhyNot) {
    // Each end joins the graph at its nearest point, here z and a. The way over b and c is about
    // 10.2 long against 21.1 over far, although it has more points.
    EXPECT_EQ(Ask({10, 1}, {-1, 0}).points, (std::vector<Vec2>{{10, 1}, {9, 0}, {6, 2}, {3, 2}, {0, 0}, {-1, 0}}));
    EXPECT_EQ(Ask({1, 0}, {0, 1}).points, (std::vector<Vec2>{{1, 0}, {0, 0}, {0, 1}}));
    EXPECT_THAT(Ask({0, 0}, {0, 19}).error, HasSubstr("no way"));

    // A second graph of the same name takes over while it lives. It has a single point, so both
    // ends join there and a way exists; once it is destroyed, the older graph answers again.
    const auto newer = Make("<object><graph name='paths'><way points='p'/></graph><object name='p'/></object>");
    EXPECT_EQ(Ask({0, 0}, {0, 19}).error, "");
    newer->DestroyNow();
    EXPECT_THAT(Ask({0, 0}, {0, 19}).error, HasSubstr("no way"));
    graph_->DestroyNow();
    EXPECT_THAT(Ask({0, 0}, {9, 0}).error, HasSubstr("no graph"));
}

TEST_F(SeekerTest, OnlyTheLastRequestIsAnsweredAndNeverInsideTheCall) {
    Request({0, 0}, {3, 2});
    Request({0, 0}, {9, 1});
    EXPECT_TRUE(answers_.empty());
    // Several frames, so that a late answer to the first request would be noticed.
    RunFrames(3);
    ASSERT_EQ(answers_.size(), 1u);
    EXPECT_EQ(answers_[0].points.back(), (Vec2{9, 1}));
}

struct Counter : TreeNode {
    void OnStart() override { ++starts; }
    NodeStatus OnTick() override { return ++ticks, NodeStatus::Success; }

    int starts = 0, ticks = 0;
};

using TreeTest = EngineTest;

TEST_F(TreeTest, AVariableActsAtOnceAndAWaitThatWasPassedByBeginsAnew) {
    NodeKinds::Register<Counter>("Counter");
    const auto tree = Make(R"(<object><tree>
        <variable name="mood" value="2"/>
        <selector>
          <sequence><if variable="asleep"/><hold/></sequence>
          <sequence><if variable="mood" is="2"/><wait seconds="1" first="0.5"/><Counter/></sequence>
        </selector>
    </tree></object>)")
                          ->Find<BehaviourTree>();
    const Ref<Counter> counter = tree->FindNode<Counter>();
    // The comma runs the time first and reads the count afterwards.
    const auto ticksAfter = [&](double seconds) { return RunSeconds(seconds), counter->ticks; };

    // The first wait takes 0.5 seconds, so the counter ticks at 0.5, and the next is due at 1.5.
    // At 1.4 the wait has run 0.9 of its second when asleep cuts in. Had it resumed later, a tick
    // would come after 0.1 seconds; beginning anew, it comes between 0.9 and 1.1.
    EXPECT_EQ(ticksAfter(0.4), 0);
    EXPECT_EQ(ticksAfter(1), 1);
    tree->Set("asleep", true);
    EXPECT_EQ(ticksAfter(3), 1);
    tree->Set("asleep", false);
    EXPECT_EQ(ticksAfter(0.9), 1);
    EXPECT_EQ(ticksAfter(0.2), 2);
    tree->Set("mood", 3);
    EXPECT_EQ(ticksAfter(3), 2);
    EXPECT_EQ(counter->starts, 1);
}

TEST_F(TreeTest, AMalformedOneIsRefused) {
    // No root, two roots, a child under a leaf, an unregistered kind, and a comparison with x.
    for (const char* nodes :
         {"", "<hold/><hold/>", "<hold><hold/></hold>", "<Unknown/>", "<if variable='a' is='x'/>"}) {
        EXPECT_THROW(Make(fmt::format("<object><tree>{}</tree></object>", nodes)), FormatError) << nodes;
    }
}

}  // namespace
}  // namespace Engine
