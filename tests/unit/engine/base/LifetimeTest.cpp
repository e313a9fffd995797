/*
 * Checks how objects, references, delegates, handler lists and operations behave when a receiver
 * goes away. A Thing writes its hook, its calls and its release into a shared trace, whose order
 * the tests compare. Destroying an object runs its hook and empties references to it at once,
 * while its memory is freed at the end of the frame.
 */
#include <gmock/gmock.h>

#include <stdexcept>

#include "engine/base/HandlerList.h"
#include "engine/base/Operation.h"
#include "engine/base/PerRun.h"
#include "support/EngineTest.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using Trace = std::vector<std::string>;

struct Thing : Object {
    explicit Thing(Trace& given) : trace(given) {}
    ~Thing() override { trace.push_back("freed"); }
    void OnDestroying() override { trace.push_back("hook"); }
    void Say(const std::string& text) { trace.push_back(text); }
    void Shout(const std::string& text) { trace.push_back(text + "!"); }
    void CloseItself(Own<Thing>* owner) {
        owner->Reset();
        // Works although the owner has just let go, because the object isn't freed before the
        // frame ends.
        Say("still running");
    }
    Trace& trace;
};

class LifetimeTest : public EngineTest {
protected:
    ~LifetimeTest() override {
        // Things write to trace_ when they are freed, so this must happen here, before the members
        // are gone.
        thing_.Reset();
        EndRun();
    }
    Trace trace_;
    Own<Thing> thing_ = MakeOwn<Thing>(trace_);
    Ref<Thing> ref_ = thing_;
};

TEST_F(LifetimeTest, AnObjectThatClosesItselfIsGoneAtOnceAndFreedAtTheEndOfTheFrame) {
    Bind(ref_, &Thing::CloseItself, &thing_)();
    EXPECT_EQ(ref_, Ref<Thing>());
    EXPECT_EQ(ref_.Get(), nullptr);
    EXPECT_THROW(ref_->Say("late"), std::logic_error);
    EXPECT_THAT(trace_, ElementsAre("hook", "still running"));
    RunFrames();
    EXPECT_EQ(trace_.back(), "freed");
}

TEST_F(LifetimeTest, TheHookRunsOnceHoweverOftenAnObjectIsDestroyed) {
    thing_->DestroyLater();
    thing_->DestroyLater();
    // DestroyLater leaves the object reachable until the frame runs, and asking twice or resetting
    // afterwards adds no second hook.
    EXPECT_TRUE(ref_);
    RunFrames();
    EXPECT_FALSE(thing_);
    thing_.Reset();
    RunFrames();
    EXPECT_THAT(trace_, ElementsAre("hook", "freed"));
}

TEST_F(LifetimeTest, DelegatesAreEqualByReceiverMethodAndValues) {
    Thing other(trace_);
    const auto say = Bind(ref_, &Thing::Say, std::string("a"));
    EXPECT_EQ(say, Bind(ref_, &Thing::Say, std::string("a")));
    EXPECT_NE(say, Bind(ref_, &Thing::Say, std::string("b")));
    EXPECT_NE(say, Bind(ref_, &Thing::Shout, std::string("a")));
    EXPECT_NE(say, Bind(&other, &Thing::Say, std::string("a")));
    // Ignoring wraps a delegate without parameters for a call with an int, and the comparison
    // still sees the method and values inside.
    EXPECT_EQ(Delegate<int>::Ignoring(say), Delegate<int>::Ignoring(Bind(ref_, &Thing::Say, std::string("a"))));
}

TEST_F(LifetimeTest, AHandlerMayChangeTheListThatIsCallingIt) {
    auto list = std::make_unique<HandlerList<std::string>>();
    Thing removed(trace_);
    // While the list is calling, this handler removes and adds a later one, destroys another's
    // receiver and deletes the list itself. The call goes on: the handler added again runs once,
    // and the one whose receiver is gone is skipped.
    list->Add(Bind(scope_, [&](const std::string&) {
        EXPECT_TRUE(list->Remove(Bind(&removed, &Thing::Say)));
        list->Add(Bind(&removed, &Thing::Say));
        thing_.Reset();
        list.reset();
    }));
    list->Add(Bind(ref_, &Thing::Shout));
    list->Add(Bind(&removed, &Thing::Say));
    list->Call("called");
    EXPECT_THAT(trace_, ElementsAre("hook", "called"));
}

TEST_F(LifetimeTest, OnlyAGuardedCallGoesOnAfterAnException) {
    HandlerList<std::string> list;
    list.Add(Bind(scope_, [](const std::string&) { throw std::runtime_error("broken"); }));
    list.AddOnce(Bind(ref_, &Thing::Say));
    // An equal delegate is already in the list, so this adds nothing and "guarded" appears once.
    list.AddOnce(Bind(ref_, &Thing::Say));
    EXPECT_THROW(list.CallUnguarded("unguarded"), std::runtime_error);
    list.Call("guarded");
    EXPECT_THAT(trace_, ElementsAre("guarded"));
    EXPECT_EQ(TakeMessages("broken"), 1);
}

TEST_F(LifetimeTest, AScopeBegunAnewKeepsOldDelegatesSilent) {
    const auto old = Bind(ref_, &Thing::Say);
    // The object stays alive, but delegates bound before its scope ended remain silent after it
    // begins again.
    thing_->OwnScope().End();
    thing_->OwnScope().Begin();
    old("old");
    Bind(ref_, &Thing::Say)("new");
    EXPECT_THAT(trace_, ElementsAre("new"));
}

TEST_F(LifetimeTest, AnAnswerComesInALaterFrameAndOnlyToAnAskerThatIsStillThere) {
    Thing stays(trace_);
    Scope level;
    Operation<std::string>::Answering("gone").Then(Bind(ref_, &Thing::Say));
    level.Keep(Operation<std::string>::Answering("ended").Then(Bind(&stays, &Thing::Say)));
    Operation<std::string>::Answering("answer").Then(Bind(&stays, &Thing::Say));
    thing_->DestroyNow();
    level.End();
    // None of the three has answered yet, not even the one whose asker stays. After the frame one
    // answer arrives; the others lost their asker or the scope that kept them.
    EXPECT_THAT(trace_, ElementsAre("hook"));
    RunFrames();
    EXPECT_THAT(trace_, ElementsAre("hook", "answer"));
}

}  // namespace
}  // namespace Engine
