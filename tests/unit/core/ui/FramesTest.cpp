/*
 * Puts single panel frames on top of the running game and checks what they show, how their
 * animations end and when they call back. Show creates the view and binds a frame item to it; the
 * test then drives the item with SetData and lets time run. Callbacks add words to one string, so
 * its content gives both their order and their number. Several tests tear a frame down or give it
 * new data in the middle of an animation, since that is where a late callback could reach the
 * wrong state.
 */
#include "core/resources/ObjectManager.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "core/ui/frames/PanelCommonBase.h"
#include "core/ui/frames/PanelMaskItem.h"
#include "core/ui/frames/PanelTipsBaseItem.h"
#include "core/ui/frames/TipsWindowFrame.h"
#include "engine/app/Screen.h"
#include "engine/scene/CameraStack.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "support/EngineTest.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

class PanelFrames : public EngineTest {
protected:
    PanelFrames() {
        Play::StartGame();
        Travel::ToMain();
    }

    // Returns the item to the test as its owner, while the view stays reachable through view_
    // until the next call replaces it. The high sorting order puts the panel above the game's own
    // windows, so that presses reach it.
    template <class Item>
    Own<Item> Show(const std::string& component, const std::string& package = "Item_Component") {
        view_ = UIManager::Instance().CreateUIPanel(component, package);
        view_->SetSortingOrder(1000);
        if (!view_->IsFullSize()) view_->CentreOnRoot();
        Own<Item> item = MakeOwn<Item>();
        item->SetComponent(view_);
        return item;
    }
    // The word is added on every call, so a callback that ran twice would show twice.
    Delegate<> Note(const char* word) {
        return Bind(scope_, [this, word] { notes_ += word; });
    }

    Ref<UI::Component> view_;
    std::string notes_;
};

// The frame ends by its own teardown, then by the disposal of its view, then by teardown again.
// Each time the background has to be switched off and kept, so the second and third frame reuse it
// and the number of instances grows by one in all.
TEST_F(PanelFrames, TheCommonFrameAnimatesAndUsesOneBackgroundAgainAndAgain) {
    const int before = ObjectManager::Instance().InstanceCount();
    for (const bool tearsDown : {true, false, true}) {
        const auto frame = Show<PanelCommonBase>("CommonFrame");
        const auto skeletons = view_->Node()->FindAllBelow<SkeletonPlayer>();
        EXPECT_EQ(skeletons.size(), 5u);
        for (const auto& skeleton : skeletons) EXPECT_TRUE(skeleton->Current(0));
        const Ref<SceneObject> background = view_->Node()->Descendant("UI_beijing_fx");
        EXPECT_TRUE(background->IsActiveInScene());

        tearsDown ? frame->OnDestoryComponent() : view_->Dispose();
        EXPECT_FALSE(background->IsActive());
    }
    EXPECT_EQ(ObjectManager::Instance().InstanceCount(), before + 1);
}

// The second SetData replaces texts and callbacks, so "old " must not appear. With two buttons,
// the left one starts 235 from the left edge and the other ends 235 from the right.
TEST_F(PanelFrames, TheTipsFrameCallsTheLatestActionsOnceUntilItIsTornDown) {
    const auto frame = Show<PanelTipsBaseItem>("TipsFrame");
    frame->SetData(7010008, {}, Note("old "));
    frame->SetData(7010008, {"Yes", "No"}, Note("confirm "), true, Note("cancel "), Note("close"));
    EXPECT_EQ(frame->CancelActionButton()->Title(), "No");
    EXPECT_EQ(frame->CancelActionButton()->X(), 235);
    EXPECT_EQ(frame->ConfirmActionButton()->Box().x + frame->ConfirmActionButton()->Width(), view_->Width() - 235);

    // The first round calls each action once. The second presses the same buttons after the
    // teardown, and as notes_ is not cleared, the unchanged string shows that nothing was called.
    for (int round = 0; round < 2; ++round) {
        for (const char* button : {"btn_confirm", "btn_abort", "closeButton"}) Play::Press(button);
        EXPECT_EQ(notes_, "confirm cancel close");
        frame->OnDestoryComponent();
    }
}

TEST_F(PanelFrames, TheTipsFrameCentresASingleButton) {
    const auto frame = Show<PanelTipsBaseItem>("TipsFrame");
    // Twice the left margin plus the button's width fills the view exactly when both margins are
    // equal.
    const auto isCentred = [&](const Ref<UI::Button>& button) {
        return button->IsOnScreen() && 2 * button->X() + button->Width() == view_->Width();
    };
    frame->SetData(7010008, {});
    EXPECT_TRUE(isCentred(frame->ConfirmActionButton()));
    EXPECT_EQ(frame->ConfirmActionButton()->Title(), CommonMethods::ClientString(7010006));
    EXPECT_FALSE(frame->CancelActionButton() || Play::Find("btn_abort"));

    // With false for the button, neither the price button nor the plain one may show. The next
    // call brings up the price button, and ConfirmActionButton now returns that one, with the
    // price as its title.
    frame->SetData(7010008, 30, ResourceType::Gold, false);
    EXPECT_FALSE(Play::Find("btn_BuySingle") || Play::Find("btn_confirm"));
    frame->SetData(7010008, 45, ResourceType::Diamond);
    EXPECT_TRUE(isCentred(frame->ConfirmActionButton()));
    EXPECT_EQ(frame->ConfirmActionButton()->Title(), "45");
    EXPECT_EQ(frame->ConfirmActionButton()->Icon(), "ui://Item_Component/res_diamond_big");
}

// The sad spirit rests at 0.7 and the happy one at full size. Hiding starts after three frames,
// while it may still be growing, and must end at 0; the next SetData must then bring it to its own
// size, whatever the last animation left behind.
TEST_F(PanelFrames, TheSpiritAlwaysSettlesAtItsOwnSize) {
    const auto frame = Show<TipsWindowFrame>("AlertFrame");
    frame->SetData("Oh", false);
    const Ref<SkeletonPlayer> spirit = view_->Child<UI::SkeletonLoader>("m_ykq")->Player();
    const auto size = [&] { return spirit->Owner().LocalScale().x / PixelsPerUnit; };
    EXPECT_EQ(spirit->Current(0)->Name(), "chuitousangqi");
    EXPECT_FLOAT_EQ(size(), 0.7f);

    RunFrames(3);
    frame->PlayHide();
    RunSeconds(1);
    EXPECT_EQ(size(), 0);

    frame->SetData("Yay", true);
    RunSeconds(0.5);
    EXPECT_EQ(spirit->Current(0)->Name(), "kaixin");
    EXPECT_FLOAT_EQ(size(), 1);

    // The teardown comes right after the hiding has begun, so the animation loses its target and
    // has to end without touching it.
    frame->PlayHide();
    frame->OnDestoryComponent();
    RunSeconds(1);
    EXPECT_FALSE(spirit);
}

// One mask goes through all the cases in turn. After LessenFade the screen is covered, so touches
// stay blocked although the callback has come. The other two fades end with the world in sight and
// let touches through. None calls nothing back and keeps blocking.
TEST_F(PanelFrames, TheMaskBlocksTouchesUntilTheWorldIsInSightAgain) {
    const struct {
        CameraFadeType type;
        const char* notes;
        bool blocks;
    } cases[] = {{CameraFadeType::LessenFade, "done", true},
                 {CameraFadeType::ExpandFade, "done", false},
                 {CameraFadeType::TextFade, "done", false},
                 {CameraFadeType::None, "", true}};
    const auto mask = Show<PanelMaskItem>("MaskPanel", "Panel_Story");
    const auto blocks = [&] { return UI::Root::Instance().ObjectAt({10, 10})->IsWithin(*view_); };
    EXPECT_FALSE(view_->IsVisible());
    for (const auto& [type, notes, blocksAfter] : cases) {
        notes_.clear();
        mask->SetData({}, type, Note("done"));
        EXPECT_TRUE(blocks());
        RunSeconds(5);
        EXPECT_EQ(notes_, notes);
        EXPECT_EQ(view_->IsTouchable(), blocksAfter);
    }
}

// The second fade replaces the first right away, and the first one's callback must still be
// called, once. The second callback starts a third fade on the same mask from within, and the
// callback given there must not be lost when the outer one returns.
TEST_F(PanelFrames, EachFadeOfTheMaskCallsItsOwnCallback) {
    const auto mask = Show<PanelMaskItem>("MaskPanel", "Panel_Story");
    mask->SetData({}, CameraFadeType::LessenFade, Note("cut short, "));
    mask->SetData({}, CameraFadeType::LessenFade,
                  Bind(scope_, [&] { mask->SetData({}, CameraFadeType::ExpandFade, Note("open")); }));
    RunSeconds(1.5);
    EXPECT_EQ(notes_, "cut short, ");
    EXPECT_TRUE(view_->IsTouchable()) << "it is still opening";
    RunSeconds(1);
    EXPECT_EQ(notes_, "cut short, open");
}

// Five characters in half a second make 0.1 seconds each, so two are visible after 0.25. TypeNext
// returns false once nothing is left to type.
TEST_F(PanelFrames, TheMaskTypesItsLineInHalfASecond) {
    const auto mask = Show<PanelMaskItem>("MaskPanel", "Panel_Story");
    const auto content = view_->Child<UI::Text>("m_content");
    mask->SetData({}, CameraFadeType::TextFade, {}, "第二天清晨");
    RunSeconds(0.25);
    EXPECT_EQ(content->Layout().VisibleCount(), 2);
    RunSeconds(0.26);
    EXPECT_FALSE(content->TypeNext());

    // A text that is the id of a dialogue line is replaced by that line before typing.
    mask->SetData({}, CameraFadeType::TextFade, {}, "6900001");
    RunSeconds(1.3);
    EXPECT_FALSE(content->TypeNext()) << "a long line by its id takes a frame for each letter";

    mask->SetData({}, CameraFadeType::TextFade, {}, "");
    EXPECT_EQ(content->GetText(), "");
}

// The window has another shape than usual, so a position worked out for the normal size would
// miss. The frame in between lets the new size take effect before the mask is made.
TEST_F(PanelFrames, TheMaskFindsItsPointInAWindowOfAnySize) {
    Screen::SetSize({960, 720});
    RunFrames();
    const auto mask = Show<PanelMaskItem>("MaskPanel", "Panel_Story");
    const auto iris = view_->Child<UI::Component>("eye")->Child("iris");
    // Closes the mask on a point of the world and returns the middle of the iris in root
    // coordinates.
    const auto closesOn = [&](Vec3 point) {
        mask->SetData(point, CameraFadeType::LessenFade, {});
        RunSeconds(0.5);
        return iris->LocalToRoot(iris->Size() / 2);
    };
    const Vec3 seen = CameraStack::Main()->Owner().Position() + Vec3{2, 1, 0};
    EXPECT_LT((closesOn(seen) - *UI::WorldToRoot(seen)).Length(), 0.1f);
    // The point lies far to the lower right of the view, so the iris stops at the root's lower
    // right corner, whose position equals the root's size.
    EXPECT_LT((closesOn({500, -500, 0}) - UI::Root::Instance().Size()).Length(), 0.1f) << "as near as it can";
}

}  // namespace
}  // namespace Game
