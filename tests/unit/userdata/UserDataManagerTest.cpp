/*
 * Checks when the manager writes the stores to disk and which of them, by comparing the save
 * folder with what the stores would give at that moment. Some tests delete a file or the whole
 * folder first, so that whatever is there afterwards must have been written again.
 */
#include "engine/base/Clock.h"
#include "engine/io/Files.h"
#include "unit/userdata/SampleProgress.h"
#include "unit/userdata/SaveTest.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerCloudInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerPackageInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/PlayerSettingInfo.h"

namespace Game {
namespace {

using UserDataManagerTest = SaveTest;

TEST_F(UserDataManagerTest, ASaveTakesTheFramesEndAndEveryTopicThatChanged) {
    Start();
    Files::Remove(SaveFolderPath() + "/adData.json");
    PlayerResourceInfo::ReduceResource(ResourceType::Gold, 30);
    Manager().SerializeResourceUserData();
    // Comes after the request and concerns another topic, yet belongs to the same save, which is
    // taken only when the frame ends.
    PlayerPackageInfo::AddPackageItem(501, 1);
    RunFrames();
    Texts atFramesEnd = InStores();

    PlayerMatchInfo::SetWinTimes(1);  // nobody asks for a save
    RunFrames();
    BeginRun();

    atFramesEnd.erase("adData.json");  // unchanged, and not asked for
    EXPECT_EQ(OnDisk(), atFramesEnd);
}

TEST_F(UserDataManagerTest, OnlyAWholeSaveWritesEverythingAndStampsIt) {
    Start();
    const int64_t created = PlayerBaseInfo::CacheFileCreatedTime();
    Clock::Skip(5);
    Manager().SerializeBaseUserData();
    Manager().Flush();
    // Saving a single topic leaves the stamp alone. The clock skips seconds while the stamps count
    // milliseconds, hence the 5000 below.
    EXPECT_EQ(PlayerBaseInfo::CacheFileUpdateTime(), created);

    Files::Remove(SaveFolderPath());
    Manager().SaveNow();
    EXPECT_EQ(PlayerBaseInfo::CacheFileUpdateTime(), created + 5000);
    EXPECT_EQ(OnDisk(), InStores());
}

TEST_F(UserDataManagerTest, TheLastOfManyQuickSavesStands) {
    Start();
    for (int level = 2; level <= 100; ++level) {
        PlayerMatchInfo::SetInstanceLevelID(level);
        Manager().SerializeMatchUserData();
        // Lets each save be taken but does not wait for the disk, so an earlier level must not
        // overtake a later one.
        RunFrames();
    }
    Start();
    EXPECT_EQ(PlayerMatchInfo::CurrentLevelId(), 100);
}

TEST_F(UserDataManagerTest, AFailedWriteKeepsTheOldSaveAndTheNextOneMakesUpForIt) {
    Start();
    const Texts old = OnDisk();
    MakeSampleProgress();
    {
        const FullDisk disk(400);  // room for the first two files, not for the third
        Manager().SerializeAllUserDatas(false);
        EXPECT_FALSE(Manager().Flush());
    }
    EXPECT_EQ(TakeMessages("userTaskData.json.new"), 1);
    // Nothing was replaced, not even the two files that had room, and no .new file is left over.
    EXPECT_EQ(OnDisk(), old);

    // Asks for the camera alone, but the topics of the failed save are still due and have to be
    // written with it.
    Manager().SerializeCameraPositionUserData();
    EXPECT_TRUE(Manager().Flush());
    EXPECT_EQ(OnDisk(), InStores());
}

TEST_F(UserDataManagerTest, StoresThatAreNotYetOrNoLongerFilledDoNotReachTheDisk) {
    StartWithSavedProgress();
    Texts expected = OnDisk();

    BeginRun();
    // Nothing has been loaded, so writing now would replace the saved progress with empty stores.
    // Only the settings may be saved this early.
    Manager().SerializeAllUserDatas(false);
    Manager().SerializeSettingData();
    Manager().Flush();
    expected["settingData.json"] = InStores()["settingData.json"];
    EXPECT_EQ(OnDisk(), expected);

    Start();
    Manager().SaveForQuit();
    PlayerCloudInfo::CloudVisibleDic().reset();
    PlayerSettingInfo::SetMusicMute(true);
    // No flush follows: after SaveForQuit the settings have to be on disk when this call returns.
    // The emptied clouds must not be written along with them.
    Manager().SerializeSettingData();
    expected["settingData.json"] = InStores()["settingData.json"];
    EXPECT_EQ(OnDisk(), expected);
}

}  // namespace
}  // namespace Game
