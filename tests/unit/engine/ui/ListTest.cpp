#include "engine/ui/List.h"

#include "UiTest.h"
#include "engine/input/Input.h"

namespace Engine::UI {
namespace {

class UiList : public UiTest {
protected:
    /// Rows are buttons of 100 × 50 that show their item.
    Ref<List> ShowList(const std::string& attributes) {
        const auto list = Show<List>(R"(<list row="Row" )" + attributes + "/>",
                                     {{"Row.panel", R"(<button w="100" h="50"><text name="title"/></button>)"}});
        list->SetRenderer(Bind(scope_, [this](int item, const List::Row& row) {
            rendered_.push_back(item);
            row.As<Button>()->SetTitle(std::to_string(item));
        }));
        list->OnRowClick().Set(Bind(scope_, [this, list](const List::Row& row) {
            diary_.push_back(fmt::format("row {} selected {}", list->ItemOf(row), list->SelectedIndex()));
        }));
        return list;
    }

    /// Ends at rest, so that nothing glides.
    static void Pull(Vec2 from, Vec2 to) {
        Player::TouchDown(from);
        Input::PutTouchMove(Screen::FlipY(to));
        Player::Frames(10);
    }

    std::vector<int> TakeRendered() { return std::exchange(rendered_, {}); }

    std::vector<int> rendered_;
};

TEST_F(UiList, PlacesItsRowsAsAuthoredWhetherVirtualOrNot) {
    const struct {
        const char* attributes;
        Vec2 fourth, extent;
    } cases[] = {
        {R"(lineGap="10")", {0, 180}, {100, 290}},
        {R"(columns="3" columnGap="5" lineGap="10" padding="2 4")", {2, 64}, {314, 118}},
        {R"(columns="0" columnGap="20")", {120, 50}, {220, 150}},
        {R"(direction="horizontal" columnGap="5" valign="bottom")", {315, 350}, {520, 50}},
        {R"(direction="horizontal" lines="2" align="center")", {115, 50}, {300, 100}},
    };
    for (const auto& [attributes, fourth, extent] : cases) {
        for (const bool isVirtual : {false, true}) {
            const auto list = ShowList(std::string(R"(w="330" h="400" )") + attributes);
            if (isVirtual) list->MakeVirtual();
            list->SetItemCount(5);
            RunFrames();
            EXPECT_EQ(list->RowOf(3)->Position(), fourth) << attributes << isVirtual;
            EXPECT_EQ(list->Extent(), extent) << attributes << isVirtual;
        }
    }
}

TEST_F(UiList, HiddenRowsFoldAndCodeMayMoveRowsBetweenChanges) {
    const auto list = ShowList(R"(w="100" h="400" folds="true")");
    list->SetItemCount(3);
    list->LayOutNow();
    list->RowOf(2)->SetX(77);
    RunFrames();
    EXPECT_EQ(list->RowOf(2)->Position(), (Vec2{77, 100}));

    list->RowOf(0)->SetVisible(false);
    list->RowOf(1)->SetHeight(20);
    RunFrames();
    EXPECT_EQ(list->RowOf(2)->Position(), (Vec2{0, 20}));
}

TEST_F(UiList, RowsComeBackFromThePoolInOrderAndGoWithTheList) {
    Root::Instance();
    const int before = Toolkit::WidgetCount();
    const auto list = ShowList(R"(w="100" h="400")");
    list->SetItemCount(3);
    EXPECT_THAT(TakeRendered(), ElementsAre(0, 1, 2));
    const List::Row first = list->RowOf(0), last = list->RowOf(2);
    list->SetSelectedIndex(0);

    list->ReturnAllRows();
    EXPECT_EQ(list->AddRow(), first);
    EXPECT_THAT(Player::Texts(), ElementsAre("0"));
    EXPECT_EQ(list->SelectedIndex(), -1);
    list->EmptyPool();
    EXPECT_FALSE(last);

    list->ReturnRow(first);
    list->Dispose();
    EXPECT_EQ(Toolkit::WidgetCount(), before);
}

TEST_F(UiList, AClickSelectsBeforeItTellsAndADragOnlyScrolls) {
    const auto list = ShowList(R"(w="150" h="120" scroll="vertical")");
    list->OnClick().Set(Note("list"));
    list->SetItemCount(10);
    list->SetSelectedIndex(0);
    RunFrames();
    Player::Drag({50, 95}, {50, 72});
    Player::Tap({120, 70});
    EXPECT_THAT(TakeDiary(), ElementsAre("row 1 selected 1", "list", "list"));
    EXPECT_FALSE(list->RowOf(0).As<Button>()->IsSelected());

    Pull({50, 119}, {50, -5});
    Player::TouchUp({50, -5});
    Player::Wait(1);
    EXPECT_EQ(list->ScrollPosition(), 100);
    EXPECT_THAT(TakeDiary(), IsEmpty());

    Player::Tap({50, 10});
    list->RowOf(9)->Click();
    EXPECT_THAT(TakeDiary(), ElementsAre("row 2 selected 2", "list", "row 9 selected 9", "list"));
}

TEST_F(UiList, GlidesStopsUnderAFingerAndSpringsBackFromItsEnds) {
    const auto list = ShowList(R"(w="100" h="400" scroll="vertical")");
    list->SetItemCount(40);
    Player::Drag({50, 300}, {50, 100}, 0.1);
    const float released = list->ScrollPosition();
    Player::Wait(0.2);
    Player::Tap({50, 100});
    const float caught = list->ScrollPosition();
    EXPECT_GT(caught, released + 100);
    Player::Wait(1);
    EXPECT_EQ(list->ScrollPosition(), caught);
    EXPECT_THAT(TakeDiary(), IsEmpty());

    list->SetScrollPosition(-50);
    Pull({50, 10}, {50, 900});
    EXPECT_THAT(list->ScrollPosition(), testing::AllOf(testing::Lt(-40), testing::Gt(-120)));
    Player::TouchUp({50, 900});
    Player::Wait(1);
    EXPECT_EQ(list->ScrollPosition(), 0);

    list->SetScrollPosition(1300);
    Player::Drag({50, 390}, {50, 190}, 0.05);
    Player::Wait(1.5);
    EXPECT_EQ(list->ScrollPosition(), 1600);
    list->SetItemCount(10);
    RunFrames();
    EXPECT_EQ(list->ScrollPosition(), 100);
}

TEST_F(UiList, ADragAndTheWheelGoToTheInnermostThatCanFollowThem) {
    const auto page = Show(R"(<component w="300" h="300" scroll="vertical" padding="20">
        <component name="shelf" w="300" h="100" scroll="horizontal"><graph w="900" h="100"/></component>
        <component y="100" w="300" h="100" scroll="vertical"><graph name="knob" w="100" h="100"/></component>
        <graph y="900" w="10" h="80"/></component>)");
    const auto outer = page->GetScroller(), shelf = page->Child<Component>("shelf")->GetScroller();
    EXPECT_EQ(outer->LastPosition(), 700);
    Player::Find("knob")->OnTouchBegin().Set(Bind(scope_, [](const TouchContext& touch) { touch.Capture(); }));
    const struct {
        Vec2 from, to, scrolled;
    } cases[] = {
        {{200, 80}, {136, 70}, {40, 0}},
        {{200, 80}, {190, 6}, {0, 50}},
        {{200, 180}, {200, 106}, {0, 50}},
        {{50, 180}, {50, 106}, {0, 0}},
    };
    for (const auto& [from, to, scrolled] : cases) {
        Pull(from, to);
        Player::TouchUp(to);
        EXPECT_EQ((Vec2{shelf->Position(), outer->Position()}), scrolled) << from.x << " " << from.y;
        shelf->SetPosition(0);
        outer->SetPosition(0);
    }

    Player::Wheel({200, 50}, -1);
    Player::Wheel({200, 150}, -1);
    Player::Wheel({200, 150}, -1);
    Player::Wait(1);
    EXPECT_EQ((Vec2{shelf->Position(), outer->Position()}), (Vec2{120, 240}));
    EXPECT_EQ(Player::Find("knob")->LocalToRoot({}).y, -140);
}

TEST_F(UiList, AVirtualOneHasOnlyTheRowsInSightAndSelectsByItem) {
    const auto list = ShowList(R"(w="100" h="120" lineGap="10")");
    list->MakeVirtual();
    list->SetItemCount(10'000);
    EXPECT_THAT(TakeRendered(), ElementsAre(0, 1));
    list->SetSelectedIndex(1);
    list->SetScrollPosition(55);
    EXPECT_THAT(TakeRendered(), ElementsAre(2));
    EXPECT_THAT(Player::Texts(), ElementsAre("1", "2"));

    list->ScrollToItem(9'999);
    const int widgets = Toolkit::WidgetCount();
    EXPECT_FALSE(list->RowOf(1));
    EXPECT_FALSE(list->RowOf(9'998).As<Button>()->IsSelected() || list->RowOf(9'999).As<Button>()->IsSelected());
    Player::Tap({50, 110});
    EXPECT_THAT(TakeDiary(), ElementsAre("row 9999 selected 9999"));

    TakeRendered();
    list->SetItemCount(4);
    EXPECT_THAT(TakeRendered(), ElementsAre(2, 3));
    EXPECT_EQ(list->SelectedIndex(), -1);
    EXPECT_EQ(Toolkit::WidgetCount(), widgets);
}

TEST_F(UiList, ALoopingOneWrapsWithinOneRound) {
    const auto list = ShowList(R"(w="100" h="100")");
    list->MakeLooping();
    list->SetItemCount(3);
    list->SetScrollPosition(-20);
    EXPECT_EQ(list->ScrollPosition(), 130);
    EXPECT_THAT(Player::Texts(), ElementsAre("2", "0", "1"));
    EXPECT_EQ(list->PlaceOf(1).y, 50);
    list->ScrollToItem(1);
    EXPECT_THAT(Player::Texts(), ElementsAre("1", "2"));

    Player::Wheel({50, 50}, -3);
    Player::Wait(1);
    EXPECT_NEAR(list->ScrollPosition(), (50 + 360) % 150, 0.01);
}

TEST_F(UiList, ARendererMayEmptyOrDisposeItsList) {
    for (const bool isVirtual : {false, true}) {
        for (const bool disposes : {false, true}) {
            const auto list = ShowList(R"(w="100" h="400")");
            if (isVirtual) list->MakeVirtual();
            list->SetRenderer(Bind(scope_, [=, this](int item, const List::Row&) {
                rendered_.push_back(item);
                if (item == 1) disposes ? list->Dispose() : list->SetItemCount(0);
            }));
            list->SetItemCount(5);
            RunFrames();
            EXPECT_THAT(TakeRendered(), ElementsAre(0, 1));
        }
    }
}

}  // namespace
}  // namespace Engine::UI
