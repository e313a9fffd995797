/*
 * Sends the client's version to the server and checks what the reply changes: the stored version,
 * the download links and the events for the login view. Those events are collected as text in
 * heard.
 */
#include "net/VersionManager.h"

#include "core/events/EventCenter.h"
#include "engine/app/Product.h"
#include "unit/net/NetTest.h"
#include "userdata/PlayerBaseInfo.h"

namespace Game {
namespace {

struct VersionManagerTest : NetTest {
    VersionManagerTest() {
        EventCenter& events = EventCenter::Instance();
        events.AddEventListener(GameEventType::LoginView_CheckClientVersionComplete,
                                Bind(scope_, [this](bool ok) { heard += ok ? "complete " : "failed "; }));
        events.AddEventListener(GameEventType::LoginView_ShowNewVersionTips,
                                Bind(scope_, [this](const std::string& latest) { heard += "update to " + latest; }));
    }
    // The check must report completion before the reply is in, so a slow server does not hold up
    // the login. That part is taken out of heard first, and the return value is just what the
    // reply added, empty when it raised no event.
    std::string Check() {
        versions.SynchronousVersion();
        EXPECT_EQ(std::exchange(heard, ""), "complete ");
        ServerStub::Settle();
        return std::exchange(heard, "");
    }

    VersionManager& versions = VersionManager::Instance();
    std::string heard;
};

TEST_F(VersionManagerTest, TheCheckReportsThePublishRecordWhichAgreesWithTheProgram) {
    Check();
    EXPECT_EQ(server.Requests(ServerStub::VersionRoute).at(0).body,
              fmt::format(R"({{"language":"tc","device_version":"{}","device_type":"ANDROID"}})", Product::Version()));
    EXPECT_EQ(versions.ClientVersion(), Product::Version());
}

// A newer version without the flag raises nothing. The second reply has the flag but no version or
// links, so the tip names an empty version while the values of the first reply stay.
TEST_F(VersionManagerTest, OnlyTheServersFlagAsksForAnUpdateAndEmptyTextsChangeNothing) {
    server.SetData(ServerStub::VersionRoute, R"({"latest_version":"9.0.1","googleplay_url":"a","ios_url":"i"})");
    EXPECT_EQ(Check(), "");
    server.SetData(ServerStub::VersionRoute, R"({"is_need_update":true})");
    EXPECT_EQ(Check(), "update to ");

    EXPECT_EQ(WebNetManager::Instance().ClientVersion(), "9.0.1");
    EXPECT_EQ(PlayerBaseInfo::ClientVersion(), "9.0.1");
    EXPECT_EQ(versions.AndroidDownLoadUrl() + versions.IOSDownLoadUrl(), "ai");
}

TEST_F(VersionManagerTest, EachBadReplyHasItsLineAndAFailedRequestNone) {
    const std::pair<Manner, const char*> cases[] = {
        {Manner::Rubbish, "返回版本信息为空"},
        {Manner::ErrorCode, "获取版本信息失败"},
        {Manner::NoData, "获取版本信息错误"},
        {Manner::ErrorStatus, nullptr},
    };
    for (const auto& [manner, line] : cases) {
        server.SetManner(ServerStub::VersionRoute, manner);
        EXPECT_EQ(Check(), "");
        if (line) EXPECT_EQ(TakeMessages(line), 1);
    }
}

TEST(VersionInfo, ComparesNumbersAndTakesWhatIsNoNumberAsZero) {
    const std::tuple<const char*, const char*, int> cases[] = {
        {"", "0.0.0", 0},   {"3", "3.0.0", 0},      {"1.2.3.4", "1.2.3", 0},     {"1.10", "1.9.9", 1},
        {"1.0.1", "2", -1}, {"1.2b.3", "1.0.3", 0}, {"99999999999.1", "0.1", 0},
    };
    for (const auto& [a, b, order] : cases) EXPECT_EQ(VersionInfo(a).CompareTo(VersionInfo(b)), order) << a;
}

TEST_F(VersionManagerTest, AnEndlessVersionIsNotTaken) {
    server.SetData(ServerStub::VersionRoute, R"({"latest_version":")" + std::string(1000, '9') + R"("})");
    Check();
    EXPECT_EQ(TakeMessages("获取版本信息错误"), 1);
    EXPECT_EQ(PlayerBaseInfo::ClientVersion(), "");
}

}  // namespace
}  // namespace Game
