/*
 * Plays the panel in which a facility's style is chosen, from opening it to the garden that
 * results. StylePanel opens it by a long press or by raising the event directly, tries cards, and
 * closes it with OK or Cancel; the checks then read the garden, the balances and the finished
 * tasks noted in heard_. StyleChoice reuses those helpers for styles offered by a task or a story,
 * where a choice also decides whether the story goes on and what is given back.
 */
#include <fmt/core.h>

#include "FacilitiesFixture.h"
#include "engine/scene/Renderer.h"
#include "engine/ui/List.h"
#include "support/driver/Census.h"
#include "support/driver/Garden.h"
#include "support/driver/StandIns.h"
#include "support/driver/Stories.h"
#include "support/driver/Tasks.h"
#include "userdata/PlayerBuildingInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Lines = std::vector<std::string>;
using enum ResourceType;

class StylePanel : public FacilitiesFixture {
protected:
    void SetUp() override {
        FacilitiesFixture::SetUp();
        // Each finished task leaves a line in heard_, so a test can show that restyling by the
        // player's own wish finishes none.
        const auto hear = [this](TaskType type, int id) {
            heard_.push_back(fmt::format("finished {} {}", static_cast<int>(type), id));
        };
        EventCenter::Instance().AddEventListener(Event::Task_TaskFinished, Bind(scope_, hear));
    }

    // The group's task is marked as finished first, because a long press opens the styles only
    // after that. The group must be showing at least one facility, since the first one is pressed.
    static void OpenByLongPress(int group) {
        PlayerTaskInfo::AddFinishedTaskId(FacilityGroupCfgManager::Instance().GetConfigByID(group)->taskId);
        Play::LongPress(LookAt(Showing(group).front()));
        Play::WaitFor("m_buildingLst", 2);
        Play::Wait(0.4);
    }
    // Goes round the touch by raising the event itself. The id may be a group, such as Swing, or a
    // single option, such as OptionOf(Lamps, 0).
    static void Open(int id, int taskId, bool byStory, bool byShop = false) {
        Raise(Event::Facility_BuildBuildingMediator, id, taskId, byStory, byShop);
        Play::Wait(0.4);
    }
    static Ref<UI::List> Cards() { return Play::Find("m_buildingLst").As<UI::List>(); }
    /// Styles count from 1.
    static Ref<UI::Component> Card(int style) { return Cards()->RowOf(style - 1); }
    static void Try(int style) { Play::Tap(Card(style)->LocalToGlobal(Card(style)->Size() / 2)); }
    // Only for presses that end the panel, as it must be gone 1.2 seconds later. Where an ad comes
    // first, the tests press the button directly.
    static void Close(const char* button) {
        Play::Press(button);
        Play::Wait(1.2);
        EXPECT_FALSE(Play::Find("BuildingMediator"));
    }
    // The button is looked up before it is asked, because it is absent altogether for a style that
    // must be owned first.
    static bool CanConfirm() { return Play::Find("m_okBtn") && Play::Find("m_okBtn")->IsEnabled(); }
    static int Balance(ResourceType type) { return PlayerResourceInfo::GetResource(type); }
    // Empties the list, so that each check sees only what has come since the one before.
    Lines TakeHeard() { return std::exchange(heard_, {}); }

    Lines heard_;
};

TEST_F(StylePanel, TriedStylesShowInTheGardenAndCancelPutsTheOldOneBack) {
    const auto objects = Objects().size();
    OpenByLongPress(Lamps);
    // Held from before the first try until after Cancel, so the last brightness check is made on
    // the very renderer that was dimmed and not on a new one.
    const auto oldLamp = ObjectOf(GuidOf(Lamps, 0))->Owner().FindBelow<Renderer>();
    EXPECT_LT(oldLamp->Effect(MaterialEffect::Brightness), 0.9f);
    EXPECT_THAT(Play::Texts("m_buildingLst"), ElementsAre("100", "40"));
    EXPECT_EQ(Cards()->ItemCount(), 4);
    EXPECT_FALSE(Play::Find("m_levelBtn"));
    EXPECT_FALSE(CameraController::Instance()->LongPressUsable);

    // Going from 3 to 1 without closing shows that a tried style replaces the previous one instead
    // of joining it.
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
    // Only one price is left, since the style bought above no longer asks for one.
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
    // Leaves 1 gold. Style 2 can then be confirmed only because its purchase was remembered
    // through the kill, and the balance must stay at 1.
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
    // Two near misses: the right kind of ad for another style, then the right style with another
    // kind of ad. Neither may hand over style 3.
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
    // The style is owned by now, so its card shows no ad and OK closes the panel at once.
    EXPECT_FALSE(Card(3)->Child("m_adIcon")->IsVisible());
    Close("m_okBtn");
    EXPECT_THAT(Showing(Swing), ElementsAre(GuidOf(Swing, 3)));
}

TEST_F(StylePanel, AStyleIsKeptWhoseAdIsPaidAfterThePanelHasClosed) {
    OpenByLongPress(Swing);
    Try(3);
    Play::Press("m_okBtn");
    // The panel goes while the ad is still running, so the reward has to be recorded without it.
    // After the kill, OK must close the panel with no further ad.
    Raise(Event::Facility_CloseBuildingMediator);
    Play::WatchAd();
    Play::Restart(Play::Ending::Kill);
    EnterGarden();

    OpenByLongPress(Swing);
    Try(3);
    Close("m_okBtn");
    EXPECT_THAT(Showing(Swing), ElementsAre(GuidOf(Swing, 3)));
}

TEST_F(StylePanel, OkWaitsForThePriceAndForASpecialStyleToBeOwned) {
    // Buying this style leaves 450 gold in the test above, so taking 451 leaves the player one
    // short, and the 1 given back is just enough.
    Raise(Event::MainView_ReduceUserResource, Gold, 451);
    OpenByLongPress(Cottage);
    Try(2);
    EXPECT_FALSE(CanConfirm());
    Raise(Event::MainView_AddUserResource, Gold, 1);
    EXPECT_TRUE(CanConfirm());

    // A style that is not owned can still be looked at in the garden, but there is no OK button,
    // only a note on where it comes from.
    Try(4);
    EXPECT_FALSE(Play::Find("m_okBtn") || Play::Find("storeNote"));
    EXPECT_TRUE(Play::Find("roomNote")) << "the living room gives it";
    EXPECT_THAT(Showing(Cottage), ElementsAre(GuidOf(Cottage, 4)));
    Try(1);
    EXPECT_TRUE(CanConfirm());
    Close("m_cancelBtn");

    Open(OptionOf(Lamps, 4), 0, false, /*byShop=*/true);
    EXPECT_TRUE(Play::Find("storeNote") && !Play::Find("roomNote"));
    Close("m_cancelBtn");

    PlayerBuildingInfo::AddSpBuildingId(OptionOf(Cottage, 4));
    // Opened from the shop with an owned option, the panel lists that option alone.
    Open(OptionOf(Cottage, 4), 0, false, /*byShop=*/true);
    ASSERT_EQ(Cards()->ItemCount(), 1);
    Close("m_okBtn");
    EXPECT_THAT(Showing(Cottage), ElementsAre(GuidOf(Cottage, 4)));
}

TEST_F(StylePanel, ASecondOpeningStartsAfreshAndAnUnknownOptionOffersNothing) {
    const auto objects = Objects().size();
    Open(OptionOf(Lamps, 0), 0, false);
    Try(2);
    // Opened over the Lamps panel without closing it, and then twice in a row. The tried lamp must
    // be dropped, and no selection may be carried over.
    Open(Swing, 7, /*byStory=*/true);
    Open(Swing, 7, /*byStory=*/true);
    EXPECT_EQ(Cards()->ItemCount(), 3);
    EXPECT_FALSE(CanConfirm());
    Try(1);
    Close("m_okBtn");
    EXPECT_THAT(Showing(Lamps), ElementsAre(GuidOf(Lamps, 0), GuidOf(Lamps, 0, 1)));
    EXPECT_THAT(Showing(Swing), ElementsAre(GuidOf(Swing, 1)));

    // No option has this id. The list is empty, and OK merely closes the panel.
    Open(77, 0, false);
    EXPECT_EQ(Cards()->ItemCount(), 0);
    Close("m_okBtn");
    EXPECT_EQ(Objects().size(), objects);
}

TEST_F(StylePanel, LeavingTheGardenEndsAPreview) {
    World().Preview().LoadFacilityGroupOption(Cottage, /*bStoryOpened=*/true);
    // The first half clears the cache directly; the second leaves by the doors while a style is
    // being tried, with neither OK nor Cancel pressed.
    World().ClearWorldFacilityCache();
    EXPECT_FALSE(World().Preview().IsStoryOpenedBuilding());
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
        // Tries another style first, so that each preview switches once: 1 gives 2, 2 gives 3 and
        // 3 gives 1.
        Try(style % 3 + 1);
        Try(style);
        for (const int guid : Showing(group)) ObjectOf(guid)->OnClickFacility();
        Play::Press(keep ? "m_okBtn" : "m_cancelBtn");
    };
    // Each round ends with style 1 kept in every group, so any two counts are taken of the same
    // garden. The wait lets the last panel and the clicked facilities come to rest before a count.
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
    Garden::Silence();
    // The first round buys the styles and loads what is loaded only once. The count after it is
    // therefore the measure for the nine that follow.
    rounds(1);
    const Census first = Census::Take();
    rounds(9);
    EXPECT_EQ(Census::Take().GrowthSince(first), "");

    // The rounds never touch this group, so whatever its preview loaded would show up as growth.
    Open(OptionOf(Pond, 1), 0, false);
    Try(1);
    Close("m_cancelBtn");
    EXPECT_EQ(Census::Take().GrowthSince(first), "") << "only the styles that show are in memory";
}

/// The styles as a task or a story offers them.
class StyleChoice : public StylePanel {
protected:
    // The first three are ids of tasks, the last is the id of a story.
    static constexpr int MendCottage = 3020101, SweepRoom = 3020105, NewLook = 3020305, NewLookStory = 3050;

    // Calls neither inherited SetUp, so each test makes its own way to the garden, and heard_
    // stays empty here because no listener is added.
    void SetUp() override { Play::StartGame(); }

    static void WaitForStyles() {
        Play::Wait(1);
        Stories::Finish(Stories::Way::Taps);
        Play::Wait(1);
    }
};

TEST_F(StyleChoice, CancellingEndsTheStoryAndGivesTheYurbelBackAndOkLetsItGoOn) {
    Travel::ToTask(NewLook);
    // Cancel has to come first: it gives the Yurbel back, with which the same task is started
    // again for OK.
    for (const bool confirms : {false, true}) {
        SCOPED_TRACE(confirms);
        Tasks::Start(NewLook);
        WaitForStyles();
        EXPECT_TRUE(World().Preview().IsStoryOpenedBuilding());
        EXPECT_FALSE(CanConfirm() || Play::Find("StoryMediator"));
        Try(2);
        Close(confirms ? "m_okBtn" : "m_cancelBtn");
        EXPECT_FALSE(World().Preview().IsStoryOpenedBuilding());
        EXPECT_THAT(Showing(Cottage), ElementsAre(GuidOf(Cottage, confirms ? 2 : 1)));
        EXPECT_EQ(Balance(Yurbel), confirms ? 0 : 1);
        // A story that goes on keeps the level button away; a cancelled one brings it back.
        EXPECT_EQ(Stories::IsPlaying() && Play::Find("StoryMediator"), confirms);
        EXPECT_NE(static_cast<bool>(Play::Find("m_levelBtn")), confirms);
    }
}

TEST_F(StyleChoice, OnlyWhatAnUnfinishedStoryChargedComesBackAtTheNextStart) {
    // The argument is the gold expected between OK and the restart. What is left after the restart
    // is for the caller to check.
    const auto chooseAndQuit = [](int goldMeanwhile) {
        WaitForStyles();
        Try(2);
        Close("m_okBtn");
        EXPECT_EQ(Balance(Gold), goldMeanwhile);
        Play::Restart();
        Travel::ThroughLogin();
    };
    Travel::ToTask(SweepRoom);  // which a choice does not finish
    Stories::Start(NewLookStory);
    chooseAndQuit(450);
    // The 150 gold paid for the style is back, and with it the purchase is undone.
    EXPECT_EQ(Balance(Gold), 600);
    EXPECT_FALSE(PlayerBuildingInfo::HadBought(OptionOf(Cottage, 2)));

    // The same choice with no story behind it. Its purchase stays, which is what makes the style
    // an owned one for the third case.
    Open(Cottage, 0, /*byStory=*/true);
    chooseAndQuit(450);
    EXPECT_EQ(Balance(Gold), 450) << "no story was playing";

    Stories::Start(NewLookStory);
    chooseAndQuit(450);
    EXPECT_EQ(Balance(Gold), 450) << "it had been bought before";
}

TEST_F(StyleChoice, ItWaitsForTheShopAndIsCancelledForALevel) {
    const auto press = [](std::initializer_list<const char*> buttons) {
        for (const char* button : buttons) {
            Play::Press(button);
            Play::Wait(1);
        }
    };
    Travel::ToTask(MendCottage);
    Tasks::Start(MendCottage);
    WaitForStyles();
    Try(2);
    // The panel makes way for the shop and comes back with the tried style still selected, so OK
    // can be pressed without choosing again.
    press({"m_resGoldLabel", "Acquire8/m_btn"});
    EXPECT_FALSE(Play::Find("BuildingMediator"));
    press({"closeButton"});
    EXPECT_TRUE(CanConfirm());
    EXPECT_FALSE(Play::Find("m_levelBtn") || Play::Find("btn_set"));

    // This shop entry leads to a level instead. The choice is dropped, the Yurbel returned and the
    // old cottage put back.
    press({"m_resGoldLabel", "Acquire5/m_btn"});
    EXPECT_EQ(Balance(Yurbel), 1);
    EXPECT_THAT(Showing(Cottage), ElementsAre(GuidOf(Cottage, 0)));
    EXPECT_TRUE(Play::Find("m_startBtn"));
    EXPECT_FALSE(Play::Find("m_levelBtn"));
    press({"m_closeBtn", "m_levelBtn", "m_startBtn"});
}

}  // namespace
}  // namespace Game
