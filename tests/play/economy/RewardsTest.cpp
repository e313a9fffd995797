/*
 * Drives the reward window, the task reward panel, the news windows and the backpack through
 * events and taps, and checks what they show, tell and pay. Events raised by the game are noted in
 * heard_, and Heard() hands the notes over and empties them, so a loop can judge each round by
 * itself. The waits are part of the checks: a tap that comes too early must not close a window.
 * Most tests start in the garden with 600 gold, from which the expected balances are counted.
 */
#include "config/EconomyTables.h"
#include "core/scenes/SceneController.h"
#include "core/ui/PopupManager.h"
#include "core/ui/UIManager.h"
#include "economy/reward/RewardItemView.h"
#include "engine/app/Screen.h"
#include "engine/ui/List.h"
#include "engine/ui/Ui.h"
#include "main/scenes/MainScene.h"
#include "play/economy/EconomyFixture.h"
#include "support/driver/Census.h"
#include "support/driver/Tutorial.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerPackageInfo.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// All are 1080 high, which the fixed heights in the tests below rely on.
constexpr Vec2 Screens[] = {{1440, 1080}, {1920, 1080}, {2520, 1080}};

// In global coordinates, so that widgets under different parents can be compared and the result
// can be tapped.
Vec2 CentreOf(const Ref<UI::Widget>& widget) {
    return widget->LocalToGlobal(widget->Size() * 0.5f);
}

class EconomyRewards : public EconomyFixture {
protected:
    void SetUp() override { StartInGarden(); }

    // The tap after the button must neither pay the reward again nor skip the next one in the
    // queue.
    static void TakeTaskReward() {
        Play::Wait(0.7);
        Play::Press("m_continueBtn");
        TapAway();  // a second tap
    }
};

// The result is a row's distance from the middle, and the lowest pops first: of five rows the
// third has 0 and the outer two have 2. An even count has two rows at 0.
TEST(EconomyRewardRows, PopFromTheMiddleOutwards) {
    for (const auto& order : std::vector<std::vector<int>>{{0}, {0, 0}, {1, 0, 0, 1}, {2, 1, 0, 1, 2}}) {
        const int total = static_cast<int>(order.size());
        for (int index = 0; index < total; ++index) EXPECT_EQ(RewardItemView::ShowIndex(index, total), order[index]);
    }
}

TEST_F(EconomyRewards, TheWindowCentresItsRowsAndIsTappedAwayWithinASecond) {
    std::optional<Census> before;
    for (const int count : {8, 1, 2, 5, 6, 12}) {
        Raise(Event::UICommon_ShowRewardWindow, std::vector<RewardItem>(count, {Gold, 5}), RewardShowType::Normal);
        Raise(Event::UICommon_ShowRewardWindow, {{Diamond, 7}}, RewardShowType::Normal);  // dropped
        TapAway();                                                                        // too early
        Play::Wait(0.4);
        const auto list = Play::Find("m_list").As<UI::List>();
        ASSERT_EQ(Play::Texts("m_list"), Lines(count, "x5"));
        // When the rows are centred, the first and the last lie equally far from the middle,
        // whatever their count: centres at 860 and 1060 give 960.
        EXPECT_NEAR((CentreOf(list->RowOf(0)).x + CentreOf(list->RowOf(count - 1)).x) / 2, 960, 1) << count;
        TapAway();
        ASSERT_FALSE(Play::Find("RewardWindow"));
        Play::Wait(1);
        // Taken after the first round, so that what the first opening loads and keeps does not
        // count as growth.
        if (!before) before = Census::Take();
    }
    // Sounds and timers come and go with the garden's birds.
    EXPECT_THAT(Census::Take().GrowthSince(*before), Not(testing::ContainsRegex("widgets|listeners|lent instances")));
    // Six windows have shown gold and none has paid it.
    EXPECT_EQ(Balance(Gold), 600);
}

TEST_F(EconomyRewards, AnExchangeShowsItsAmountsOnlyWhenItHasTurned) {
    RewardItem prize(Hour, 2);
    prize.SetReplaceAward("ui://Res_Game/icon-wardrobe", "");
    Open(Event::UICommon_ShowRewardWindow, {prize}, RewardShowType::Raffle);
    EXPECT_THAT(Play::Texts("m_list"), IsEmpty());
    EXPECT_EQ(Play::Find("m_list/icon")->Scale(), Vec2(0, 0));
    Play::Wait(0.7);
    EXPECT_THAT(Play::Texts("m_list"), ElementsAre("60:00", "x2"));
    EXPECT_EQ(Play::Find("m_list/icon")->Scale(), Vec2(1, 1));
}

TEST_F(EconomyRewards, EachModeTellsItsOwnWhenItCloses) {
    Note(Event::UICommon_CloseWindowPanel, "closed");
    Note(Event::MainView_BuildEvaluateWindow, "rate");
    Note(Event::UI_ShowRoomStoreView, "store");
    Note(Event::UI_ShowClothesChangeView, "wardrobe");
    EventCenter::Instance().AddEventListener(Event::Raffle_GetRewardComplete, Bind(scope_, [&](RaffleType type, int) {
                                                 heard_.push_back(type == RaffleType::AD ? "wish" : "gold");
                                             }));
    using enum RewardShowType;
    // A first pass asks for a rating only in the last row: level 3 is too early for it, and the
    // player of the fifth row has rated and jumps away. The order in heard counts too, as a jump
    // is told before the closing and the rating after it.
    const struct {
        RewardShowType mode;
        int level;
        bool hasRated, jumps;
        Lines heard;
    } cases[] = {
        {Normal, 4, false, false, {"closed"}},
        {Raffle, 4, false, false, {"closed", "wish"}},
        {GoldRaffle, 4, false, false, {"closed", "gold"}},
        {FirstPass, 3, false, false, {"closed"}},
        {FirstPass, 4, true, true, {"store", "closed"}},
        {GiftBagClothes, 4, false, true, {"wardrobe", "closed"}},
        {FirstPass, 4, false, false, {"closed", "rate"}},
    };
    for (const auto& [mode, level, hasRated, jumps, heard] : cases) {
        PlayerMatchInfo::SetCurrentLevelIDByGM(level);
        PlayerBaseInfo::SetUserEvaluated(hasRated);
        Open(Event::UICommon_ShowRewardWindow, {{Gold, 5}}, mode);
        Play::Wait(0.2);
        jumps ? Play::Press("RewardWindow/btn_go") : TapAway();
        Play::Wait(0.3);
        EXPECT_EQ(Heard(), heard);
        // Closes the view that the jump asked for, so that the next round starts without it.
        if (jumps) Raise(mode == FirstPass ? Event::UI_CloseRoomStoreView : Event::UI_CloseClothesChangeView);
    }
}

TEST_F(EconomyRewards, AFirstPassNeitherLeadsAwayNorAsksForARatingWhenATutorialIsDue) {
    Note(Event::MainView_BuildEvaluateWindow, "rate");
    // At this level a first pass does ask for a rating, as the last case of the test above shows,
    // so silence here is due to the tutorial.
    PlayerMatchInfo::SetCurrentLevelIDByGM(4);
    SceneController::Instance()->Scene().As<MainScene>()->SetToEexcutedTutorialld(9010501);
    Open(Event::UICommon_ShowRewardWindow, {{Gold, 5}}, RewardShowType::FirstPass);
    Play::Wait(0.2);
    EXPECT_FALSE(Play::Find("RewardWindow/btn_go")->IsEnabled());

    Tutorial::Begin(9010501);
    TapAway();
    EXPECT_FALSE(Play::Find("RewardWindow"));
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(EconomyRewards, TheBoxFliesFromItsPlaceToTheMiddleOfAnyScreen) {
    for (const Vec2 size : Screens) {
        Screen::SetSize(size);
        Play::Frames();
        PopupManager::Instance().ShowRewardWinodw({{Gold, 5}}, RewardShowType::TaskReward, {300, 200, 0},
                                                  Bind(scope_, [&] { heard_.push_back("closed"); }));
        // The place is given with y counted from the bottom, while widgets count from the top:
        // 1080 - 200 = 880.
        EXPECT_LT((CentreOf(Play::Find("_boxHolder")) - Vec2(300, 880)).Length(), 1);
        Play::Wait(1);
        EXPECT_LT((CentreOf(Play::Find("_boxHolder")) - size * 0.5f).Length(), 50);
        // The box arrives first; its rewards are listed only later.
        EXPECT_FALSE(Play::Find("m_list"));
        Play::Wait(1.8);
        EXPECT_THAT(Play::Texts("m_list"), ElementsAre("x5"));
        TapAway();
        EXPECT_THAT(Heard(), ElementsAre("closed"));
    }
}

TEST_F(EconomyRewards, TheCoinsLandOnTheGoldCounterOfAnyScreen) {
    Open(Event::Backpack_BuildBackpackMediator);
    for (const Vec2 size : Screens) {
        Screen::SetSize(size);
        Raise(Event::TaskFeedBack_BuildRewardMediator, 1030401, 0);
        TakeTaskReward();
        const auto holder = Play::Find("m_coinHolder");
        // Looked up while the panel still stands, since it is read after the panel has closed.
        const auto trail = holder->Node()->Descendant("Coin")->Parent();
        Play::WaitUntil("the panel to close", [] { return !Play::Find("RewardMediator"); }, 1);

        // The node counts y upwards and widgets count it downwards, hence the sign. The flight is
        // measured from 30 above the middle of the root, and start plus flight has to end on the
        // counter's icon.
        const Vec2 flown{trail->LocalPosition().x, -trail->LocalPosition().y};
        const Vec2 start = UI::Root::Instance().Size() * 0.5f - Vec2(0, 30);
        EXPECT_LT(
            (UI::Root::Instance().LocalToGlobal(start + flown) - CentreOf(Play::Find("m_resGoldLabel/icon"))).Length(),
            2);
    }
}

TEST_F(EconomyRewards, TaskRewardsQueueAndEachIsPaidOnce) {
    // The balance is read inside the event, which shows that the gold is there before the task
    // hears of it. Task 2 also asks for another reward from within, while the queue is being
    // worked off.
    EventCenter::Instance().AddEventListener(Event::Task_TaskFinished, Bind(scope_, [&](TaskType, int id) {
                                                 heard_.push_back(fmt::format("{} with {}", id, Balance(Gold)));
                                                 if (id == 2)
                                                     Raise(Event::TaskFeedBack_BuildRewardMediator, 1030501, 0);
                                             }));
    // The repeated request for task 1 brings no second panel. The unknown reward 404 still gets
    // one, with an empty amount, so that task 3 can finish.
    Raise(Event::TaskFeedBack_BuildRewardMediator, 1030401, 1);
    Raise(Event::TaskFeedBack_BuildRewardMediator, 1030401, 1);
    Raise(Event::TaskFeedBack_BuildRewardMediator, 404, 3);
    Raise(Event::TaskFeedBack_BuildRewardMediator, 1030402, 2);
    EXPECT_EQ(TakeMessages("no reward 404"), 1);

    for (const char* amount : {"+200", "", "+500", "+150"}) {
        EXPECT_EQ(Play::Find("m_rewardNum").As<UI::Text>()->GetText(), amount);
        EXPECT_FALSE(PlayerTaskInfo::AllowOpenTaskWindow());
        TakeTaskReward();
        Play::Wait(1);
    }
    // 600 + 200 = 800, then 404 adds nothing, then 800 + 500 = 1300. The last 150 come with task
    // id 0, for which no finished task is told, and make 1450.
    EXPECT_THAT(Heard(), ElementsAre("1 with 800", "3 with 800", "2 with 1300"));
    EXPECT_EQ(Balance(Gold), 1450);
    EXPECT_FALSE(Play::Find("RewardMediator"));
    EXPECT_TRUE(PlayerTaskInfo::AllowOpenTaskWindow());
}

TEST_F(EconomyRewards, AnEarlyEndKeepsTheThanksAndLeavesATasksRewardToItsTask) {
    Open(Event::Backpack_BuildBackpackMediator);  // a counter to fly to
    Note(Event::Task_TaskFinished, "finished");
    Raise(Event::TaskFeedBack_BuildRewardMediator, 1030402, 1);
    Raise(Event::TaskFeedBack_BuildRewardMediator, 1030501, 0);
    TakeTaskReward();
    Raise(Event::TaskFeedBack_CloseRewardMediator);
    Play::Wait(1);
    EXPECT_TRUE(PlayerTaskInfo::AllowOpenTaskWindow());
    EXPECT_THAT(Heard(), IsEmpty());
    Play::Restart(Play::Ending::Kill);
    // 600 + 150: the thanks, which belong to no task, are kept though they were still queued. The
    // 500 of task 1 are not paid, just as its finish was not told.
    EXPECT_EQ(Balance(Gold), 750);
}

TEST_F(EconomyRewards, NewsStayUntilTheyHaveComeHoweverOneClicksOn) {
    const struct {
        const char* window;
        void (*open)();
        int clicks;  // until it goes, with one every half second
    } news[] = {
        {"GivePowerWindow", [] { Raise(Event::Task_ShowGivePowerWindow, 3020104); }, 5},
        {"ClothesGetWindow", [] { PopupManager::Instance().ShowClohteGetWindow({}, 10004); }, 3},
    };
    for (const auto& [window, open, clicks] : news) {
        for (const bool byKey : {false, true}) {
            open();
            int clicked = 0;
            // The count tells when the window gave way: 5 clicks, at 0, 0.5, 1, 1.5 and 2 s, mean
            // that the first four left it standing. The bound of 9 turns a window that never
            // closes into a failure instead of an endless loop.
            for (; Play::Find(window) && clicked < 9; ++clicked) {
                byKey ? Play::PressBack() : Play::TapExactly({960, 540});
                Play::Wait(0.5);
            }
            EXPECT_EQ(clicked, clicks) << window;
        }
    }
}

TEST_F(EconomyRewards, ThePowerGiftHandsOverItsIconOnce) {
    EventCenter::Instance().AddEventListener(Event::MainView_OnGivePowerBack,
                                             Bind(scope_, [&](Vec3, const Ref<UI::Image>& icon, int taskId) {
                                                 EXPECT_TRUE(icon && icon->IsVisible());
                                                 heard_.push_back(std::to_string(taskId));
                                             }));
    Open(Event::Task_ShowGivePowerWindow, 3020104);
    EXPECT_THAT(Play::Texts("m_decsTxt"), ElementsAre(testing::HasSubstr("Granny Hazel")));
    EXPECT_FALSE(Play::Find("powerIcon"));
    Play::Wait(1.3);
    // Two taps in a row, of which only one may hand the icon over.
    Play::DoubleTap(CentreOf(Play::Find("m_nextBtn")));
    Play::Wait(2);
    EXPECT_THAT(Heard(), ElementsAre("3020104"));
    EXPECT_FALSE(Play::Find("GivePowerWindow"));
}

class EconomyBackpack : public EconomyRewards {
protected:
    static void Choose(int cell) { Play::Tap(CentreOf(Play::Find("m_list").As<UI::List>()->RowOf(cell))); }
};

TEST_F(EconomyBackpack, ListsPilesByKindAndOpensThePurse) {
    // Items of one kind are joined, and purses are split at 20: 3 + 2 trowels make a pile of 5,
    // and 21 purses make 20 and 1. The nine of 1020201 appear under neither tab.
    for (const RewardItem& item : {RewardItem(Purse, 21), {Trowel, 3}, {Trowel, 2}, {1020005, 1}, {1020201, 9}})
        item.Receive();
    Open(Event::Backpack_BuildBackpackMediator);
    Play::Press("btn_match");
    EXPECT_THAT(Play::Texts("m_list"), ElementsAre("5", "1"));
    Choose(0);
    EXPECT_THAT(Play::Texts("item_name"), ElementsAre("Trowel"));
    EXPECT_FALSE(Play::Find("bnt_user"));

    Play::Press("btn_plot");
    EXPECT_THAT(Play::Texts("m_list"), ElementsAre("20", "1"));
    EXPECT_THAT(Play::Texts("item_name"), ElementsAre("Nothing Selected"));
    // The smaller pile holds a single purse, so one use removes its cell, and with it the choice
    // and the button.
    Choose(1);
    Play::Press("bnt_user");
    Play::Wait(0.7);
    EXPECT_THAT(Play::Texts("RewardWindow/m_list"), ElementsAre("x200"));
    TapAway();
    EXPECT_THAT(Play::Texts("m_list"), ElementsAre("20"));
    EXPECT_THAT(Play::Texts("m_resGoldLabel"), ElementsAre("800"));
    EXPECT_FALSE(Play::Find("bnt_user"));
    Play::Press("BackpackMediator/closeButton");
    EXPECT_FALSE(Play::Find("BackpackMediator"));

    // The use and its gold have to be saved already when the game is killed.
    Play::Restart(Play::Ending::Kill);
    EXPECT_EQ(std::pair(PlayerPackageInfo::GetItemCount(Purse), Balance(Gold)), std::pair(20, 800));
}

TEST_F(EconomyBackpack, ShowsWhatWasBoughtInAShopOverIt) {
    RewardItem(Trowel, 1).Receive();
    Open(Event::Backpack_BuildBackpackMediator);
    Play::Press("btn_match");
    Raise(Event::Shop_BuildShopMediator, GoodsType::PropGoods);
    Play::Wait(1);
    // Arrives while the shop covers the backpack, which has to show 1 + 3 once it is on top again.
    RewardItem(Trowel, 3).Receive();
    Play::Press("ShopMediator/closeButton");
    Play::Wait(1);
    EXPECT_THAT(Play::Texts("m_list"), ElementsAre("4"));
}

TEST_F(EconomyBackpack, LetsGoOfTheTasksPackageAlsoWhenALevelIsStartedOverIt) {
    Open(Event::Backpack_BuildBackpackMediator);
    // Without this the last check would also hold if the package had never been loaded.
    ASSERT_TRUE(UI::Packages::Has("Panel_Task"));
    Travel::CloseDoorsToMatch();
    Travel::WaitForDoors();
    UIManager::Instance().RemoverUnusedPackage();
    EXPECT_FALSE(UI::Packages::Has("Panel_Task"));
}

TEST_F(EconomyBackpack, AFaultyItemIsOnePileAndIsNotUsedUp) {
    EditRow<ItemsCfgManager>(Purse, [](ItemsConfig& item) {
        // A pile limit of 0 cannot divide the count, so all 30 have to stay in one pile.
        item.maxPildNum = 0;
        item.itemParams = {1, 1010002};
    });
    RewardItem(Purse, 30).Receive();
    Open(Event::Backpack_BuildBackpackMediator);
    Choose(0);
    Play::Press("bnt_user");
    EXPECT_EQ(TakeMessages("1020304"), 2);
    EXPECT_THAT(Play::Texts("m_list"), ElementsAre("30"));
    EXPECT_EQ(PlayerPackageInfo::GetItemCount(Purse), 30);
}

TEST_F(EconomyBackpack, TellsTheTasksOnlyOfWhatWasThereToUse) {
    RewardItem(Trowel, 3).Receive();
    Note(Event::User_UpdatePackageInfo, "changed");
    Note(Event::Task_UpdateTaskDailyProgress, "daily");
    Note(Event::Task_RoomTaskProgressUpdate, "room");
    RewardItem(Hour, 1).Receive();
    // 0 takes nothing, 5 takes the three that are there, and 1 finds none left, so only the middle
    // one is told.
    for (const int count : {0, 5, 1}) Raise(Event::User_ReducePackageItem, Trowel, count);
    EXPECT_THAT(Heard(), ElementsAre("changed", "daily", "room"));
    EXPECT_THAT(PlayerPackageInfo::PackageList(), IsEmpty());
}

}  // namespace
}  // namespace Game
