/*
 * Checks content updates from the server's list to the files the game reads. Ship writes a content
 * folder with its list of MD5 digests, Update downloads against a stub server, and Restart begins
 * a new run and activates a complete update. What was downloaded counts after a Restart, not
 * before, so most tests go through Update, Restart and then InUse. File contents such as "a1" and
 * "b2" name the file and its version, so joined strings show which versions are mixed.
 */
#include "core/AsyncUtils.h"
#include "core/hotupdate/AssetsUpdateManager.h"
#include "core/hotupdate/MD5Helper.h"
#include "core/hotupdate/UpdateFolder.h"
#include "engine/assets/Bundle.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Settings.h"
#include "support/EngineTest.h"
#include "support/ServerStub.h"

namespace Game {
namespace {

TEST(MD5HelperTest, GivesTheDigestsOfTheStandard) {
    std::string digits;
    // Eighty digits span more than one 64-byte block, and the 62 letters and digits below leave no
    // room for the padding in theirs.
    for (int i = 0; i < 8; ++i) digits += "1234567890";
    EXPECT_EQ(MD5Helper::OfBytes(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(MD5Helper::OfBytes(digits), "57edf4a22be3c955ac49da2e2107b67a");
    EXPECT_EQ(MD5Helper::OfBytes("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789"),
              "d174ab98d277d9f5a5611c2c9f419d9f");
}

TEST(VerifierTest, SkipsWhatIsNoFileOfTheFolder) {
    // Parse drops empty names, lines without a bar and paths that climb out of the folder or start
    // at the root, with either slash and with a trailing space. The kept line loses its carriage
    // return and gets a lower-case digest.
    const Verifier list =
        Verifier::Parse("\nno bar\n../up|0\n/root|0\na/../../up|0\n..\\up|0\n|0\n.. |0\nin/side|AB\r\n");
    EXPECT_EQ(list.Text(), "in/side|ab\n");
}

class AssetsUpdateTest : public EngineTest {
protected:
    using Folder = std::map<std::string, std::string>;

    AssetsUpdateTest() { Ship({{"a", "a1"}, {"b", "b1"}}); }

    static Folder WithList(Folder files) {
        Verifier list;
        for (const auto& [name, bytes] : files) list.files.push_back({name, MD5Helper::OfBytes(bytes)});
        // Added after the loop, so the list has no entry for itself.
        files["assetsverifier.txt"] = list.Text();
        return files;
    }

    void Ship(const Folder& files) {
        Files::CreateFolder(shipped_);
        for (const auto& [name, bytes] : WithList(files)) Files::Write(shipped_ + "/" + name, bytes);
        Restart();
    }

    void Restart() {
        NewRun();
        Folders::SetContent(shipped_);
        UpdateFolder().Activate();
    }

    /// Runs an update against a server that has the list of `listed`, and only the files of `served`.
    void Update(const Folder& listed, Folder served) {
        served["assetsverifier.txt"] = WithList(listed)["assetsverifier.txt"];
        server_.SetFiles(served);
        server_.Use();
        Settings::Set("update.address", server_.Address() + "/");
        // Lives until this method returns, so the update must be over by then, and each call hands
        // over a new host.
        Object host;
        AsyncUtils::InitAsyncUtils(&host);
        AssetsUpdateManager::Instance().InitAssetsUpdateManager();
        ServerStub::RunUntil([] { return !AssetsUpdateManager::Instance().IsUpdating(); });
    }

    static std::string InUse(const std::string& name) { return Files::Read(Bundle::FileOf(name)).value_or("none"); }

    const std::string shipped_ = DataFolder() + "/shipped";
    ServerStub server_;
};

TEST_F(AssetsUpdateTest, IsOffWithoutAnAddress) {
    AssetsUpdateManager::Instance().InitAssetsUpdateManager();
    EXPECT_FALSE(AssetsUpdateManager::Instance().IsUpdating());
}

TEST_F(AssetsUpdateTest, CountsFromTheNextStartUntilTheShippedContentChanges) {
    // "a" is not served: its digest equals the shipped one, so it needn't be downloaded.
    Update({{"a", "a1"}, {"b", "b2"}, {"more/c", "c1"}}, {{"b", "b2"}, {"more/c", "c1"}});
    EXPECT_EQ(InUse("b"), "b1");
    Restart();
    EXPECT_EQ(InUse("a") + InUse("b") + InUse("more/c"), "a1b2c1");

    // "b" is not served either, as b2 is still there from the last update. "more/c" is no longer
    // listed and disappears.
    Update({{"a", "a2"}, {"b", "b2"}}, {{"a", "a2"}});
    Restart();
    EXPECT_EQ(InUse("a") + InUse("b") + InUse("more/c"), "a2b2none");

    Ship({{"a", "a3"}, {"b", "b3"}});
    EXPECT_EQ(InUse("a") + InUse("b"), "a3b3");
}

TEST_F(AssetsUpdateTest, NothingCountsUntilEveryFileHasComeWhole) {
    const Folder newer{{"a", "a2"}, {"b", "b2"}};
    // First "a" is missing on the server, then it comes with bytes that don't fit its digest.
    for (const Folder& served : {Folder{{"b", "b2"}}, Folder{{"a", "damaged"}}}) {
        Update(newer, served);
        Restart();
        EXPECT_EQ(InUse("a") + InUse("b"), "a1b1");
    }
    EXPECT_GT(TakeMessages("Download asset failed"), 0);
    // Serves "a" alone; b2 is kept from the first failed try, which is enough to finish.
    Update(newer, {{"a", "a2"}});
    Restart();
    EXPECT_EQ(InUse("a") + InUse("b"), "a2b2");
}

TEST_F(AssetsUpdateTest, AFileThatIsDamagedLaterPutsTheShippedContentBack) {
    Update({{"a", "a2"}, {"b", "b2"}}, {{"a", "a2"}, {"b", "b2"}});
    Restart();
    // As long as "b2", so the size alone would not give the damage away. The whole update is
    // dropped, "a" included.
    ASSERT_TRUE(Files::Write(Bundle::FileOf("b"), "b?"));
    Restart();
    EXPECT_EQ(InUse("a") + InUse("b"), "a1b1");
}

TEST_F(AssetsUpdateTest, AReplyThatListsNothingLeavesAFinishedUpdate) {
    Update({{"a", "a2"}}, {{"a", "a2"}});
    Update({}, {});
    Restart();
    EXPECT_EQ(InUse("a"), "a2");
}

TEST_F(AssetsUpdateTest, LeftoversOfAnAbandonedUpdateNeverCount) {
    // "d" is not served, so this update never finishes and leaves a2 and c1 behind.
    Update({{"a", "a2"}, {"c", "c1"}, {"d", "d1"}}, {{"a", "a2"}, {"c", "c1"}});
    EXPECT_EQ(TakeMessages("Download asset failed"), 1);
    // The new list wants the shipped a1, and a leftover a2 must not take its place.
    Update({{"a", "a1"}, {"b", "b2"}}, {{"b", "b2"}});
    Restart();
    EXPECT_EQ(InUse("a") + InUse("b") + InUse("c"), "a1b2none");
}

}  // namespace
}  // namespace Game
