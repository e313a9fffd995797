/*
 * Checks how callers get the server's time. Calls made while a request is out share it, and the
 * completion event follows their callbacks. Without a usable answer the time comes from the device
 * clock, or from the last answer plus the time passed since. The tests collect a letter per
 * callback and a "!" per event in order, so one string shows who was called, how often and in what
 * sequence.
 */
#include "net/SynServerTime.h"

#include "core/events/EventCenter.h"
#include "engine/base/Clock.h"
#include "engine/http/Http.h"
#include "engine/io/Device.h"
#include "unit/net/NetTest.h"

namespace Game {
namespace {

struct SynServerTimeTest : NetTest {
    SynServerTimeTest() {
        EventCenter::Instance().AddEventListener(GameEventType::GameraControl_SynServerTimeComplete, Note("!"));
    }
    Delegate<> Note(const char* mark) {
        return Bind(scope_, [this, mark] { order += mark; });
    }

    SynServerTime& clock = SynServerTime::Instance();
    std::string order;
};

// The null callback is skipped, and the throwing one is reported without keeping b from its turn.
// Two more seconds pass after the answer, and ServerTime still gives the very value received.
TEST_F(SynServerTimeTest, CallersShareOneRequestAndTheStoredTimeStandsStill) {
    clock.SynchronousServerTime(Note("a"));
    clock.SynchronousServerTime(nullptr);
    clock.SynchronousServerTime(Bind(scope_, [] { throw std::runtime_error("a careless caller"); }));
    clock.SynchronousServerTime(Note("b"));
    EXPECT_EQ(clock.ServerTime(), Clock::DefaultVirtualUtc);
    ServerStub::Settle();
    RunSeconds(2);

    EXPECT_EQ(order, "ab!");
    EXPECT_EQ(TakeMessages("a careless caller"), 1);
    ASSERT_EQ(server.Requests(ServerStub::TimeRoute).size(), 1u);
    EXPECT_EQ(server.Requests(ServerStub::TimeRoute)[0].body, R"({"zone":""})");
    EXPECT_EQ(clock.ServerTime(), ServerStub::TimeMilli);
    EXPECT_EQ(clock.ServetTimeSec(), 1'800'000'000);
}

TEST_F(SynServerTimeTest, WithoutATimeFromTheServerCallersGetTheDevicesUnixTime) {
    // The largest signed 64-bit integer is no usable time, so the Normal reply fails here as well.
    server.SetData(ServerStub::TimeRoute, R"({"current_timestamp":9223372036854775807})");
    for (const Manner manner :
         {Manner::Normal, Manner::NoData, Manner::ErrorCode, Manner::Rubbish, Manner::ErrorStatus, Manner::Never}) {
        SCOPED_TRACE(static_cast<int>(manner));
        Http::SetTimeLimit(manner == Manner::Never ? 0.1 : Http::DefaultTimeLimit);
        server.SetManner(ServerStub::TimeRoute, manner);
        clock.SynchronousServerTime(Note("a"));
        ServerStub::Settle();
        EXPECT_EQ(std::exchange(order, ""), "a!");
        EXPECT_NEAR(clock.ServerTime(), Clock::UtcMilliseconds(), 1);
        EXPECT_EQ(TakeMessages("Server time"), manner == Manner::ErrorCode || manner == Manner::Rubbish);
    }
}

// PresentSec moves on by the 3600 skipped seconds. Setting the clock to zero changes nothing,
// since the time passed is measured with DeviceTime.
TEST_F(SynServerTimeTest, WhileTheServerIsAwayItsLastAnswerRunsOnHoweverTheClockIsSet) {
    clock.SynchronousServerTime();
    ServerStub::Settle();
    const double answered = Clock::DeviceTime();
    Clock::Skip(3600);
    EXPECT_EQ(clock.PresentSec(), ServerStub::TimeMilli / 1000 + 3600);
    Clock::SetVirtualUtc(0);
    Device::Override().network = false;
    clock.SynchronousServerTime();
    EXPECT_NEAR(clock.ServerTime(), ServerStub::TimeMilli + (Clock::DeviceTime() - answered) * 1000, 50);
}

TEST_F(SynServerTimeTest, ACallerWhoAsksAgainFromItsCallbackIsServedOnce) {
    const Delegate<> askAgain = Bind(scope_, [&] {
        order += "a";
        clock.SynchronousServerTime(Note("b"));
    });
    clock.SynchronousServerTime(askAgain);
    ServerStub::Settle();
    EXPECT_EQ(std::exchange(order, ""), "ab!!");

    Device::Override().network = false;
    // Without a network the callbacks run before the call returns, so no Settle is needed.
    clock.SynchronousServerTime(askAgain);
    EXPECT_EQ(order, "ab!!");
    EXPECT_EQ(Http::Unanswered(), 0u);
}

}  // namespace
}  // namespace Game
