/*
 * Sends logins and save uploads through the server client to a local stub and checks the requests
 * that arrive and the answers that come back. LogIn feeds both callbacks into one list, which
 * TakeAnswers empties once the server has settled, so a lost or doubled answer changes the list's
 * length. The access token comes from the proxy that a test registers; while that has none, the
 * login carries no Authorization header.
 */
#include <gmock/gmock.h>

#include "core/module/Facade.h"
#include "engine/http/Http.h"
#include "net/AccessTokenSource.h"
#include "net/ClientFileSyncToServer.h"
#include "net/LoginRequest.h"
#include "net/ServerCenter.h"
#include "unit/net/NetTest.h"

namespace Game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct LoginProxy : Proxy, AccessTokenSource {
    LoginProxy() : Proxy("LoginViewProxy") {}
    std::optional<std::string> AccessToken() const override { return token; }
    // Empty until a test sets it, which stands for a player who is not logged in yet.
    std::optional<std::string> token;
};

struct WebNetManagerTest : NetTest {
    void LogIn() {
        using Answer = std::optional<UserResponse>;
        ServerCenter::Instance().SendMessage<UserResponse>(
            MakeLoginRequest("", "secret-device"),
            Bind(scope_, [this](const Answer& reply) { answers.push_back(reply ? "code " + reply->code : "nothing"); }),
            Bind(scope_,
                 [this](const Answer& reply) { answers.push_back(reply ? "failure with a reply" : "failure"); }));
    }
    /// Also waits a little longer than the answer, for a second one.
    std::vector<std::string> TakeAnswers() {
        ServerStub::Settle();
        RunFrames(5);
        return std::exchange(answers, {});
    }

    Ref<LoginProxy> RegisterProxy() {
        Own<LoginProxy> owned = MakeOwn<LoginProxy>();
        // Taken before the move, since the facade owns the proxy afterwards and this function can
        // no longer reach it through owned.
        const Ref<LoginProxy> proxy = owned;
        Facade::Instance().RegisterProxy(std::move(owned));
        return proxy;
    }

    std::vector<std::string> answers;
};

// A reply that cannot be parsed still goes to the first callback, as an empty optional, giving
// "nothing". A bad status, an empty body, a broken connection or a timeout goes to the second,
// without a reply.
TEST_F(WebNetManagerTest, WhateverTheServerDoesARequestGetsOneAnswerAndNoSecretIsLogged) {
    RegisterProxy()->token = "secret-bearer";
    const std::pair<Manner, std::string> cases[] = {
        {Manner::Normal, "code 0"},  {Manner::ErrorCode, "code 1"},    {Manner::Rubbish, "nothing"},
        {Manner::Half, "nothing"},   {Manner::ErrorStatus, "failure"}, {Manner::Empty, "failure"},
        {Manner::HangUp, "failure"}, {Manner::Never, "failure"},
    };
    for (const auto& [manner, answer] : cases) {
        SCOPED_TRACE(static_cast<int>(manner));
        Http::SetTimeLimit(manner == Manner::Never ? 0.1 : Http::DefaultTimeLimit);
        server.SetManner(ServerStub::LoginRoute, manner);
        LogIn();
        EXPECT_THAT(TakeAnswers(), ElementsAre(answer));
        EXPECT_EQ(TakeMessages("Error! the response from server is NULL!"), manner == Manner::Empty);
    }

    const ServerStub impostor(ServerStub::Transport::WrongCertificate);
    // The Never case left the limit at 0.1 seconds, and the failure here must come from the
    // certificate.
    Http::SetTimeLimit(Http::DefaultTimeLimit);
    TalkTo(impostor);
    LogIn();
    EXPECT_THAT(TakeAnswers(), ElementsAre("failure"));
    EXPECT_TRUE(Messages().empty());
}

TEST_F(WebNetManagerTest, ALateAnswerReachesOnlyAnAskerWhoIsStillThere) {
    server.SetManner(ServerStub::LoginRoute, Manner::Late);
    LogIn();
    // Ends the first login's callbacks while its request is still out; Begin makes the scope
    // usable again for the second.
    scope_.End();
    scope_.Begin();
    LogIn();
    ServerStub::RunUntil([&] { return server.Requests(ServerStub::LoginRoute).size() == 2; });
    // The stub holds late answers until Release, so five seconds bring none.
    RunSeconds(5);
    EXPECT_TRUE(answers.empty());
    server.Release();
    EXPECT_THAT(TakeAnswers(), ElementsAre("code 0"));
}

TEST_F(WebNetManagerTest, TheLoginGoesOutInTheServersShapeAndLaterRequestsCarryTheToken) {
    const Ref<LoginProxy> proxy = RegisterProxy();
    WebNetManager::Instance().SetClientVersion("2.0.1");
    ServerCenter::Instance().SendMessage<UserResponse>(MakeLoginRequest("u", "d"),
                                                       Bind(scope_, [&](const std::optional<UserResponse>& reply) {
                                                           proxy->token = reply.value().data.value().user.access_token;
                                                           LogIn();
                                                       }));
    ServerStub::Settle();

    const auto requests = server.Requests(ServerStub::LoginRoute);
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_EQ(requests[0].method + " " + requests[0].path, "POST /v1/user/login");
    // The value of device_model lies between the two matches and is left open, so the body is
    // checked from both ends.
    EXPECT_THAT(
        requests[0].body,
        testing::StartsWith(R"({"project_id":"yurbel-garden","user_id":"u","type":"device","credential":)"
                            R"({"device_id":"d","facebook_token":"","apple_identity_token":""},"device_info":)"
                            R"({"aaid":"","idfa":"","device_type":"windows","device_country":"","device_model":)"));
    EXPECT_THAT(requests[0].body, testing::EndsWith(R"("},"client_version":"2.0.1"})"));
    EXPECT_EQ(requests[0].headers.at("Content-Type"), "application/json");
    EXPECT_FALSE(requests[0].headers.contains("Authorization"));
    EXPECT_EQ(requests[1].headers.at("Authorization"), std::string("Bearer ") + ServerStub::AccessToken);
}

TEST_F(WebNetManagerTest, EveryUploadTakesTheFileIdAndTimesFromItsOwnBaseBlock) {
    ClientFileSyncToServer& upload = ClientFileSyncToServer::Instance();
    // No base block is set yet, so nothing is sent: three calls make two requests.
    upload.SynchronizeLocalDataToServer();
    for (const BaseUserData& block : {BaseUserData{.UserCreatedTime = 1, .UserUpdatedTime = 2},
                                      BaseUserData{.UserID = "u", .UserCreatedTime = 1, .UserUpdatedTime = 3}}) {
        upload.SetBaseUserData(block);
        upload.SynchronizeLocalDataToServer();
        ServerStub::Settle();
    }

    const auto requests = server.Requests(ServerStub::SaveRoute);
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_THAT(requests[0].body, HasSubstr(R"({"file_id":"","file_create_time":1,"file_update_time":2,)"));
    EXPECT_THAT(requests[1].body, HasSubstr(R"({"file_id":"u","file_create_time":1,"file_update_time":3,)"));
    EXPECT_THAT(requests[1].body, HasSubstr(R"("plant_facility_data":{"FieldFacilityDataList":[]})"));
    EXPECT_EQ(Json::Parse(requests[1].body)->AsObject()->size(), 17u);
}

// With a limit of 3, 花园花 fits at one unit per character. The blossom takes two units, so after "a"
// it ends at 3 and stays whole, but after "ab" it would need a fourth and is dropped.
TEST(LoginRequest, DescriptionsAreCutBySixteenBitUnitsBetweenCharacters) {
    const std::pair<const char*, const char*> cases[] = {
        {"", ""}, {"abc", "abc"}, {"abcd", "abc"}, {"花园花园", "花园花"}, {"a🌸b", "a🌸"}, {"ab🌸", "ab"},
    };
    for (const auto& [text, cut] : cases) EXPECT_EQ(ConetntSubString(text, 3), cut);
}

}  // namespace
}  // namespace Game
