/*
 * Runs coroutines as tasks on a host and checks in which frame, and in which order, they go on.
 * The small coroutines of the fixture note what they did together with the frame number, as in
 * "inner@1", and the tests compare these notes. A task ends early when it is stopped or when its
 * host or its own object goes away.
 */
#include "engine/base/Task.h"

#include <gmock/gmock.h>

#include <stdexcept>

#include "engine/base/Clock.h"
#include "support/EngineTest.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::MatchesRegex;

class TaskTest : public EngineTest {
protected:
    void Note(const std::string& what) { trace_.push_back(fmt::format("{}@{}", what, Clock::Frame())); }

    // The text is taken by value because the coroutine still needs it after the caller's argument
    // is gone.
    Task After(double seconds, std::string what) {
        co_await Seconds{seconds};
        Note(what);
    }
    Task Around(Task inner) {
        try {
            co_await std::move(inner);
            Note("outer");
        } catch (const std::exception& error) {
            Note(error.what());
        }
    }
    // Waits for a task that was started separately, through its handle, whereas Around takes the
    // inner task over.
    Task Follow(TaskHandle inner) {
        co_await inner;
        Note("outer");
    }
    Task Throw(bool waitFirst) {
        if (waitFirst) co_await NextFrame();
        throw std::runtime_error("thrown");
    }
    Task Nothing() { co_return; }
    Task Take(Operation<int> operation) {
        const std::optional<int> result = co_await operation;
        Note(result ? std::to_string(*result) : "none");
    }
    // Runs the action in the middle of a step, so that tests can start tasks or destroy the host
    // while a task is running.
    Task InFrame(Delegate<> action) {
        co_await NextFrame();
        action();
        Note("step finished");
        co_await NextFrame();
        Note("went on");
    }

    std::vector<std::string> trace_;
};

TEST_F(TaskTest, WaitsEndInTheFrameThatTheirLengthGivesAndInStartOrder) {
    // At 60 frames a second, waits begun in frame 1 end in frame 31 for 0.5 and in frame 7 for
    // 0.1f, which must not be rounded up for being slightly above 0.1. A negative wait ends in the
    // next frame. Within a frame the task started first goes first, so "went on" precedes
    // "negative" although its wait began later.
    StartTask(scope_, InFrame(Bind(scope_, [&] {
                  StartTask(scope_, After(0.5, "half"));
                  StartTask(scope_, After(0.1f, "tenth"));
                  StartTask(scope_, After(-1, "negative"));
              })));
    // Started before the first frame, so its 30 frames count from frame 1 and it also ends in
    // frame 31.
    StartTask(scope_, After(0.5, "between frames"));
    RunSeconds(1);
    EXPECT_THAT(trace_,
                ElementsAre("step finished@1", "went on@2", "negative@2", "tenth@7", "between frames@31", "half@31"));
}

TEST_F(TaskTest, TheOuterGoesOnRightAfterTheInnerAndGetsItsException) {
    StartTask(scope_, Around(Nothing()));
    StartTask(scope_, Around(Throw(false)));
    StartTask(scope_, Around(After(0, "inner")));
    StartTask(scope_, Around(Throw(true)));
    StartTask(scope_, Throw(true));
    RunFrames(3);
    // What doesn't wait finishes during StartTask, in frame 0. An outer task goes on in the same
    // frame as its inner one. The exception that nobody catches ends up as a single message.
    EXPECT_THAT(trace_, ElementsAre("outer@0", "thrown@0", "inner@1", "outer@1", "thrown@1"));
    EXPECT_EQ(TakeMessages("thrown"), 1);
}

TEST_F(TaskTest, StoppingInnerOrOuterEndsBoth) {
    for (const bool stopInner : {false, true}) {
        const TaskHandle inner = StartTask(scope_, After(0.1, "inner"));
        const TaskHandle outer = StartTask(scope_, Follow(inner));
        EXPECT_TRUE((stopInner ? inner : outer).Stop());
        EXPECT_FALSE(inner.IsRunning() || outer.IsRunning());
    }
    RunSeconds(1);
    EXPECT_THAT(trace_, IsEmpty());
    EXPECT_FALSE(TaskHandle().Stop());
}

TEST_F(TaskTest, ATaskThatDestroysItsHostFinishesItsStepAndEnds) {
    Own<Object> host = MakeOwn<Object>();
    StartTask(host, Around(InFrame(Bind(scope_, [&] { host.Reset(); }))));
    // Would be due in frame 1 as well, but its host is destroyed in that frame before its turn.
    StartTask(host, After(0, "sibling"));
    RunFrames(5);
    EXPECT_THAT(trace_, ElementsAre("step finished@1"));
    EXPECT_EQ(Tasks::RunningCount(), 0);
    EXPECT_THROW(StartTask(host, Nothing()), std::logic_error);
}

TEST_F(TaskTest, AMethodEndsWithItsObjectWhoeverHostsIt) {
    struct Counter : Object {
        Task Count() {
            for (;; ++count) co_await NextFrame();
        }
        int count = 0;
    };
    Own<Counter> counter = MakeOwn<Counter>();
    // The host is the test's scope, yet the loop must end with the counter, since it would
    // otherwise go on using a member of a freed object.
    const TaskHandle task = StartTask(scope_, Around(counter->Count()));
    RunFrames(2);
    counter.Reset();
    RunFrames(3);
    EXPECT_FALSE(task.IsRunning());
}

TEST_F(TaskTest, StopsAllOfOneHostOnly) {
    Scope other;
    StartTask(scope_, After(0, "stopped"));
    StartTask(other, After(0, "other"));
    StopTasks(scope_);
    // Stopping a host's tasks doesn't keep it from starting new ones.
    StartTask(scope_, After(0, "later"));
    RunFrames();
    EXPECT_THAT(trace_, ElementsAre("other@1", "later@1"));
}

TEST_F(TaskTest, TheDumpNamesTheFunctionsThatWait) {
    StartTask(scope_, Around(After(0.5, "")));
    StartTask(scope_, Take(Operation<int>::Begin()));
    std::string dump;
    Tasks::Dump(dump);
    EXPECT_THAT(dump, MatchesRegex(".*Around.* a task\n.*After.* frame 31\n.*Take.* an operation\n"));
}

TEST_F(TaskTest, ASilencedOperationEndsWithoutAResult) {
    const auto silenced = Operation<int>::Begin();
    StartTask(scope_, Take(silenced));
    StartTask(scope_, Take(Operation<int>::Answering(7)));
    RunFrames(2);
    // The temporary scope ends with this statement and silences the operation it keeps. Finishing
    // it afterwards reaches no callback, and the waiting task goes on with an empty result in the
    // next frame.
    Scope().Keep(silenced);
    silenced.Then(Bind(scope_, [&](int) { trace_.push_back("called"); }));
    silenced.Finish(1);
    RunFrames();
    EXPECT_THAT(trace_, ElementsAre("7@1", "none@3"));
}

}  // namespace
}  // namespace Engine
