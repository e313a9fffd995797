#include <fmt/core.h>

#include "FacilitiesFixture.h"
#include "core/types/StorySource.h"
#include "core/types/TaskStorySource.h"
#include "engine/scene/Renderer.h"
#include "engine/ui/List.h"
#include "support/driver/Census.h"
#include "support/driver/StandIns.h"
#include "userdata/PlayerBuildingInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/PlayerStoryInfo.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Lines = std::vector<std::string>;
using enum ResourceType;

/// Stands in for the story and for the tasks, and notes what the panel asks of them.
class Asker final : public Proxy, public StorySource, public TaskStorySource {
public:
    static constexpr int Story = 1103;

    Asker(std::string name, Lines& heard, const bool& plays) : Proxy(std::move(name)), heard_(heard), plays_(plays) {}

private:
    bool IsStopped() const override { return !plays_; }
    int CurrentStoryId() const override { return Story; }
    void StopStory(bool interrupt) override { heard_.push_back(interrupt ? "story interrupted" : "story stopped"); }
    void ShowTip(bool visible) override { heard_.push_back(visible ? "tip on" : "tip off"); }
    int CurrentTaskStoryId() const override { return 0; }
    void InterruptCurrentTask() override { heard_.emplace_back("task interrupted"); }

    Lines& heard_;
    const bool& plays_;
};

class StylePanel : public FacilitiesFixture {
protected:
    void SetUp() override {
        FacilitiesFixture::SetUp();
        for (const char* name : {"StoryProxy", "TaskProxy"}) {
            Facade::Instance().RemoveProxy(name);
            Facade::Instance().RegisterProxy(MakeOwn<Asker>(name, heard_, storyPlays_));
        }
        const auto hear = [this](TaskType type, int id) {
            heard_.push_back(fmt::format("finished {} {}", static_cast<int>(type), id));
        };
        EventCenter::Instance().AddEventListener(Event::Task_TaskFinished, Bind(scope_, hear));
    }

    static void OpenByLongPress(int group) {
        PlayerTaskInfo::AddFinishedTaskId(FacilityGroupCfgManager::Instance().GetConfigByID(group)->taskId);
        Play::LongPress(LookAt(Showing(group).front()));
        Play::WaitFor("m_buildingLst", 2);
        Play::Wait(0.4);
    }
    static void Open(int id, int taskId, bool byStory, bool byShop = false) {
        Raise(Event::Facility_BuildBuildingMediator, id, taskId, byStory, byShop);
        Play::Wait(0.4);
    }
    static Ref<UI::List> Cards() { return Play::Find("m_buildingLst").As<UI::List>(); }
    /// Styles count from 1.
    static Ref<UI::Component> Card(int style) { return Cards()->RowOf(style - 1); }
    static void Try(int style) { Play::Tap(Card(style)->LocalToGlobal(Card(style)->Size() / 2)); }
    static void Close(const char* button) {
        Play::Press(button);
        Play::Wait(1.2);
        EXPECT_FALSE(Play::Find("BuildingMediator"));
    }
    static bool CanConfirm() { return Play::Find("m_okBtn") && Play::Find("m_okBtn")->IsEnabled(); }
    static int Balance(ResourceType type) { return PlayerResourceInfo::GetResource(type); }
    Lines TakeHeard() { return std::exchange(heard_, {}); }

    Lines heard_;
    bool storyPlays_ = false;
};

TEST_F(StylePanel, TriedStylesShowInTheGardenAndCancelPutsTheOldOneBack) {
    const auto objects = Objects().size();
    OpenByLongPress(Lamps);
    const auto oldLamp = ObjectOf(GuidOf(Lamps, 0))->Owner().FindBelow<Renderer>();
    EXPECT_LT(oldLamp->Effect(MaterialEffect::Brightness), 0.9f);
    EXPECT_THAT(Play::Texts("m_buildingLst"), ElementsAre("100", "40"));
    EXPECT_EQ(Cards()->ItemCount(), 4);
    EXPECT_FALSE(Play::Find("m_levelBtn"));
    EXPECT_FALSE(CameraController::Instance()->LongPressUsable);

    for (const int style : {3, 1}) {
        Try(style);
        EXPECT_THAT(Showing(Lamps), ElementsAre(GuidOf(Lamps, style), GuidOf(Lamps, style, 1)));
    }
    Close("m_cancelBtn");
    EXPECT_THAT(Showing(Lamps), ElementsAre(GuidOf(Lamps, 0), GuidOf(Lamps, 0, 1)));
    EXPECT_EQ(oldLamp->Effect(MaterialEffect::Brightness), 1);
    EXPECT_EQ(Objects().size(), objects);
    EXPECT_TRUE(Play::Find("m_levelBtn"));

    OpenByLongPress(Lamps);
    Close("m_okBtn");  // with nothing selected
    EXPECT_EQ(Objects().size(), objects);
    EXPECT_THAT(TakeHeard(), IsEmpty()) << "the player's own restyling is no business of the current task";
}

TEST_F(StylePanel, AStyleIsPaidOnceAndOutlastsALevelAndAKill) {
    OpenByLongPress(Cottage);
    Try(2);
    Close("m_okBtn");
    EXPECT_EQ(Balance(Gold), 450);
    EXPECT_THAT(Showing(Cottage), ElementsAre(GuidOf(Cottage, 2)));

    OpenByLongPress(Cottage);
    EXPECT_THAT(Play::Texts("m_buildingLst"), ElementsAre("80"));
    Try(3);
    Close("m_okBtn");
    EXPECT_EQ(Balance(Diamond), 70);
    EXPECT_THAT(Play::RecordedEvents(),
                testing::Contains(testing::AllOf(testing::HasSubstr("=4030013"), testing::HasSubstr("refer=map"))));
    EXPECT_THAT(TakeHeard(), IsEmpty());

    Play::Restart(Play::Ending::Kill);
    EnterGarden();
    EXPECT_THAT(Showing(Cottage), ElementsAre(GuidOf(Cottage, 3)));
    Raise(Event::MainView_ReduceUserResource, Gold, 449);
    OpenByLongPress(Cottage);
    Try(2);
    Close("m_okBtn");
    EXPECT_EQ(Balance(Gold), 1);

    Travel::ToMatch();
    Travel::ToMain();
    EXPECT_THAT(Showing(Cottage), ElementsAre(GuidOf(Cottage, 2)));
}

TEST_F(StylePanel, AnAdBuysItsStyleOnlyWhenItIsWatchedToTheEnd) {
    OpenByLongPress(Swing);
    Try(3);
    EXPECT_TRUE(Card(3)->Child("m_adIcon")->IsVisible());
    Play::Press("m_okBtn");
    Play::CloseAd();
    Raise(Event::Ad_OnADPlayComplete, ADType::BuyFacility, OptionOf(Swing, 2));
    Raise(Event::Ad_OnADPlayComplete, ADType::RewardGold, OptionOf(Swing, 3));
    Play::Wait(2);
    EXPECT_EQ(World().GetCurOptionId(Swing), OptionOf(Swing, 0));

    Play::Press("m_okBtn");
    Play::WatchAd();
    Play::Wait(1);
    EXPECT_EQ(World().GetCurOptionId(Swing), OptionOf(Swing, 3));

    OpenByLongPress(Swing);
    Try(3);
    EXPECT_FALSE(Card(3)->Child("m_adIcon")->IsVisible());
    Close("m_okBtn");
    EXPECT_THAT(Showing(Swing), ElementsAre(GuidOf(Swing, 3)));
}

TEST_F(StylePanel, OkWaitsForThePriceAndForASpecialStyleToBeOwned) {
    Raise(Event::MainView_ReduceUserResource, Gold, 451);
    OpenByLongPress(Cottage);
    Try(2);
    EXPECT_FALSE(CanConfirm());
    Raise(Event::MainView_AddUserResource, Gold, 1);
    EXPECT_TRUE(CanConfirm());

    Try(4);
    EXPECT_FALSE(Play::Find("m_okBtn"));
    EXPECT_THAT(Showing(Cottage), ElementsAre(GuidOf(Cottage, 4)));
    Try(1);
    EXPECT_TRUE(CanConfirm());
    Close("m_cancelBtn");

    PlayerBuildingInfo::AddSpBuildingId(OptionOf(Cottage, 4));
    Open(OptionOf(Cottage, 4), 0, false, /*byShop=*/true);
    ASSERT_EQ(Cards()->ItemCount(), 1);
    Try(1);
    Close("m_okBtn");
    EXPECT_THAT(Showing(Cottage), ElementsAre(GuidOf(Cottage, 4)));
}

TEST_F(StylePanel, ATaskOrAStoryHearsHowItsChoiceEnded) {
    const struct {
        bool storyPlays;
        int taskId, style;  // no style: cancelled
        Lines heard;
        std::optional<int> pendingGold;
    } cases[] = {
        {false, 3020101, 0, {"tip off", "task interrupted", "tip on"}},
        {true, 0, 0, {"tip off", "task interrupted", "tip on", "story interrupted"}},
        {false, 3020101, 2, {"tip off", "finished 3 3020101", "tip on"}},
        {true, 0, 2, {"tip off", "finished 3 0", "tip on"}, 0},  // bought in the case before
    };
    for (const auto& [storyPlays, taskId, style, heard, pendingGold] : cases) {
        SCOPED_TRACE(&heard - &cases[0].heard);
        storyPlays_ = storyPlays;
        Open(Cottage, taskId, /*byStory=*/true);
        EXPECT_TRUE(World().IsStoryOpenedBuilding());
        EXPECT_FALSE(CanConfirm());
        Try(std::max(style, 1));
        Close(style == 0 ? "m_cancelBtn" : "m_okBtn");
        EXPECT_EQ(TakeHeard(), heard);
        EXPECT_FALSE(World().IsStoryOpenedBuilding());
        EXPECT_EQ(static_cast<bool>(Play::Find("m_levelBtn")), !pendingGold) << "the story keeps the screen";
        const auto& pending = PlayerStoryInfo::StroyOptionList();
        EXPECT_EQ(pending.empty() ? std::nullopt : std::optional(pending.front().ResourceNum), pendingGold);
    }
}

TEST_F(StylePanel, WhatAnUnfinishedStoryChargedComesBackAtTheNextStart) {
    storyPlays_ = true;
    Open(Cottage, 0, /*byStory=*/true);
    Try(2);
    Close("m_okBtn");
    EXPECT_EQ(Balance(Gold), 450);

    Play::Restart();
    EnterGarden();
    EXPECT_EQ(Balance(Gold), 600);
    EXPECT_FALSE(PlayerBuildingInfo::HadBought(OptionOf(Cottage, 2)));
}

TEST_F(StylePanel, ASecondOpeningStartsAfreshAndAnUnknownOptionOffersNothing) {
    const auto objects = Objects().size();
    Open(OptionOf(Lamps, 0), 0, false);
    Try(2);
    Open(Swing, 7, /*byStory=*/true);
    Open(Swing, 7, /*byStory=*/true);
    EXPECT_EQ(Cards()->ItemCount(), 3);
    EXPECT_FALSE(CanConfirm());
    Try(1);
    Close("m_okBtn");
    EXPECT_THAT(Showing(Lamps), ElementsAre(GuidOf(Lamps, 0), GuidOf(Lamps, 0, 1)));
    EXPECT_THAT(Showing(Swing), ElementsAre(GuidOf(Swing, 1)));

    Open(77, 0, false);
    EXPECT_EQ(Cards()->ItemCount(), 0);
    Close("m_okBtn");
    EXPECT_EQ(Objects().size(), objects);
}

TEST_F(StylePanel, ItWaitsForTheShopAndIsCancelledForALevel) {
    Open(Cottage, 7, /*byStory=*/true);
    Try(2);
    Raise(Event::Shop_BuildShopMediator, GoodsType::RechargeGoods);
    EXPECT_FALSE(Play::Find("BuildingMediator"));
    Raise(Event::Shop_CloseShopMediator);
    Play::Wait(1);
    EXPECT_TRUE(CanConfirm());
    EXPECT_FALSE(Play::Find("m_levelBtn"));

    Play::Press("m_resGoldLabel");
    Play::Wait(0.7);
    Play::Press("Acquire5/m_btn");
    Play::Wait(1);
    EXPECT_THAT(TakeHeard(), testing::Contains("task interrupted"));
    EXPECT_THAT(Showing(Cottage), ElementsAre(GuidOf(Cottage, 0)));
    Play::Press("m_startBtn");
}

TEST_F(StylePanel, LeavingTheGardenEndsAPreview) {
    World().LoadFacilityGroupOption(Cottage, /*bStoryOpened=*/true);
    World().ClearWorldFacilityCache();
    EXPECT_FALSE(World().IsStoryOpenedBuilding());
    Travel::ToMatch();
    Travel::ToMain();

    Open(Cottage, 0, /*byStory=*/true);
    Try(2);
    Travel::CloseDoorsToMatch();
    Travel::WaitForDoors();
    Travel::ToMain();
    Play::Wait(2);
    EXPECT_FALSE(Play::Find("BuildingMediator"));
    EXPECT_THAT(Showing(Cottage), ElementsAre(GuidOf(Cottage, 0)));
    OpenByLongPress(Cottage);
}

TEST_F(StylePanel, AHundredPreviewsLeaveNothingBehind) {
    const auto preview = [](int group, int style, bool keep) {
        Open(OptionOf(group, 1), 0, false);
        Try(style % 3 + 1);
        Try(style);
        for (const int guid : Showing(group)) ObjectOf(guid)->OnClickFacility();
        Play::Press(keep ? "m_okBtn" : "m_cancelBtn");
    };
    const auto rounds = [&](int count) {
        for (int round = 0; round < count; ++round) {
            for (const int group : {Cottage, Lamps, Swing, Windmill}) {
                preview(group, 2, /*keep=*/true);
                preview(group, 3, /*keep=*/false);
                preview(group, 1, /*keep=*/true);
            }
        }
        Play::Wait(4);
    };
    Raise(Event::MainView_AddUserResource, Gold, 1000);
    rounds(1);
    const Census first = Census::Take();
    rounds(9);
    EXPECT_EQ(Census::Take().GrowthSince(first), "");

    Open(OptionOf(Pond, 1), 0, false);
    Try(1);
    Close("m_cancelBtn");
    EXPECT_EQ(Census::Take().GrowthSince(first), "") << "only the styles that show are in memory";
}

}  // namespace
}  // namespace Game
