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

constexpr int Moments = 300;
constexpr int TaskPrice = 7, ChoicePrice = 5, ItemPrice = 3;
constexpr int Group = 4020001, Item = 501;
constexpr int Wages = 100;

/// What the player's process tells the test, in memory that both share.
struct Report {
    std::atomic<bool> hasBegun;
    std::atomic<int> framesPlayed;
    std::atomic<int> roundsOnDisk;  ///< as far as the save has confirmed it
};

/// A player in a process of their own plays round after round and is killed without warning, again and again on the
/// same folder. A round takes two frames: paying for a task and a story's choice, then finishing both and buying an
/// item. Whatever is found afterwards must be the state after some whole number of rounds, with open prices given back.
class KillTest : public SaveTest {
protected:
    KillTest()
        : report_(*new(mmap(nullptr, sizeof(Report), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0))
                      Report) {}
    ~KillTest() override { munmap(&report_, sizeof(Report)); }

    void KillAgainAndAgain(bool withFullDisk) {
        Start();
        startBalances_ = PlayerResourceInfo::PlayerResourceDict();
        const auto lifetime = TimeToPlay(6);

        int caughtWriting = 0;
        for (int moment = 0; moment < Moments && !HasFailure(); ++moment) {
            SCOPED_TRACE(moment);
            if (moment % 12 == 0) {
                Files::Remove(SaveFolderPath());
                report_.roundsOnDisk = 0;
            }
            // The disk fills before loading or in one of the first frames, and has room for some of the files or none.
            const pid_t player = StartPlayer(withFullDisk ? moment % 5 : -1, moment * 37 % 500);
            std::this_thread::sleep_for(lifetime * (moment * 131 % Moments) / Moments);
            Kill(player);

            const Texts left = OnDisk();
            caughtWriting += std::ranges::any_of(left, [](const auto& file) { return file.first.ends_with(".new"); });
            ExpectWholeRounds();
            // The next player gets the wreck as it was, so that recovering and refunding are killed too.
            if (!left.empty()) PutOnDisk(left);
        }
        EXPECT_GT(caughtWriting, 0);
    }

private:
    RealClock::duration TimeToPlay(int frames) {
        const pid_t player = StartPlayer(-1, 0);
        const auto begin = RealClock::now();
        WaitUntil([&] { return report_.framesPlayed >= frames; });
        const auto time = RealClock::now() - begin;
        Kill(player);
        // A busy machine must not turn one slow measurement into minutes.
        return std::min<RealClock::duration>(time, std::chrono::milliseconds(120));
    }

    pid_t StartPlayer(int fullFromFrame, size_t room) {
        EndRun();  // ends the writer: only one thread may be about at a fork
        report_.hasBegun = false;
        report_.framesPlayed = 0;
        const pid_t player = fork();
        if (player < 0) throw std::runtime_error("no process for the player");
        if (player == 0) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            Guard([&] { Play(fullFromFrame, room); });
            _exit(1);
        }
        WaitUntil([&] { return report_.hasBegun.load(); });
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

    void Play(int fullFromFrame, size_t room) {
        BeginRun();
        std::optional<FullDisk> disk;
        if (fullFromFrame == 0) disk.emplace(room);
        report_.hasBegun = true;
        Manager().DeserializeAllUserDatas();

        for (int frame = 1; !Manager().HasLoadFailed(); ++frame) {
            if (frame == fullFromFrame) disk.emplace(room);
            const int round = PlayerMatchInfo::CurrentLevelId();
            frame % 2 == 1 ? Pay(round) : Finish(round);
            RunFrames();
            // Every third frame runs ahead of the disk.
            if (frame % 3 != 0 && Manager().Flush()) report_.roundsOnDisk = PlayerMatchInfo::CurrentLevelId() - 1;
            report_.framesPlayed = frame;
        }
    }

    // As in the game, each step asks for less than it changes.
    static void Pay(int round) {
        PlayerResourceInfo::ReduceResource(ResourceType::Yurbel, TaskPrice);
        PlayerResourceInfo::ReduceResource(ResourceType::Diamond, ChoicePrice);
        Manager().SerializeResourceUserData();
        PlayerTaskInfo::AddAHadPayTaskId({round, static_cast<int>(ResourceType::Yurbel), TaskPrice});
        PlayerFacilityInfo::AddCurrentOptionForGroup(round, Group);
        PlayerBuildingInfo::AddAOptionId(round);
        PlayerStoryInfo::AddAUnfinishedStoryOption(
            {round, Group, static_cast<int>(ResourceType::Diamond), ChoicePrice});
    }

    static void Finish(int round) {
        for (const auto type : {ResourceType::Yurbel, ResourceType::Diamond, ResourceType::Gold}) {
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
        Start();
        EXPECT_FALSE(Manager().HasLoadFailed());
        EXPECT_EQ(OnDisk(), InStores());

        const int rounds = PlayerMatchInfo::CurrentLevelId() - 1;
        EXPECT_GE(rounds, report_.roundsOnDisk);
        EXPECT_EQ(std::ssize(PlayerTaskInfo::FinishedTaskIdList()), rounds);
        EXPECT_EQ(std::ssize(PlayerBuildingInfo::HadBoughtList()), rounds);
        EXPECT_EQ(PlayerPackageInfo::GetItemCount(Item), rounds);
        for (const auto& [type, price] : {std::pair(ResourceType::Yurbel, TaskPrice),
                                          {ResourceType::Diamond, ChoicePrice},
                                          {ResourceType::Gold, ItemPrice}}) {
            EXPECT_EQ(PlayerResourceInfo::GetResource(type),
                      startBalances_.at(static_cast<int>(type)) + rounds * (Wages - price));
        }
    }

    Report& report_;
    PlayerResourceInfo::ResourceMap startBalances_;
};

TEST_F(KillTest, NothingIsLostOrGained) {
    KillAgainAndAgain(false);
}

TEST_F(KillTest, NothingIsLostOrGainedOnAFullDisk) {
    KillAgainAndAgain(true);
}

}  // namespace
}  // namespace Game
