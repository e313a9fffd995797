#include "engine/base/PerRun.h"
#include "engine/io/Files.h"
#include "support/DoomedPlayer.h"
#include "support/driver/Play.h"
#include "unit/userdata/SaveTest.h"
#include "userdata/PlayerBuildingInfo.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerPackageInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/PlayerStoryInfo.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {
namespace {

// The moments are dealt out to several tests, which can run side by side.
constexpr int Moments = 300, Shares = 5;
constexpr int KillsOnOneSave = 12;
constexpr int FramesWatched = 6;
constexpr int TaskPrice = 7, ChoicePrice = 5, ItemPrice = 3;
constexpr int Group = 4020001, Item = 501;
constexpr int Wages = 100;

/// The whole game runs in a process of its own, plays round after round and is killed without warning, again and again
/// on the same folder. A round takes two frames: paying for a task and a story's choice, then finishing both and buying
/// an item. The next start must succeed and find some whole number of rounds, with open prices given back.
class KillTest : public SaveTest, public testing::WithParamInterface<int> {
protected:
    void KillAgainAndAgain(bool withFullDisk) {
        StartGame();
        startBalances_ = PlayerResourceInfo::PlayerResourceDict();
        player_.MeasureSteps(FramesWatched, [this] { PlayRounds(-1, 0); });

        int caughtWriting = 0;
        for (int kill = 0; kill < Moments / Shares && !HasFailure(); ++kill) {
            const int moment = GetParam() * Moments / Shares + kill;
            SCOPED_TRACE(moment);
            EndRun();
            if (kill % KillsOnOneSave == 0) {
                Files::Remove(SaveFolderPath());
                *roundsOnDisk_ = 0;
            }
            // The disk fills before loading or in one of the first frames, and has room for some of the files or none.
            player_.PlayAndKill(moment, Moments,
                                [&] { PlayRounds(withFullDisk ? moment % 5 : -1, moment * 37 % 500); });

            const Texts left = OnDisk();
            caughtWriting += std::ranges::any_of(left, [](const auto& file) { return file.first.ends_with(".new"); });
            ExpectWholeRounds();
            // The next player gets the wreck as it was, so that recovering and refunding are killed too.
            EndRun();
            if (!left.empty()) PutOnDisk(left);
        }
        EXPECT_GT(caughtWriting, 0);
    }

private:
    void StartGame() {
        NewRun();
        Play::StartGame();
        Manager().Flush();
    }

    void PlayRounds(int fullFromStep, size_t room) {
        NewRun();
        std::optional<FullDisk> disk;
        if (fullFromStep == 0) disk.emplace(room);
        player_.NextStep();
        Play::StartGame();

        while (true) {
            const int frame = player_.NextStep();
            if (frame == fullFromStep) disk.emplace(room);
            const int round = PlayerMatchInfo::CurrentLevelId();
            frame % 2 == 1 ? Pay(round) : Finish(round);
            RunFrames();
            // Every third frame runs ahead of the disk.
            if (frame % 3 != 0 && Manager().Flush()) *roundsOnDisk_ = PlayerMatchInfo::CurrentLevelId() - 1;
        }
    }

    // As in the game, each step asks for less than it changes.
    static void Pay(int round) {
        PlayerResourceInfo::ReduceResource(ResourceType::Gold, TaskPrice);
        PlayerResourceInfo::ReduceResource(ResourceType::Diamond, ChoicePrice);
        Manager().SerializeResourceUserData();
        PlayerTaskInfo::AddAHadPayTaskId({round, static_cast<int>(ResourceType::Gold), TaskPrice});
        PlayerFacilityInfo::AddCurrentOptionForGroup(round, Group);
        PlayerBuildingInfo::AddAOptionId(round);
        PlayerStoryInfo::AddAUnfinishedStoryOption(
            {round, Group, static_cast<int>(ResourceType::Diamond), ChoicePrice});
    }

    static void Finish(int round) {
        for (const auto type : {ResourceType::Diamond, ResourceType::Gold}) {
            PlayerResourceInfo::AddResource(type, Wages);
        }
        PlayerTaskInfo::AddFinishedTaskId(round);
        PlayerStoryInfo::RemoveStoryOption(round);
        PlayerResourceInfo::ReduceResource(ResourceType::Gold, ItemPrice);
        PlayerPackageInfo::AddPackageItem(Item, 1);
        PlayerMatchInfo::SetInstanceLevelID(round + 1);
        round % 2 == 0 ? Manager().SerializeAllUserDatas(false) : Manager().SerializePackageData();
    }

    void ExpectWholeRounds() {
        StartGame();
        EXPECT_EQ(OnDisk().size(), 22u) << "nothing is left over, missing or set aside";

        const int rounds = PlayerMatchInfo::CurrentLevelId() - 1;
        EXPECT_GE(rounds, *roundsOnDisk_);
        EXPECT_EQ(std::ssize(PlayerTaskInfo::FinishedTaskIdList()), rounds);
        EXPECT_EQ(std::ssize(PlayerBuildingInfo::HadBoughtList()), rounds);
        EXPECT_EQ(PlayerPackageInfo::GetItemCount(Item), rounds);
        for (const auto& [type, price] :
             {std::pair(ResourceType::Diamond, ChoicePrice), {ResourceType::Gold, TaskPrice + ItemPrice}}) {
            EXPECT_EQ(PlayerResourceInfo::GetResource(type),
                      startBalances_.at(static_cast<int>(type)) + rounds * (Wages - price));
        }
    }

    DoomedPlayer player_;
    SharedMemory<std::atomic<int>> roundsOnDisk_;  ///< as far as the save has confirmed it
    PlayerResourceInfo::ResourceMap startBalances_;
};

TEST_P(KillTest, NothingIsLostOrGained) {
    KillAgainAndAgain(false);
}

TEST_P(KillTest, NothingIsLostOrGainedOnAFullDisk) {
    KillAgainAndAgain(true);
}

INSTANTIATE_TEST_SUITE_P(Share, KillTest, testing::Range(0, Shares));

}  // namespace
}  // namespace Game
