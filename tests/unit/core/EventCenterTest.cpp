/*
 * Checks how raising an event treats listeners that come, go or throw while it runs. The fixture
 * binds the hearer's methods to one int event of the shared EventCenter, raises it with numbered
 * values and reads them back from the heard list. As the numbers differ between raises, the list
 * tells which raise reached which listener.
 */
#include "core/events/EventCenter.h"

#include <gmock/gmock.h>

#include "support/EngineTest.h"

namespace Game {
namespace {

using testing::ElementsAre;

constexpr auto Progress = GameEventType::LoginView_UpdateLoadingProgress;

template <class Listener>
constexpr bool CanListen = requires(EventCenter& bus, Listener listener) { bus.AddEventListener(Progress, listener); };
static_assert(CanListen<CallBack<int>> && !CanListen<CallBack<bool>> && !CanListen<CallBack<>>);

struct Hearer : Object {
    void Hear(int value) { heard.push_back(value); }
    void HearOnce(int value) {
        // A newly built binding removes the stored one, so bindings match by object and method.
        EventCenter::Instance().RemoveEventListener(Progress, Bind(this, &Hearer::HearOnce));
        EventCenter::Instance().AddEventListener(Progress, Bind(this, &Hearer::Hear));
        heard.push_back(-value);
    }
    std::vector<int> heard;
};

class EventCenterTest : public EngineTest {
protected:
    EventCenter& bus_ = EventCenter::Instance();
    Hearer hearer_;
};

TEST_F(EventCenterTest, ChangesDuringARaiseCountFromTheNextOne) {
    bus_.AddEventListener(Progress, Bind(&hearer_, &Hearer::HearOnce));
    // Raise 1 notes -1 through HearOnce. Had it also picked up Hear, added meanwhile, a 1 would
    // follow.
    bus_.TriggerEvent(Progress, 1);
    bus_.TriggerEvent(Progress, 2);
    EXPECT_THAT(hearer_.heard, ElementsAre(-1, 2));
}

TEST_F(EventCenterTest, OneRemovalUndoesOneAdditionAndOnlyAnEventWithoutListenersRefusesIt) {
    const auto listener = Bind(&hearer_, &Hearer::Hear);
    bus_.AddEventListener(Progress, listener);
    bus_.AddEventListener(Progress, listener);
    // HearOnce was not added here, yet nothing is thrown, because the event still has listeners.
    bus_.RemoveEventListener(Progress, Bind(&hearer_, &Hearer::HearOnce));
    bus_.RemoveEventListener(Progress, listener);
    bus_.TriggerEvent(Progress, 1);
    bus_.RemoveEventListener(Progress, listener);
    bus_.TriggerEvent(Progress, 2);
    EXPECT_THAT(hearer_.heard, ElementsAre(1));
    EXPECT_THAT([&] { bus_.RemoveEventListener(Progress, listener); },
                testing::ThrowsMessage<std::logic_error>("错误，指定的事件ID不存在：LoginView_UpdateLoadingProgress"));
}

TEST_F(EventCenterTest, AnExceptionEndsTheRaiseAndReachesTheRaiser) {
    bus_.AddEventListener(Progress, Bind(scope_, [](int) { throw std::runtime_error("broken"); }));
    bus_.AddEventListener(Progress, Bind(&hearer_, &Hearer::Hear));
    EXPECT_THROW(bus_.TriggerEvent(Progress, 1), std::runtime_error);
    // Ends the throwing lambda's binding, so raise 2 gets through to Hear; raise 1 stopped before
    // it.
    scope_.End();
    bus_.TriggerEvent(Progress, 2);
    EXPECT_THAT(hearer_.heard, ElementsAre(2));
}

}  // namespace
}  // namespace Game
