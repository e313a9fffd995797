/*
 * Puts save files on disk in various states, starts a run and compares three things: the files
 * afterwards, what the stores hold and the messages that were logged. Damage to one file should
 * cost that file alone, and an older format is moved aside as a whole. When the save is newer or
 * out of reach, or the world data is unusable, the run must leave the disk as it was. Those tests
 * therefore also ask for a save at the end and expect no change.
 */
#include <sys/stat.h>
#include <filesystem>

#include "core/events/EventCenter.h"
#include "core/time/TimeHelper.h"
#include "engine/io/Files.h"
#include "net/DeviceID.h"
#include "unit/userdata/SampleProgress.h"
#include "unit/userdata/SaveTest.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerBuildingInfo.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {
namespace {

using testing::ElementsAre;

class LoadingTest : public SaveTest {
protected:
    /// The files of a player with some progress, as a client of that format version would have left them.
    Texts SavedAs(const std::string& version) {
        // Clears what an earlier call or case has left, so that the progress is always built on an
        // empty folder.
        PutOnDisk({});
        StartWithSavedProgress();
        // Open purchases are refunded by a normal load, so a run that should have left the files
        // alone but loaded and saved them would show up as a difference.
        PayForUnfinishedThings();
        Manager().SaveNow();
        Texts files = OnDisk();
        // Only the returned copy carries the other version; the disk still has the client's own.
        // Callers with a version other than 2.1 must pass the result to PutOnDisk.
        files["userBaseData.json"] = Replaced(files["userBaseData.json"], "\"2.1\"", '"' + version + '"');
        return files;
    }
};

TEST_F(LoadingTest, ADamagedOrMissingFileCostsOnlyItsOwnTopic) {
    Start();
    const Texts newPlayer = OnDisk();
    StartWithSavedProgress();
    const Texts saved = OnDisk();
    ASSERT_EQ(saved.size(), 22u);

    for (const auto& [name, text] : saved) {
        ASSERT_NE(text, newPlayer.at(name)) << "the sample must tell " << name << " from a new player's";
        const std::string cutOff = text.substr(0, text.size() / 2);
        // Repeats the first key at the end with an object as its value. From {"LevelID":1} this
        // makes {"LevelID":1,"LevelID":{"a":[]}}, which is well-formed JSON with a value of the
        // wrong type.
        const std::string wrongType =
            text.substr(0, text.size() - 1) + ',' + text.substr(1, text.find(':')) + R"({"a":[]}})";
        for (const std::optional<std::string>& damage : {std::optional(cutOff), {wrongType}, {}}) {
            SCOPED_TRACE(name + ": " + damage.value_or("missing"));
            Texts files = saved;
            files.erase(name);
            if (damage) files[name] = *damage;
            PutOnDisk(files);
            Start();

            Texts expected = saved;
            expected[name] = newPlayer.at(name);
            EXPECT_EQ(InStores(), expected);
            // Damaged text is kept beside the new file under another name. A missing file has
            // nothing to keep and gives no message.
            if (damage) expected[name + ".unreadable"] = *damage;
            EXPECT_EQ(OnDisk(), expected);
            EXPECT_EQ(TakeMessages(name + " is damaged"), damage ? 1 : 0);
        }
    }

    PutOnDisk({});
    Start();
    EXPECT_EQ(OnDisk(), newPlayer);
}

TEST_F(LoadingTest, OddFilesAreMadeSound) {
    // Among the rules shown: of two entries with the same id the later one counts, but a repeated
    // finished task stays at its first place. A character's position of one number is filled up
    // with zeros, while a camera position of two numbers is dropped for the default. Unknown
    // fields are ignored, and a language out of range falls back to 2.
    const struct {
        std::string name, text, loadedAs;
    } cases[] = {
        {"userResourceData",
         R"({"ResourceItemList":[{"ResourceID":5,"ResourceNum":1},{"ResourceID":5,"ResourceNum":2}]})",
         R"("ResourceItemList":[{"ResourceID":5,"ResourceNum":2}])"},
        {"userTaskData",
         R"({"FinishedTaskList":[],"TaskDataList":[{"TaskId":5},null,{"TaskId":5,"TaskCurrentProgress":2}]})",
         R"("TaskDataList":[{"TaskId":5,"TaskCurrentProgress":2,)"},
        {"userTaskData", R"({"FinishedTaskList":[],"TaskDataList":[],"TaskDailies":[{"Id":999,"Current":3}]})",
         R"([{"Current":3,"IsCompleted":false,"UnLock":false,"HadReceiveReward":false,"Id":999}])"},
        {"userTaskData", R"({"FinishedTaskList":[7,5,7],"TaskDataList":[]})", R"("FinishedTaskList":[7,5],)"},
        {"userRoleAndNPCData", R"({"Characters":[{"characterID":1},{"characterID":1,"characterPosition":[4]}]})",
         R"([{"characterID":1,"prefabName":"","characterName":"","characterPosition":[4.0,0.0,0.0],)"},
        {"worldFacilityData",
         R"({"MapShowFacilityList":[77],"FacilityGroupDataList":[{"GroupID":4020001,"OptionID":13}]})",
         R"("MapShowFacilityList":[1,2],"FacilityGroupDataList":[{"GroupID":4020001,"OptionID":13}])"},
        {"furnishData", R"({"RoomDatas":[{"RoomId":2,"Batch":1},{"RoomId":2,"Batch":7}]})",
         R"([{"RoomId":2,"Batch":7,"Complete":false,"ReceiveReward":false,"BatchFurnitrues":[],)"},
        {"RoomStoreData", R"({"CurGoods":[{"Id":5,"Cost":10}],"ADGoodsRecord":[{"Id":5,"Cost":3}]})",
         R"("CurGoods":[{"Cost":3,"Id":5}])"},
        {"cameraData", R"({"CameraPosition":[1,2]})", "[-32.3,-10.65,-30.0]"},
        {"settingData", R"({"MusicMute":true,"CurrentLanguageType":9,"Later":[1]})",
         R"({"MusicMute":true,"SoundMute":false,"CurrentLanguageType":2})"},
        {"matchData", "{}", R"("LevelID":1,)"},
    };
    for (const auto& [name, text, loadedAs] : cases) {
        PutOnDisk({{name + ".json", text}});
        Start();
        EXPECT_THAT(InStores()[name + ".json"], testing::HasSubstr(loadedAs)) << text;
    }
}

TEST_F(LoadingTest, UnfinishedPurchasesAreGivenBackOnce) {
    StartWithSavedProgress();
    const std::string balances = OnDisk()["userResourceData.json"];
    PayForUnfinishedThings();
    Manager().SaveNow();

    // The first start refunds and must also write that down, or the second would refund again.
    // Option 12 was bought before the open purchases and has to survive both starts.
    for (int run = 0; run < 2; ++run) {
        Start();
        EXPECT_EQ(OnDisk(), InStores());
        EXPECT_EQ(OnDisk()["userResourceData.json"], balances);
        EXPECT_THAT(PlayerBuildingInfo::HadBoughtList(), ElementsAre(12));
    }
}

TEST_F(LoadingTest, TheVersionDecidesWhatBecomesOfASave) {
    // Within this test the enumerator Replaced hides the helper function of the same name, which
    // SavedAs uses.
    enum Outcome { Loaded, Replaced, Refused, BaseDamaged };
    // The parts are compared as numbers, so 2.10 is newer than 2.1 and 1.10 is older. A third part
    // makes no difference. A version that cannot be read counts as damage to the base file alone,
    // so the option bought earlier is still there.
    const std::pair<std::string, Outcome> cases[] = {
        {"2.1", Loaded},   {"2.1.9", Loaded}, {"2.0", Replaced},  {"1.9", Replaced},    {"1.10", Replaced},
        {"2.10", Refused}, {"3.0", Refused},  {"2", BaseDamaged}, {"2.x", BaseDamaged}, {"", BaseDamaged},
    };
    for (const auto& [version, outcome] : cases) {
        SCOPED_TRACE(version);
        const Texts files = SavedAs(version);
        // A folder left by an earlier case would otherwise be taken for this one's.
        Files::Remove(SaveFolderPath() + ".old");
        PutOnDisk(files);
        Start();

        EXPECT_EQ(Manager().IsClientVersionLower(), outcome == Refused);
        EXPECT_EQ(PlayerBuildingInfo::HadBought(12), outcome != Replaced);
        EXPECT_EQ(PlayerBaseInfo::FileVersion(), outcome == Loaded || outcome == Refused ? version : "2.1");
        EXPECT_EQ(FilesIn(SaveFolderPath() + ".old"), outcome == Replaced ? files : Texts());
        EXPECT_EQ(TakeMessages("is damaged"), outcome == BaseDamaged);
    }
}

TEST_F(LoadingTest, ANewerSaveIsLeftExactlyAsItIs) {
    // The newer client was killed in the middle of its very first save, and has changed the shape of a file. The disk
    // has cut off another.
    Texts files = SavedAs("3.0");
    files["userBaseData.json.new"] = files["userBaseData.json"].substr(0, files["userBaseData.json"].size() - 9);
    // Now 3.0 stands only in the cut-off .new file, while the file in place looks like one of this
    // client's. The loader has to notice the newer version from the incomplete file.
    files["userBaseData.json"] = Replaced(files["userBaseData.json"], "3.0", "2.1");
    files["replace.list"] = "userBaseData\n.\n";
    files["matchData.json"] = R"({"LevelID":"twelve"})";
    files.erase("adData.json");
    PutOnDisk(files);
    Start();
    EXPECT_EQ(TakeMessages("matchData.json is not used"), 1);
    EXPECT_EQ(TakeMessages("userBaseData.json.new is not used"), 1);

    std::vector<std::string> tips;
    EventCenter::Instance().AddEventListener(GameEventType::UICommon_ShowMiddleAlertTip,
                                             Bind(scope_, [&](const std::string& tip) { tips.push_back(tip); }));
    // Sixty frames that each ask for a save must still lead to one single tip.
    for (int frame = 0; frame < 60; ++frame) {
        Manager().SerializeSettingData();
        RunFrames();
        TimeHelper::TimerUpdate();
    }
    Manager().SaveForQuit();

    EXPECT_EQ(OnDisk(), files);
    EXPECT_THAT(tips, ElementsAre("请更新")) << "in the saved language, not the device's";
}

TEST_F(LoadingTest, ARunWhoseLoadFailedWritesNothing) {
    // Taken before the world data is spoilt, because SavedAs starts a run itself and needs a load
    // that works.
    const Texts saved = SavedAs("2.1");
    for (const std::string world : {"{", R"({"MapFacilityDataList":[]})"}) {
        // The empty set of files matters too: a failed load must not write a new player's save
        // either.
        for (const Texts& files : {saved, Texts()}) {
            PutOnDisk(files);
            UseWorld(world);
            Start();
            EXPECT_TRUE(Manager().HasLoadFailed());
            EXPECT_EQ(TakeMessages("Cannot use Assets/Res/Data/World"), 1);
            EXPECT_EQ(TakeMessages("nothing is saved in this run"), 1);

            Manager().SerializeResourceUserData();
            RunFrames();
            Manager().SaveForQuit();
            EXPECT_EQ(OnDisk(), files);
        }
    }
}

TEST_F(LoadingTest, ASaveThatIsOutOfReachAtTheStartIsNotReplacedWhenItComesBack) {
    const Texts saved = SavedAs("2.1");
    const std::string unplugged = DataFolder() + "/unplugged", drive = DataFolder() + "/drive";
    Files::Rename(SaveFolderPath(), unplugged);
    // The link points to a folder that does not exist yet, so the save can be neither read nor
    // written. Renaming the saved folder to that name later brings everything back at once.
    std::filesystem::create_directory_symlink(drive, SaveFolderPath());
    Start();
    EXPECT_EQ(TakeMessages("Cannot write to the folder"), 1);
    EXPECT_EQ(TakeMessages("nothing is saved in this run"), 1);

    Files::Rename(unplugged, drive);
    // The stores hold no loaded progress at this point, so writing them now would overwrite the
    // real save.
    Manager().SaveForQuit();
    EXPECT_EQ(OnDisk(), saved);
}

TEST_F(LoadingTest, ANewSaveFindsTheIdsKeptOnTheDevice) {
    Start();
    EXPECT_TRUE(Manager().SaveUserIDToLocal("user-7"));
    const std::string deviceId = DeviceID::GetNewDeviceID();
    // Both ids must come from somewhere outside the save folder, since that is gone completely.
    Files::Remove(SaveFolderPath());

    Start();
    EXPECT_EQ(PlayerBaseInfo::UserID(), "user-7");
    EXPECT_EQ(PlayerBaseInfo::DeviceID(), deviceId);
    EXPECT_EQ(PlayerResourceInfo::LeftPowerRecoveryTime(), PlayerResourceInfo::NoRecovery);
}

TEST_F(LoadingTest, AFileThatCannotBeReadStaysAndSoDoAllOthers) {
    for (const auto& [version, name] : {std::pair{"2.1", "/userResourceData.json"}, {"3.0", "/userBaseData.json"}}) {
        const Texts saved = SavedAs(version);
        PutOnDisk(saved);
        const std::string file = SaveFolderPath() + name, away = DataFolder() + "/away";
        Files::Rename(file, away);
        // A named pipe at the file's path exists but cannot be read like a file. That must not be
        // treated as missing or damaged, because either would replace the file. With 3.0 it is the
        // version itself that is out of reach.
        ASSERT_EQ(mkfifo(file.c_str(), 0600), 0);
        Start();
        EXPECT_GT(TakeMessages("Cannot read " + file), 0);
        EXPECT_EQ(TakeMessages("nothing is saved in this run"), 1);

        // Puts the real file back in the pipe's place before the last request to save, which must
        // not touch it.
        Files::Rename(away, file);
        Manager().SaveForQuit();
        EXPECT_EQ(OnDisk(), saved);
    }
}

}  // namespace
}  // namespace Game
