#include "MainViewFixture.h"
#include "core/scenes/SceneController.h"
#include "core/ui/reddot/RedDotManager.h"
#include "engine/app/Screen.h"
#include "engine/base/Random.h"
#include "support/driver/Stories.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/PlayerSettingInfo.h"

namespace Game {
namespace {

class MainViewMenu : public MainViewFixture {
protected:
    /// The texts on screen with Latin words, but for the name of that language.
    static Lines EnglishTexts() {
        Lines texts = Play::Texts();
        std::erase_if(texts, [](const std::string& text) {
            return text == "English" || std::ranges::count_if(text, [](char c) { return c >= 'a' && c <= 'z'; }) < 2;
        });
        return texts;
    }
};

TEST_F(MainViewMenu, ALanguageSwitchLeavesNoOldTextAndOutlastsARestartWithTheMutes) {
    PressInTurn({"m_characterBtn", "btn_set", "btn_music", "btn_sound", "btn_languageType"});
    Note(Event::UICommon_SwitchingLanguage);
    PressInTurn({"btn_SelectEnglish", "btn_SelectChinese", "btn_SelectChinese"});
    EXPECT_EQ(Heard().size(), 1u);
    EXPECT_TRUE(Play::Find("img_SelectChinese") && !Play::Find("img_SelectEnglish"));
    for (const char* next : {"closeButton", "closeButton", Outside, "m_levelBtn", "m_closeBtn"}) {
        EXPECT_EQ(EnglishTexts(), Lines{}) << "before " << next;
        PressInTurn({next});
    }
    Travel::ToMatch();
    EXPECT_EQ(EnglishTexts(), Lines{});
    Travel::ToMain();
    EXPECT_EQ(EnglishTexts(), Lines{});

    Play::Restart();
    EnterGarden();
    PressInTurn({"m_characterBtn", "btn_set"});
    EXPECT_EQ(Play::Texts("btn_languageType"), (Lines{"语言", "中文"}));
    EXPECT_TRUE(PlayerSettingInfo::MusicMute() && PlayerSettingInfo::SoundMute());
    EXPECT_FALSE(Play::Find("btn_music").As<UI::Button>()->IsSelected());
    EXPECT_FALSE(Play::Find("btn_sound").As<UI::Button>()->IsSelected());
}

TEST_F(MainViewMenu, SigningOutAndStartingAgainKeepsTheProgressAndLeavesNoMenu) {
    PlayerMatchInfo::SetInstanceLevelID(3);
    PlayerBaseInfo::BindPhone("13800000000");
    PressInTurn({"m_characterBtn", "btn_set", "btn_quit", "btn_abort"});
    EXPECT_TRUE(PlayerBaseInfo::HadBindPhone());

    PressInTurn({"btn_set", "btn_quit", "btn_confirm"});
    EXPECT_FALSE(PlayerBaseInfo::HadBindPhone());
    EnterGarden();
    Lines views;
    for (const auto& view : UI::Root::Instance().Children()) views.push_back(view->Name());
    EXPECT_EQ(views, Lines{"MainViewMediator"});
    EXPECT_TRUE(IsHudWhole());
    EXPECT_EQ(Play::Texts("m_levelBtn"), Lines{"Level 3"});
    EXPECT_GT(SecondsUntilWatchFires(), 0);
}

TEST_F(MainViewMenu, ItsDotsGoWithAPressAndADoubleTapOpensOnce) {
    RedDotManager::Instance().SetRedDotData(RedDotType::User_Package, true);
    EXPECT_TRUE(Play::Find("m_userReddot/m_reddot"));
    PressInTurn({"m_characterBtn"});
    EXPECT_TRUE(Play::Find("btn_package/m_reddot/m_reddot"));

    Note(Event::Backpack_BuildBackpackMediator);
    const Ref<UI::Widget> bag = Play::Find("btn_package");
    bag->Click();
    bag->Click();
    EXPECT_EQ(Heard().size(), 1u);
    Play::Wait(0.5);
    PressInTurn({"closeButton", Outside});
    EXPECT_FALSE(Play::Find("m_userReddot/m_reddot"));
}

/// Taps about the garden, half of the time on a button, and now and then closes all that it has opened.
class MainViewSoak : public MainViewFixture, public testing::WithParamInterface<int> {
protected:
    static void CollectButtons(const UI::Component& parent, std::vector<Vec2>& points) {
        for (const auto& child : parent.Children()) {
            if (!child->IsOnScreen()) continue;
            if (child.As<UI::Button>()) points.push_back(child->LocalToGlobal(child->Size() / 2));
            if (const auto component = child.As<UI::Component>()) CollectButtons(*component, points);
        }
    }

    void Act() {
        const int choice = random_.Range(0, 100);
        std::vector<Vec2> buttons;
        if (choice < 50) CollectButtons(UI::Root::Instance(), buttons);
        if (const Vec2* button = random_.Pick(buttons)) return Play::Tap(*button);
        if (choice < 70) return Play::Tap(Screen::Size() * Vec2{random_.Float(), random_.Float()});
        if (choice < 99) return Play::Frames(random_.Range(1, 30));
        Play::Wait(46);
    }

    static bool HasLeftTheGarden() {
        return SceneController::Instance()->IsSwitching() || Play::Find("MatchLoadingMediator");
    }

    static void ComeBack() {
        if (!Play::Find("MatchLoadingMediator")) return EnterGarden();
        Travel::WaitForDoors();
        Travel::ToMain();
        Raise(Event::MainView_AddUserResource, ResourceType::Power, 1);
    }

    static void CloseEverything() {
        const Lines ways = {"m_okBtn", "closeButton", "m_closeBtn", "m_cancelBtn", "btn_Close", "btn_back"};
        for (int tries = 0; tries < 12; ++tries) {
            Play::Wait(2);
            if (HasLeftTheGarden()) ComeBack();
            if (Stories::IsPlaying()) Stories::Finish(Stories::Way::Skip);
            if (CanTouch("randomButton")) PressInTurn({"randomButton", "confirmButton"});
            if (IsHudWhole()) return;
            const auto way = std::ranges::find_if(ways, CanTouch);
            PressInTurn({way == ways.end() ? Outside : *way});
        }
    }

    Random random_{static_cast<std::uint64_t>(GetParam())};
};

TEST_P(MainViewSoak, ClosingWhatIsOpenAlwaysLeadsBackToTheLevelButton) {
    for (int step = 1; step <= 5000; ++step) {
        Act();
        if (HasLeftTheGarden()) ComeBack();
        if (step % 100 != 0) continue;
        CloseEverything();
        ASSERT_TRUE(IsHudWhole()) << "step " << step << ": " << testing::PrintToString(Play::Texts());
        PressInTurn({"m_levelBtn", "m_closeBtn"});
        ASSERT_FALSE(MainViewIdle::Solo()) << "step " << step;
    }
    TakeMessages("The purchase alert");  // there is no network
}
INSTANTIATE_TEST_SUITE_P(Seeds, MainViewSoak, testing::Values(1, 2, 3));

}  // namespace
}  // namespace Game
