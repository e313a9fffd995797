#include "engine/base/Clock.h"
#include "engine/io/Files.h"
#include "net/WebNetManager.h"
#include "support/ServerStub.h"
#include "unit/userdata/SampleProgress.h"
#include "unit/userdata/SaveTest.h"

namespace Game {
namespace {

using SaveFormatTest = SaveTest;

/// Players' saves and the server depend on these texts. A difference is a change of format, not a file to refresh.
void ExpectGolden(const std::string& name, const std::string& text) {
    EXPECT_EQ(Files::Read("tests/unit/userdata/golden/" + name).value_or(""), text);
}

std::string Listing(const std::map<std::string, std::string>& files) {
    std::string listing;
    for (const auto& [name, text] : files) listing += name + ' ' + text + '\n';
    return listing;
}

TEST_F(SaveFormatTest, AFirstRunWritesANewPlayer) {
    Start();
    ExpectGolden("first-run.txt", Listing(OnDisk()));
}

TEST_F(SaveFormatTest, EveryMemberIsWrittenAndComesBack) {
    Start();
    MakeSampleProgress();
    for (int run = 0; run < 2; ++run) {
        // In the second run this pays again exactly what the start has given back.
        PayForUnfinishedThings();
        Manager().SaveNow();
        ExpectGolden("save.txt", Listing(OnDisk()));
        Start();
    }
}

TEST_F(SaveFormatTest, TheSavesOfAFrameAreUploadedOnceAndOnlyWhenAsked) {
    ServerStub server;
    Start();
    MakeSampleProgress();
    PayForUnfinishedThings();
    Manager().SerializeAllUserDatas(true);
    RunFrames();  // without a network: dropped, not kept for later

    server.Use();
    WebNetManager::Instance().InitManager(nullptr);
    Manager().SerializeAllUserDatas(false);
    RunFrames();

    Clock::SetVirtualUtc(Clock::DefaultVirtualUtc);
    Manager().SerializeAllUserDatas(true);
    Manager().SerializeAllUserDatas(true);
    Manager().SerializeAllUserDatas(false);
    RunFrames();
    server.Settle();

    const auto uploads = server.Requests(ServerStub::SaveRoute);
    ASSERT_EQ(uploads.size(), 1u);
    ExpectGolden("upload.json", uploads[0].body + '\n');
}

}  // namespace
}  // namespace Game
