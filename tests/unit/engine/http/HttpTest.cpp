/*
 * Sends requests to a server stub whose manner of answering is set per route, and checks the
 * outcome and what the server received. A request is an operation that ends while
 * ServerStub::Settle runs; Await wraps this wait and returns the response.
 */
#include "engine/http/Http.h"

#include "engine/io/Device.h"
#include "support/EngineTest.h"
#include "support/ServerStub.h"

namespace Engine {
namespace {

using Http::Outcome;
using Manner = ServerStub::Manner;
constexpr const char* Route = ServerStub::SaveRoute;

struct HttpTest : EngineTest {
    HttpTest() { server.Use(); }

    static std::string Url(const ServerStub& stub, const std::string& route = Route) {
        return stub.Address() + "/v1/" + route;
    }
    static Http::Response Await(const Operation<Http::Response>& request) {
        // Even a request that is refused locally must not end before the caller has the operation
        // in hand.
        EXPECT_FALSE(request.HasEnded());
        ServerStub::Settle();
        return request.Result().value();
    }

    ServerStub server;
};

TEST_F(HttpTest, EachWayOfAnsweringHasItsOutcome) {
    // A redirect counts as an error status and isn't followed. A body is handed over for a full
    // reply and for no other outcome here, not even for an error status.
    const std::pair<Manner, Outcome> cases[] = {
        {Manner::Normal, Outcome::Reply},
        {Manner::Empty, Outcome::EmptyReply},
        {Manner::ErrorStatus, Outcome::ErrorStatus},
        {Manner::Redirect, Outcome::ErrorStatus},
        {Manner::Half, Outcome::UnusableReply},
        {Manner::Oversized, Outcome::UnusableReply},
        {Manner::HangUp, Outcome::ConnectionError},
    };
    for (const auto& [manner, outcome] : cases) {
        SCOPED_TRACE(static_cast<int>(manner));
        server.SetManner(Route, manner);
        const Http::Response response = Await(Http::Post(Url(server), {}, "{}"));
        EXPECT_EQ(response.outcome, outcome);
        EXPECT_EQ(response.body.empty(), outcome != Outcome::Reply);
    }
    // One request per case: nothing is sent again after a failure.
    EXPECT_EQ(server.Requests(Route).size(), std::size(cases));
    EXPECT_TRUE(server.Requests("elsewhere/route").empty());
}

TEST_F(HttpTest, ADownloadIsAGetAndMayBeLargerThanAReply) {
    server.SetManner(Route, Manner::Oversized);
    // The same manner makes a Post unusable, since the size limit holds for replies but not for
    // downloads.
    EXPECT_GT(Await(Http::Download(Url(server))).body.size(), Http::MaxReplyBytes);
    EXPECT_EQ(server.Requests(Route).at(0).method, "GET");
}

TEST_F(HttpTest, WhatIsUnsafeOrSwitchedOffNeverReachesTheServer) {
    const ServerStub impostor(ServerStub::Transport::WrongCertificate);
    EXPECT_EQ(Await(Http::Post(Url(impostor), {}, "")).outcome, Outcome::ConnectionError);
    // The connection fails over the certificate, before the request itself is sent.
    EXPECT_TRUE(impostor.Requests(Route).empty());

    // The second address has "localhost" as its user name, so its host is still host.invalid;
    // comparing the start of the text would mistake it. The third shows that a local host doesn't
    // excuse another scheme.
    for (const char* address : {"http://host.invalid/", "http://localhost@host.invalid/", "ftp://localhost/"}) {
        EXPECT_EQ(Await(Http::Download(address)).outcome, Outcome::ConnectionError);
        EXPECT_EQ(TakeMessages("only https"), 1) << address;
    }
    EXPECT_EQ(Await(Http::Download("file:///etc/passwd")).outcome, Outcome::ConnectionError);

    // A line break in the value would begin a second header, so the request is refused before it
    // is sent.
    EXPECT_EQ(Await(Http::Post(Url(server), {{"Token", "a\r\nEvil: b"}}, "")).outcome, Outcome::ConnectionError);
    EXPECT_EQ(TakeMessages("line break"), 1);

    Device::Override().network = false;
    EXPECT_EQ(Await(Http::Post(Url(server), {}, "")).outcome, Outcome::ConnectionError);
    EXPECT_TRUE(server.Requests(Route).empty());
}

TEST_F(HttpTest, AHangingRequestHoldsUpNeitherOthersNorTheEndOfTheRun) {
    server.SetManner(Route, Manner::Never);
    // An hour's limit keeps the hanging request from ending by timeout during the test.
    Http::SetTimeLimit(3600);
    const auto hanging = Http::Post(Url(server), {}, "");
    const auto other = Http::Post(Url(server, ServerStub::TimeRoute), {}, "");
    // Waits until the server has the hanging request too, so that NewRun really drops one under
    // way.
    ServerStub::RunUntil([&] { return other.HasEnded() && !server.Requests(Route).empty(); });
    EXPECT_FALSE(hanging.HasEnded());
    NewRun();
    EXPECT_EQ(Http::Unanswered(), 0u);
}

}  // namespace
}  // namespace Engine
