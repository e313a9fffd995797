#include "support/driver/Nursery.h"

#include <gmock/gmock.h>

#include "core/module/Facade.h"
#include "engine/base/Clock.h"
#include "engine/ui/Ui.h"
#include "plant/PlantHelper.h"
#include "plant/PlantProxy.h"
#include "support/EngineTest.h"
#include "support/ServerStub.h"
#include "support/driver/Census.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "support/driver/Rooms.h"
#include "support/driver/StandIns.h"
#include "support/driver/Travel.h"
#include "support/driver/Tutorial.h"
#include "support/robot/Board.h"
#include "support/robot/Robot.h"
#include "userdata/PlayerResourceInfo.h"
#include "world/CameraController.h"

namespace Game {
namespace {

using Event = GameEventType;
using Lines = std::vector<std::string>;
using Levels = std::vector<int>;

class NurseryTest : public EngineTest {
protected:
    static void Start(int matchLevel = 1) {
        Nursery::StartInGarden(matchLevel);
        Nursery::Open();
    }
    static void Restart(Play::Ending ending, double secondsAway = 0) {
        Play::Restart(ending, secondsAway);
        Travel::ThroughLogin();
        Play::Wait(3);
        Nursery::Open();
    }
    static void Press(const char* button, int times = 1) {
        for (int i = 0; i < times; ++i) Play::Press(button);
    }
    static void PressAndWait(const char* button) {
        Play::Press(button);
        Play::Wait(0.6);
    }

    static int Diamonds() { return PlayerResourceInfo::GetResource(ResourceType::Diamond); }
    static Lines Bag() { return Play::Texts("m_btnSeeds"); }
    static Lines Tree() { return Play::Find("m_assetsBtn") ? Play::Texts("m_assetsBtn") : Lines(); }
    static bool IsShown(int fieldId, const char* part) {
        return PlantHelper::FieldComponent(fieldId)->Child(part)->IsOnScreen();
    }
    /// As the fields show them, which has to be as the model has them.
    static Levels Crops(std::initializer_list<int> fieldIds) {
        Levels levels;
        for (const int id : fieldIds) {
            const std::string& icon = PlantHelper::FieldComponent(id)->Child<UI::Loader>("m_fruit")->Address();
            levels.push_back(IsShown(id, "m_fruit") ? icon.back() - '0' : 0);
            EXPECT_EQ(levels.back(), PlantProxy::Find()->FindField(id)->Level) << "field " << id;
        }
        return levels;
    }
};

TEST_F(NurseryTest, TheTutorialLeadsToTheFirstHarvestAndComesOnce) {
    Rooms::StartInGarden(0);
    Rooms::Enter();
    Tutorial::SwitchOn();
    Play::Press("m_btnplant");
    EXPECT_EQ(Tutorial::FollowStep(), 9011301);
    EXPECT_EQ(Tutorial::FollowStep(), 9011302);
    EXPECT_EQ(Tutorial::WaitForStep(), 9011303);
    Nursery::Drag(2, 1);
    EXPECT_EQ(Crops({1, 2, 8}), (Levels{1, 1, 2})) << "only the way that the finger shows";
    Tutorial::Follow();
    EXPECT_EQ(Crops({1, 2, 8}), (Levels{0, 0, 0}));
    EXPECT_EQ(Diamonds(), 8);

    Press("m_btnSeeds", 2);
    Nursery::Drag(1, 2);
    EXPECT_EQ(Crops({1, 2}), (Levels{0, 2}));
    Press("btn_back");
    EXPECT_EQ(Play::Texts("m_resLabel"), Lines{"8"}) << "in the room";
    Play::Press("m_btnplant");
    EXPECT_EQ(Tutorial::Step(), 0);
}

TEST_F(NurseryTest, SowingSpendsASeedForEachCropAndTheyComeBackOneByOne) {
    Start(40);
    EXPECT_EQ(Bag(), Lines{"20/20"});
    const Ref<UI::Widget> bag = Play::Find("m_btnSeeds");
    for (int seed = 0; seed < 21; ++seed) Play::TapExactly(bag->LocalToGlobal(bag->Size() / 2));
    EXPECT_EQ(Crops({1, 20, 21}), (Levels{1, 1, 0}));
    EXPECT_EQ(Play::Texts("MiddleWarnTips"), Lines{"Out of seeds. More are on the way!"});
    EXPECT_EQ(Play::RecordedEvents("generate_merge_seed").size(), 1);
    Play::Wait(15);
    EXPECT_EQ(Bag(), (Lines{"0/20", "00:15"}));
    Play::Wait(60);
    EXPECT_EQ(Bag(), (Lines{"2/20", "00:15"}));
    EXPECT_FALSE(Play::Find("TaskMediator")) << "the idle watch rests";

    Play::Pause(300);
    EXPECT_EQ(Bag().front(), "12/20");
    Play::Wait(240);
    EXPECT_EQ(Bag(), Lines{"20/20"});
}

TEST_F(NurseryTest, AFullBedTakesNoSeedAndALockedFieldSaysWhenItOpens) {
    Start();
    Press("m_btnSeeds", 10);
    EXPECT_EQ(Bag().front(), "11/20");
    EXPECT_EQ(Crops({3, 4, 15}), (Levels{1, 0, 1}));
    Play::Tap(Nursery::PointOf(1));
    EXPECT_FALSE(Play::Find("MiddleWarnTips"));
    Play::Tap(Nursery::PointOf(5));
    EXPECT_EQ(Play::Texts("MiddleWarnTips"), Lines{"Opens at level 17."});
}

TEST_F(NurseryTest, OnlyACropDroppedOnItsEqualMerges) {
    Start(15);
    Nursery::Plant({1, 1, 2});
    const Vec2 first = Nursery::PointOf(1), second = Nursery::PointOf(2);
    Play::TouchDown(first);
    Play::TouchMove(second);
    EXPECT_TRUE(IsShown(1, "m_light") && IsShown(2, "m_light") && !IsShown(1, "m_fruit"));
    Play::TouchDown(Nursery::PointOf(3), 1);  // a second finger takes nothing over
    Play::TouchUp(Nursery::PointOf(3), 1);
    Play::TouchMove(Nursery::PointOf(3));
    EXPECT_FALSE(IsShown(2, "m_light") || IsShown(3, "m_light"));
    Play::TouchMove(second);
    Play::TouchMove({200, 1000});
    Play::TouchUp({200, 1000});
    EXPECT_EQ(Crops({1, 2, 3}), (Levels{1, 1, 2})) << "dragged away";

    for (const auto [from, to] : {std::pair{1, 3}, {1, 4}, {1, 5}, {1, 1}, {4, 2}, {5, 2}}) {
        Nursery::Drag(from, to);
        EXPECT_EQ(Crops({1, 2, 3, 4, 5}), (Levels{1, 1, 2, 0, 0})) << from << " to " << to;
        EXPECT_FALSE(IsShown(from, "m_light"));
    }
    Play::Drag(first, second + Vec2{68, 68});  // the corner still belongs to the field
    Nursery::Drag(3, 2);
    EXPECT_EQ(Crops({1, 2, 3}), (Levels{0, 3, 0}));
}

TEST_F(NurseryTest, AHarvestIsAnnouncedAsItsDiamondLandsOrTheNurseryCloses) {
    Start();
    const int before = Diamonds();
    Levels announced;
    EventCenter::Instance().AddEventListener(
        Event::MainView_UpdateSingleResource,
        Bind(scope_, [&](ResourceType, int amount) { announced.push_back(amount - before); }));
    Nursery::Plant({2, 2, 0, 0, 0, 0, 2, 2});
    Nursery::Drag(1, 2);
    EXPECT_EQ(Play::Texts("m_resLabel"), Lines{std::to_string(before)});
    Play::Wait(1.3);
    EXPECT_EQ(Play::Texts("m_resLabel"), Lines{std::to_string(before + 8)});
    Nursery::Drag(7, 8);
    Press("btn_back");
    Play::Wait(2);
    EXPECT_EQ(announced, (Levels{8, 16}));

    Restart(Play::Ending::Kill);
    EXPECT_EQ(Diamonds(), before + 16);
    EXPECT_EQ(Crops({1, 2, 7, 8}), (Levels{0, 0, 0, 0}));
}

TEST_F(NurseryTest, AFrenzySowsForNothingForAMinuteAndObeysTheAdsQuota) {
    Start();
    Press("m_btnSeeds");
    Nursery::StartFrenzy();
    Press("m_btnSeeds", 3);
    EXPECT_EQ(Bag().front(), "19/20");
    Press("btn_back");
    Play::Wait(20);
    Nursery::Open();
    EXPECT_THAT(Bag().back(), testing::AnyOf("00:39", "00:40"));

    for (const bool hasViewsLeft : {true, true, false}) {
        PressAndWait("btn_frenzy");
        EXPECT_FALSE(Play::Find("m_adFrenzy")->IsEnabled());
        Play::Wait(60);
        EXPECT_EQ(Bag(), Lines{"20/20"});
        ASSERT_EQ(Play::Find("m_adFrenzy")->IsEnabled(), hasViewsLeft);
        PressAndWait("closeButton");
        if (hasViewsLeft) Nursery::StartFrenzy();
    }
    Press("m_btnSeeds");
    EXPECT_EQ(Bag().front(), "19/20");
}

TEST_F(NurseryTest, AKillLeavesTheRestOfAFrenzy) {
    Start();
    Raise(Event::Plant_SwitchPlantModel, PlantModel::Frenzy);  // some frames after its ad has been saved
    Play::Frames();
    Restart(Play::Ending::Kill, 20);
    EXPECT_LT(Bag().back(), "00:40");
    Press("m_btnSeeds");
    EXPECT_EQ(Bag().front(), "20/20");
}

TEST_F(NurseryTest, ANightAwayFillsBagAndTreeAndTheTreePaysOnce) {
    Start();
    const int before = Diamonds();
    Press("m_btnSeeds", 5);
    EXPECT_EQ(Tree(), Lines());
    Play::Pause(1000);
    EXPECT_EQ(Tree(), Lines{"6"});
    Press("m_btnSeeds", 4);
    Restart(Play::Ending::Quit, 10 * 3600);
    EXPECT_EQ(Bag(), Lines{"20/20"});
    EXPECT_EQ(Tree(), Lines{"160"});

    PressAndWait("m_assetsBtn");
    EXPECT_TRUE(Play::Find("RewardWindow"));
    Restart(Play::Ending::Kill);
    EXPECT_EQ(Diamonds(), before + 160);
    EXPECT_EQ(Tree(), Lines());
}

TEST_F(NurseryTest, APressOnTheTreeShowsWhatHasRipenedOrThatItStillGrows) {
    Start();
    const auto twinkle = Play::WaitFor("twinkle1");
    Play::WaitUntil("the twinkle", [&] { return twinkle->Scale().x > 0.9f; });
    Play::Tap(twinkle->LocalToGlobal(twinkle->Size() / 2));
    EXPECT_EQ(Play::Texts("MiddleWarnTips"), Lines{"The diamonds are still growing. Check back soon!"});
    Play::Wait(270);
    EXPECT_EQ(Tree(), Lines());
    Press("trunk");
    EXPECT_EQ(Tree(), Lines{"2"});
    EXPECT_FALSE(Play::Find("MiddleWarnTips"));
}

TEST_F(NurseryTest, AClockSetBackTakesNothing) {
    Start();
    const int before = Diamonds();
    Press("m_btnSeeds", 2);
    Nursery::StartFrenzy();
    const std::string seeds = Bag().front();
    Restart(Play::Ending::Quit, -86400);
    Raise(Event::Plant_ReceiveDiamond);
    EXPECT_EQ(Diamonds(), before);
    EXPECT_EQ(Bag(), (Lines{seeds, "01:00"}));
    Play::Wait(61);
    EXPECT_EQ(Bag(), Lines{"20/20"});
}

TEST_F(NurseryTest, SeedsSownWhileTheServerIsAskedAllCount) {
    ServerStub server;
    server.Use();
    Start();
    ServerStub::Settle();
    server.SetManner(ServerStub::TimeRoute, ServerStub::Manner::Late);
    const int asked = server.Count(ServerStub::TimeRoute);
    Press("m_btnSeeds", 3);
    ServerStub::RunUntil([&] { return server.Count(ServerStub::TimeRoute) > asked; });
    server.Release();
    ServerStub::Settle();
    Nursery::Open();
    ServerStub::Settle();
    EXPECT_EQ(Bag().front(), "17/20");
}

TEST_F(NurseryTest, APassedLevelOpensAFieldAndARisenPlantLevelIsAnnouncedOnce) {
    Nursery::StartInGarden(11);
    Board::Lay({.pieces = {"rrbr#g"}, .targets = {{"Red", 3}}});
    ASSERT_TRUE(MakeOwn<Robot>()->PlayLevel().passed);
    EXPECT_TRUE(PlantProxy::Find()->FindField(20)->Unlock);
    Travel::ToMain();

    for (const bool isNews : {true, false}) {
        Nursery::Open();
        EXPECT_EQ(Play::Texts("m_levelLabel"), (Lines{"Highest Crop", "Lv3"}));
        ASSERT_EQ(static_cast<bool>(Play::Find("m_tips")), isNews);
        if (!isNews) PressAndWait("m_levelLabel");
        EXPECT_EQ(Play::Texts("m_tips").front().starts_with("Crops now ripen at level 4"), isNews);
        PressAndWait("m_closeBtn");
        Press("btn_back");
    }
}

TEST_F(NurseryTest, ClosingReturnsToWhatWasThere) {
    Rooms::StartInGarden(0);
    Play::Wait(3);
    const auto isHudThere = [] { return Facade::Instance().HasMediator("MainViewMediator"); };
    const auto visit = [&](const char* entrance) {
        Play::Wait(0.6);
        PressAndWait(entrance);
        EXPECT_FALSE(isHudThere());
        EXPECT_TRUE(CameraController::Instance()->IsLockCamera());
        PressAndWait("btn_back");
    };
    Raise(Event::Furnish_ShowFreeVoucherWindow, true, ResourceType::Diamond);
    visit("btn_goPlant");
    EXPECT_FALSE(CameraController::Instance()->IsLockCamera());

    Rooms::Enter();
    visit("m_btnplant");
    Raise(Event::Furnish_ShowPlantIntro, true);
    visit("m_enterBtn");
    EXPECT_FALSE(isHudThere());
    EXPECT_TRUE(CameraController::Instance()->IsLockCamera());
    Play::Press("m_btnback");
}

TEST_F(NurseryTest, NothingIsLeftAfterAVisit) {
    Nursery::StartInGarden();
    const auto visit = [] {
        Nursery::Open();
        Nursery::Open();
        Press("m_btnSeeds", 4);
        for (const auto [from, to] : {std::pair{1, 2}, {3, 7}, {7, 2}}) Nursery::Drag(from, to);
        Raise(Event::Plant_ShowFrenzyIntroWindow);
        Raise(Event::Plant_ShowFrenzyIntroWindow);
        Play::Wait(0.3);
        PressAndWait("closeButton");
        Press("btn_back");
        Play::Wait(2);
    };
    Garden::Silence();
    visit();
    const Census before = Census::Take();
    visit();
    EXPECT_EQ(Census::Take().GrowthSince(before), "");
}

}  // namespace
}  // namespace Game
