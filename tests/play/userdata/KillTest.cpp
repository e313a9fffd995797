#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <csignal>
#include <thread>

#include "engine/base/Guard.h"
#include "engine/base/PerRun.h"
#include "engine/io/Files.h"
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

using RealClock = std::chrono::steady_clock;

// The moments are dealt out to several tests, which can run side by side.
constexpr int Moments = 300, Shares = 5;
constexpr int KillsOnOneSave = 12;
constexpr int FramesWatched = 6;
constexpr int TaskPrice = 7, ChoicePrice = 5, ItemPrice = 3;
constexpr int Group = 4020001, Item = 501;
constexpr int Wages = 100;

/// What the player's process tells the test, in memory that both share.
struct Report {
    std::atomic<int> step;          ///< 0 while the game starts, then the number of the frame that is running
    std::atomic<int> roundsOnDisk;  ///< as far as the save has confirmed it
};

/// The whole game runs in a process of its own, plays round after round and is killed without warning, again and again
/// on the same folder. A round takes two frames: paying for a task and a story's choice, then finishing both and buying
/// an item. The next start must succeed and find some whole number of rounds, with open prices given back.
class KillTest : public SaveTest, public testing::WithParamInterface<int> {
protected:
    KillTest()
        : report_(*new(mmap(nullptr, sizeof(Report), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0))
                      Report) {}
    ~KillTest() override { munmap(&report_, sizeof(Report)); }

    void KillAgainAndAgain(bool withFullDisk) {
        StartGame();
        startBalances_ = PlayerResourceInfo::PlayerResourceDict();
        const auto lengths = MeasureSteps();

        int caughtWriting = 0;
        for (int kill = 0; kill < Moments / Shares && !HasFailure(); ++kill) {
            const int moment = GetParam() * Moments / Shares + kill;
            SCOPED_TRACE(moment);
            EndRun();
            if (kill % KillsOnOneSave == 0) {
                Files::Remove(SaveFolderPath());
                report_.roundsOnDisk = 0;
            }
            // The disk fills before loading or in one of the first frames, and has room for some of the files or none.
            const pid_t player = StartPlayer(withFullDisk ? moment % 5 : -1, moment * 37 % 500);
            // Each step gets its share of the kills, however long the others take.
            const int step = moment % lengths.size();
            WaitUntil([&] { return report_.step >= step; });
            std::this_thread::sleep_for(lengths[step] * (moment * 131 % Moments) / Moments);
            Kill(player);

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

    /// How long the start and each of the first frames take.
    std::vector<RealClock::duration> MeasureSteps() {
        std::vector<RealClock::duration> lengths;
        const pid_t player = StartPlayer(-1, 0);
        for (int step = 0; step <= FramesWatched; ++step) {
            const auto begin = RealClock::now();
            WaitUntil([&] { return report_.step > step; });
            // A busy machine must not turn one slow measurement into minutes.
            lengths.push_back(std::min<RealClock::duration>(RealClock::now() - begin, std::chrono::milliseconds(300)));
        }
        Kill(player);
        return lengths;
    }

    pid_t StartPlayer(int fullFromStep, size_t room) {
        EndRun();  // ends the game's threads: only one may be about at a fork
        report_.step = -1;
        const pid_t player = fork();
        if (player < 0) throw std::runtime_error("no process for the player");
        if (player == 0) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            Guard([&] { PlayRounds(fullFromStep, room); });
            _exit(1);
        }
        WaitUntil([&] { return report_.step >= 0; });
        return player;
    }

    static void WaitUntil(const std::function<bool()>& condition) {
        const auto limit = RealClock::now() + std::chrono::seconds(20);
        while (!condition() && RealClock::now() < limit) std::this_thread::sleep_for(std::chrono::microseconds(100));
        EXPECT_TRUE(condition());
    }

    static void Kill(pid_t player) {
        int status = 0;
        kill(player, SIGKILL);
        waitpid(player, &status, 0);
        EXPECT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "the player ended by itself";
    }

    void PlayRounds(int fullFromStep, size_t room) {
        NewRun();
        std::optional<FullDisk> disk;
        if (fullFromStep == 0) disk.emplace(room);
        report_.step = 0;
        Play::StartGame();

        while (true) {
            const int frame = ++report_.step;
            if (frame == fullFromStep) disk.emplace(room);
            const int round = PlayerMatchInfo::CurrentLevelId();
            frame % 2 == 1 ? Pay(round) : Finish(round);
            RunFrames();
            // Every third frame runs ahead of the disk.
            if (frame % 3 != 0 && Manager().Flush()) report_.roundsOnDisk = PlayerMatchInfo::CurrentLevelId() - 1;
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
        EXPECT_GE(rounds, report_.roundsOnDisk);
        EXPECT_EQ(std::ssize(PlayerTaskInfo::FinishedTaskIdList()), rounds);
        EXPECT_EQ(std::ssize(PlayerBuildingInfo::HadBoughtList()), rounds);
        EXPECT_EQ(PlayerPackageInfo::GetItemCount(Item), rounds);
        for (const auto& [type, price] :
             {std::pair(ResourceType::Diamond, ChoicePrice), {ResourceType::Gold, TaskPrice + ItemPrice}}) {
            EXPECT_EQ(PlayerResourceInfo::GetResource(type),
                      startBalances_.at(static_cast<int>(type)) + rounds * (Wages - price));
        }
    }

    Report& report_;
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
