/*
 * Plays the collection book of brands and suits through its own interface: pieces are given or
 * events raised, tabs and buttons pressed, and then texts, pictures, dots and saved data are
 * compared. The first fixture's helpers look widgets up anew on every call, because tabs and rows
 * come and go as brands open and close. Most tests prepare pieces or edited config rows first and
 * open the book afterwards. The last fixture follows a task that leads into the book and ends
 * through gained pieces.
 */
#include "WardrobeFixture.h"
#include "config/WardrobeTables.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/reddot/RedDotManager.h"
#include "engine/ui/List.h"
#include "support/EditRow.h"
#include "support/driver/Tasks.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {
namespace {

using testing::Contains;
using testing::ElementsAre;

class CollectionBook : public WardrobeFixture {
protected:
    // Needs the tab on screen, since the component and its transition are used without a null
    // check.
    static bool Shakes(std::string_view tab) {
        return Play::WaitFor(tab, 0).As<UI::Component>()->GetTransition("shock")->IsPlaying();
    }
    static bool HasDot(const std::string& tab) { return Play::Find(tab + "/redPoint/m_reddot") != nullptr; }
    // Asks the manager and not a widget, so it also answers while the book is closed, as right
    // after a restart.
    static bool BookHasDot() { return RedDotManager::Instance().Check({RedDotType::ClothesCollect}); }
    // The pause lets the change of view end before the next lookup. GoBack needs the same 1.7,
    // which the test of a second press splits into 0.6 and 1.1.
    static void OpenBrand(const char* tab) {
        Play::Press(tab);
        Play::Wait(1.7);
    }
    static void GoBack() {
        Play::Press("btn_back");
        Play::Wait(1.7);
    }
    static Ref<UI::Component> SuitRow(int index) {
        return Play::WaitFor("lt_Suit/lt_Suit", 0).As<UI::List>()->RowOf(index);
    }
    // Holds the slots alone, so an index here is one lower than in PicturesOf, which puts the
    // suit's picture first: "Coat" is entry 2 there and slot 1 here.
    static std::vector<Ref<UI::Loader>> SlotsOf(int suit) {
        std::vector<Ref<UI::Loader>> icons;
        for (const auto& row : SuitRow(suit)->Child<UI::List>("WearPartLt")->Children()) {
            icons.push_back(row.As<UI::Component>()->Child<UI::Loader>("Icon"));
        }
        return icons;
    }
    static void TapPictureOf(int suit) {
        const auto picture = SuitRow(suit)->Child("img_Suit");
        Play::Tap(picture->LocalToGlobal(picture->Size() / 2));
    }
    static Lines PicturesOf(int suit) {
        auto loaders = SlotsOf(suit);
        loaders.insert(loaders.begin(), SuitRow(suit)->Child<UI::Loader>("img_Suit"));
        Lines names;
        // Keeps what follows the last slash. Without a slash, rfind gives npos, adding 1 wraps to
        // 0 and the whole address stays.
        for (const auto& loader : loaders) names.push_back(loader->Address().substr(loader->Address().rfind('/') + 1));
        return names;
    }
};

TEST_F(CollectionBook, ACompleteBrandShowsItsDotAfterARestartAndPaysOnce) {
    Give(RestOfMorningDew);
    Give({10010, 10011, 10012, 10013});
    Play::Frames();
    ComeBack(Play::Ending::Kill);
    EXPECT_TRUE(BookHasDot());
    PressInTurn({"m_characterBtn", "btn_rwda"});
    EXPECT_THAT(Play::Texts("tab_1"), testing::IsSupersetOf({"2/2", "Complete"}));
    EXPECT_THAT(Play::Texts("tab_0"), ElementsAre("Mirror Lake", "1/2"));
    // A dot and the shaking are separate signs. At 1/2, tab_0 has news to look at and so a dot,
    // but no reward to take, so it keeps still.
    EXPECT_TRUE(HasDot("tab_1") && HasDot("tab_0") && !HasDot("tab_2"));
    EXPECT_TRUE(Shakes("tab_1") && !Shakes("tab_0"));

    PressInTurn({"tab_1/img_reward"});
    EXPECT_EQ(PictureIn("show/Icon"), "clothes_dew_hair");
    Play::WaitFor("ClothesGetWindow/btn_back", 1);
    // The second press on the reward comes after it was taken and must not open the window again.
    PressInTurn({"btn_back", "tab_1/img_reward"});
    EXPECT_FALSE(Shakes("tab_1") || Play::Find("ClothesGetWindow"));

    // Opening a brand clears its own dot. The book's dot stays until the last brand with news,
    // here tab_0, has been opened too.
    OpenBrand("tab_1");
    EXPECT_FALSE(HasDot("tab_1"));
    EXPECT_TRUE(BookHasDot());
    GoBack();
    OpenBrand("tab_0");
    EXPECT_FALSE(BookHasDot());

    ComeBack(Play::Ending::Kill);
    Open(Event::UI_ShowClothesCollectView);
    EXPECT_FALSE(Shakes("tab_1"));
    EXPECT_EQ(std::ranges::count(Owned(), 10037), 1);
}

TEST_F(CollectionBook, AnIncompleteBrandOnlyShowsItsRewardAndAnOwnedOneGivesNothing) {
    Give(RestOfMorningDew);
    Give({10037});
    Open(Event::UI_ShowClothesCollectView);
    PressInTurn({"tab_0/img_reward"});
    EXPECT_THAT(Play::Texts("ClothesCollectRewardWinodw"), Contains("Water Lily Fan"));
    PressInTurn({Outside});
    // Raised directly, past the button, so the refusal has to come from the receiver. 30002 must
    // then be missing from the list of taken rewards below.
    Raise(Event::ClothesCollect_TakeBrandReward, 30002);

    PressInTurn({"tab_1/img_reward"});
    // The reward 10037 is already owned: one message, no window and no second piece, yet the brand
    // counts as taken, so its tab stops shaking.
    EXPECT_EQ(TakeMessages("已拥有该服装---id:10037"), 1);
    EXPECT_FALSE(Shakes("tab_1") || Play::Find("ClothesGetWindow"));
    EXPECT_THAT(PlayerClothesInfo::Wardrobe().TakeBrandRewarLt, ElementsAre(30001));
}

TEST_F(CollectionBook, ABrandWithoutARewardKeepsStillAndOneWithoutATabLeavesAPlaceholder) {
    // Rows are edited before the book opens. With 30002 hidden the others move up: 30001 goes from
    // tab_1 to tab_0, and "Star Wish" takes tab_1.
    EditRow<BrandCfgManager>(30001, [](BrandConfig& brand) { brand.rewardID = 0; });
    EditRow<BrandCfgManager>(30002, [](BrandConfig& brand) { brand.showType = 0; });
    Give(RestOfMorningDew);
    Open(Event::UI_ShowClothesCollectView);
    EXPECT_FALSE(Shakes("tab_0") || Play::Find("tab_0/img_reward"));
    EXPECT_THAT(Play::Texts("tab_1"), Contains("Star Wish"));
    EXPECT_EQ(Play::Texts("tab_3"), Lines{CommonMethods::ClientString(7010284)});
}

TEST_F(CollectionBook, ASuitShowsWhichSlotsAreMissingAndWhereToGetThem) {
    Give({10004, 10005, 10006});
    Open(Event::UI_ShowClothesCollectView);
    OpenBrand("tab_2");
    // The ending "_g" marks a missing piece and "_locked" an incomplete suit. A complete suit,
    // like the gardener's below, lists no slots at all.
    EXPECT_EQ(PicturesOf(0), (Lines{"suit_meteor_locked", "Hair_g", "Suit_g", "Shoes_g", "Hand_g"}));
    EXPECT_TRUE(Play::Find("BrandNameBg_2") && !Play::Find("partsBg"));

    GoBack();
    OpenBrand("tab_1");
    EXPECT_EQ(PicturesOf(0), Lines{"suit_gardener"});
    EXPECT_EQ(PicturesOf(1), (Lines{"suit_rain_locked", "Hair", "Coat", "Pants_g", "Shoes_g", "Hand_g"}));
    // Slot 1 is the owned coat and gives no tip; slot 3 is the missing pair of shoes and names its
    // source.
    SlotsOf(1)[1]->Click();
    EXPECT_FALSE(Play::Find("MiddleWarnTips"));
    SlotsOf(1)[3]->Click();
    EXPECT_TRUE(Shows("Sold in the Treasure Shop"));
    TapPictureOf(1);
    EXPECT_TRUE(Shows("Clear level 17 on the first try"));
    // The tip from the last tap has to be gone first, or the check after the next tap would find
    // it.
    Play::Wait(2);
    TapPictureOf(0);
    EXPECT_FALSE(Play::Find("MiddleWarnTips"));
}

TEST_F(CollectionBook, ASecondPressOnBackIsIgnored) {
    Open(Event::UI_ShowClothesCollectView);
    const Vec2 place = Play::Find("tab_1")->Position();
    OpenBrand("tab_1");
    // Raised while a brand is open; tab_1 must still end up exactly where it started.
    Raise(Event::ClothesCollect_ShowFirstBrand);
    const auto back = Play::Find("btn_back");
    back->Click();
    Play::Wait(0.6);
    // Comes 0.6 into the way back, on the same button. If it counted, the tabs would not be in
    // their old place at 1.7.
    back->Click();
    Play::Wait(1.1);
    EXPECT_EQ(Play::WaitFor("tab_1", 0)->Position(), place);

    OpenBrand("tab_2");
    EXPECT_EQ(PictureIn("backBg"), "brand_star_background");
    EXPECT_FALSE(Play::Find("tab_0") || Play::Find("tab_1"));
}

// Closing the book must uncover a wardrobe that takes touches again, not merely one that is drawn.
TEST_F(CollectionBook, OpenedFromTheWardrobeItLeadsBackThere) {
    Open(Event::UI_ShowClothesChangeView);
    PressInTurn({"btn_Collection", "closeButton"});
    EXPECT_TRUE(CanTouch("btn_Hand") && CanTouch("btn_Close"));
}

class TeaPartyTask : public EngineTest {};

TEST_F(TeaPartyTask, OpensTheBookAndEndsWithItsSecondPiece) {
    constexpr int TeaParty = 3020901;
    Play::StartGame();
    Travel::ToTask(3020301);
    Play::Wait(2);
    Tasks::OpenWindow();
    Tasks::PressGo(TeaParty);
    Play::WaitFor("ClothesCollectionMediator/btn_back");
    Play::Press("ClothesCollectionMediator/closeButton");
    Play::Wait(1);
    EXPECT_TRUE(Play::Find("btn_rwda"));

    // Two pieces at once leave the task open. 10012 then ends it, arriving through the other
    // event, the one that names a source.
    Raise(GameEventType::ClothesChange_AddClothesMute, std::vector{10010, 10005});
    EXPECT_THAT(PlayerTaskInfo::FinishedTaskIdList(), testing::Not(Contains(TeaParty)));
    Raise(GameEventType::ClothesChange_AddClotheWithFrom, AddClothesWinodwFrom::RoomStore, 10012);
    Play::Wait(1);
    EXPECT_THAT(PlayerTaskInfo::FinishedTaskIdList(), Contains(TeaParty));
}

}  // namespace
}  // namespace Game
