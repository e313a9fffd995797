/*
 * Tests the rules that single stores keep, mostly on stores that no save has filled, so the
 * balances and lists begin empty. Each test makes a few calls, repeated or contradictory ones
 * among them, and then compares the whole store where it can, so an unwanted extra entry fails as
 * well. Where a store announces its changes, the test collects the events and checks their order
 * too.
 */
#include <climits>

#include "core/events/EventCenter.h"
#include "unit/userdata/SaveTest.h"
#include "userdata/BrandData.h"
#include "userdata/PlayerAvatarInfo.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerPackageInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/PlayerRoleAndNPCInfo.h"
#include "userdata/PlayerStoryInfo.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

class StoresTest : public SaveTest {
protected:
    // Ties the listener to the fixture's scope_, so the tests make no call of their own to remove
    // it.
    template <class Event, class Listener>
    void Hear(Event event, Listener listener) {
        EventCenter::Instance().AddEventListener(event, Bind(scope_, std::move(listener)));
    }
};

constexpr int Gold = static_cast<int>(ResourceType::Gold);

TEST_F(StoresTest, BalancesStopAtTheirLimits) {
    // Spending more than is held stops at 0, while adding a negative amount may go below it: 3 and
    // -5 give -2. INT_MIN is the hard case, as its negation does not fit an int. Spending it from
    // -9 has to give -9 + 2147483648, which is INT_MAX - 8, and from 1 it would pass INT_MAX and
    // stops there.
    const struct {
        int held, amount, afterAdding, afterSpending;
    } cases[] = {
        {4, 10, 14, 0},
        {3, -5, -2, 8},
        {INT_MAX - 1, 5, INT_MAX, INT_MAX - 6},
        {-9, INT_MIN, INT_MIN, INT_MAX - 8},
        {1, INT_MIN, INT_MIN + 1, INT_MAX},
    };
    for (const auto& [held, amount, afterAdding, afterSpending] : cases) {
        PlayerResourceInfo::SetResource({{1, held}, {2, held}});
        PlayerResourceInfo::AddResource(1, amount);
        PlayerResourceInfo::ReduceResource(2, amount);
        // Resource 3 was never set; reducing it makes an entry of 0, whatever the amount.
        PlayerResourceInfo::ReduceResource(3, amount);
        EXPECT_THAT(PlayerResourceInfo::PlayerResourceDict(),
                    ElementsAre(Pair(1, afterAdding), Pair(2, afterSpending), Pair(3, 0)));
    }
}

TEST_F(StoresTest, ATasksPriceComesBackOnlyWhenAskedFor) {
    // The later record for task 4 replaces this one, otherwise 9999 would come back.
    PlayerTaskInfo::AddAHadPayTaskId({4, Gold, 9999});
    for (const auto& [task, price] : {std::pair(1, 1), {2, 10}, {3, 100}, {4, 1000}}) {
        PlayerTaskInfo::AddAHadPayTaskId({task, Gold, price});
    }
    // The prices are powers of ten, so the sum tells whose came back. Finishing task 1, removing 2
    // and returning 3 with false drop the records without a refund. Only task 4 pays, and only
    // once, as the second call finds no record.
    PlayerTaskInfo::AddFinishedTaskId(1);
    PlayerTaskInfo::RemoveHadPayTaskIDForSubTask(2);
    PlayerTaskInfo::ReturnTaskCostByTaskId(3, false);
    PlayerTaskInfo::ReturnTaskCostByTaskId(4, true);
    PlayerTaskInfo::ReturnTaskCostByTaskId(4, true);

    EXPECT_EQ(PlayerResourceInfo::GetResource(Gold), 1000);
    EXPECT_THAT(PlayerTaskInfo::HadPayTaskIdList(), IsEmpty());
}

TEST_F(StoresTest, ProgressNeverGoesBackOrToAnotherChapter) {
    PlayerMatchInfo::SetInstanceLevelID(5);
    PlayerMatchInfo::SetInstanceLevelID(3);
    EXPECT_EQ(PlayerMatchInfo::CurrentLevelId(), 5);

    PlayerTaskInfo::SetUserTaskInfo(2, nullptr);
    PlayerTaskInfo::AddChapterPoint(2, 4);
    // Chapter 2 is the current one, so neither the 10 points for an earlier chapter nor the 0 for
    // a later one may touch its 4.
    PlayerTaskInfo::AddChapterPoint(1, 10);
    PlayerTaskInfo::SetChapterPoint(3, 0);
    EXPECT_EQ(PlayerTaskInfo::ChapterPoint(), 4);
}

TEST_F(StoresTest, ADailyTaskFollowsItsRow) {
    std::vector<int> announced;
    Hear(GameEventType::Task_UpdateTaskDailyInfo, [&](int id) { announced.push_back(id); });
    PlayerPackageInfo::AddPackageItem(501, 4);
    TaskDaily task;
    task.Init(1);  // collect 5 of item 501, once task 3020001 is done
    EXPECT_EQ(task.Current, 4);
    EXPECT_FALSE(task.CheckUnLock());

    PlayerTaskInfo::AddFinishedTaskId(3020001);
    EXPECT_TRUE(task.CheckUnLock());
    EXPECT_FALSE(task.IsCompleted);
    task.Add(1);
    EXPECT_TRUE(task.UnLock && task.IsCompleted);

    // Once the reward is taken, further items no longer count: Current stays at 5, and two
    // announcements are all that is heard.
    task.SetReceiveReward(true);
    task.Add(1);
    EXPECT_THAT(announced, ElementsAre(1, 1));

    PlayerTaskInfo::AddTaskDailyItem(task);
    PlayerTaskInfo::UpdateTaskDailyItem(task);
    EXPECT_EQ(PlayerTaskInfo::TaskDalies().at(0)->Current, 5);
}

TEST_F(StoresTest, RevertedChoicesNameOnlyOptionsWhosePriceCameBack) {
    PlayerFacilityInfo::AddCurrentOptionForGroup(13, 4020001);
    PlayerFacilityInfo::AddCurrentOptionForGroup(33, 4020003);
    const auto refunded = PlayerStoryInfo::SetCatchOptionDataList({
        {1, 4020001, Gold, 5},
        {2, 4020002, Gold, 20},  // no choice stored: the group's default
        {3, 4020003, Gold, 0},   // was free
        {4, 4020099, 0, 7},      // neither a choice nor a row
    });
    // The gold is 5 + 20: the second entry pays back too, but is not listed, as no choice was
    // stored for it. Instead its group gets the default 21, placed last because the dictionary
    // keeps the order of insertion. The last entry leaves no trace, not even an empty balance for
    // resource 0.
    EXPECT_THAT(refunded, ElementsAre(13));
    EXPECT_THAT(PlayerResourceInfo::PlayerResourceDict(), ElementsAre(Pair(Gold, 25)));
    EXPECT_THAT(PlayerFacilityInfo::FacilityGroupOptionDict(),
                ElementsAre(Pair(4020001, 13), Pair(4020003, 33), Pair(4020002, 21)));
}

TEST_F(StoresTest, AnItemThatIsUsedUpLeavesTheBackpack) {
    // Adding 1 and then 2 makes a single entry of 3. Using 1 leaves 2, while using 3 or even 5
    // leaves nothing and removes the entry.
    for (const auto& [used, left] : {std::pair(1, 2), {3, 0}, {5, 0}}) {
        PlayerPackageInfo::SetPackageDatas({});
        PlayerPackageInfo::AddPackageItem(501, 1);
        PlayerPackageInfo::AddPackageItem(501, 2);
        PlayerPackageInfo::UsePackageItem(501, used);
        // Item 502 is not held, so using it must neither fail nor make an entry.
        PlayerPackageInfo::UsePackageItem(502, used);
        EXPECT_EQ(PlayerPackageInfo::GetItemCount(501), left);
        EXPECT_EQ(PlayerPackageInfo::PackageList().size(), left > 0 ? 1u : 0u);
    }
}

TEST_F(StoresTest, ACharacterStoredAgainKeepsItsPlaceAndStaysDeleted) {
    for (const auto& [id, name] : {std::pair(1, "first"), {2, "other"}, {1, "again"}}) {
        PlayerRoleAndNPCInfo::SetCharacterData(
            std::make_shared<CharacterData>(CharacterData{.characterID = id, .characterName = name}));
    }
    EXPECT_EQ(PlayerRoleAndNPCInfo::CharacterDatas().at(0)->characterName, "again");
    // Had the second record for id 1 been appended, the older one could still turn up after the
    // deletion.
    EXPECT_TRUE(PlayerRoleAndNPCInfo::DeleteCharacterData(1));
    EXPECT_EQ(PlayerRoleAndNPCInfo::GetCharacterData(1), nullptr);
}

TEST_F(StoresTest, AFrameIsOwnedOnceItIsUnlocked) {
    Start();
    EXPECT_FALSE(PlayerAvatarInfo::HadAAvatarFrame(302));
    PlayerAvatarInfo::AddOrUnlockAnAvatarFrame(302);
    EXPECT_TRUE(PlayerAvatarInfo::HadAAvatarFrame(302));
    // Still the two frames of the table: unlocking changes the record of 302 and does not add
    // another.
    EXPECT_EQ(PlayerAvatarInfo::UserAvatarFrameDatas().size(), 2u);
}

TEST_F(StoresTest, ASuitListsItsPiecesBySlotWithUnknownOnesLast) {
    const SuitData suit(3);
    // The slots are 1, 2, 2 and 5. 10004 stands before 10002 because the suit's row names it
    // first, so equal slots keep the row's order.
    EXPECT_THAT(suit.All, ElementsAre(10001, 10004, 10002, 10003, 777));
    EXPECT_THAT(suit.HadId, ElementsAre(10001, 10002));
    EXPECT_EQ(TakeMessages("Clothe表中找不到对应ID：777"), 1);

    // A suit without a row has no pieces, but none of none must not count as complete.
    EXPECT_FALSE(SuitData(99).Complete());
    EXPECT_EQ(TakeMessages("no row 99"), 1);
}

TEST_F(StoresTest, TheLastPieceCompletesItsSuitAndBrand) {
    std::vector<std::string> heard;
    Hear(GameEventType::ClothesCollect_SuitComplete, [&](int suit) { heard.push_back(fmt::format("suit {}", suit)); });
    Hear(GameEventType::Task_TaskDataProgress, [&](TaskType, const TaskProgressInfo& info) {
        const auto& clothes = dynamic_cast<const ClothesTaskProgressInfo&>(info);
        // The last number is the suit's id and not a total: "makes 1 of 2" means one piece so far
        // in suit 2.
        heard.push_back(fmt::format("piece {} makes {} of {}", clothes.id, clothes.Progress, clothes.SuitId));
    });
    BrandData brand(1);
    // Suit 1 consists of 10001 alone, which is owned from the start. Suit 2 has 10002 and still
    // lacks 10003.
    EXPECT_EQ(brand.Progress, 1);

    brand.AddClothe(2, 10004);  // belongs to another suit
    brand.AddClothe(2, 10003);
    EXPECT_EQ(brand.Progress, 2);
    // The foreign piece is announced but leaves the count at 1. For the last piece, the suit's
    // completion is heard before the progress.
    EXPECT_THAT(heard, ElementsAre("piece 10004 makes 1 of 2", "suit 2", "piece 10003 makes 2 of 2"));
}

}  // namespace
}  // namespace Game
