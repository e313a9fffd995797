/*
 * Walks through the menu behind m_characterBtn and the panels it leads to, from settings and
 * language to shop, backpack, profile and red dots. The tests move by PressInTurn, and use single
 * taps or clicks where a touch has to land before a window has come to rest. After a restart or a
 * sign-out, EnterGarden must be called again before the HUD can be asked.
 */
#include "MainViewFixture.h"
#include "core/ui/reddot/RedDotManager.h"
#include "support/journey/Sight.h"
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
        // Two small letters make a text count as English: "Level 3" has four and stays, while
        // "Lv3" has one and is dropped.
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
    // Three presses, one switch: the game is in English already, and the second press on Chinese
    // finds that language chosen.
    EXPECT_EQ(Heard().size(), 1u);
    EXPECT_TRUE(Play::Find("img_SelectChinese") && !Play::Find("img_SelectEnglish"));
    // The texts are checked before each press, so every layer is read while it is in front, from
    // the language window down to the level window.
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
    // The buttons show sound that is on, so a muted one is not selected.
    EXPECT_FALSE(Play::Find("btn_music").As<UI::Button>()->IsSelected());
    EXPECT_FALSE(Play::Find("btn_sound").As<UI::Button>()->IsSelected());
}

TEST_F(MainViewMenu, SigningOutAndStartingAgainKeepsTheProgressAndLeavesNoMenu) {
    PlayerMatchInfo::SetInstanceLevelID(3);
    PlayerBaseInfo::BindPhone("13800000000");
    // Asking to quit and then declining must leave the account as it is; only btn_confirm signs
    // out.
    PressInTurn({"m_characterBtn", "btn_set", "btn_quit", "btn_abort"});
    EXPECT_TRUE(PlayerBaseInfo::HadBindPhone());

    PressInTurn({"btn_set", "btn_quit", "btn_confirm"});
    EXPECT_FALSE(PlayerBaseInfo::HadBindPhone());
    EnterGarden();
    Lines views;
    for (const auto& view : UI::Root::Instance().Children()) views.push_back(view->Name());
    // The root's children are listed in full, so a menu or settings window left over from before
    // would show up.
    EXPECT_EQ(views, Lines{"MainViewMediator"});
    EXPECT_TRUE(IsHudWhole());
    EXPECT_EQ(Play::Texts("m_levelBtn"), Lines{"Level 3"});
    EXPECT_GT(SecondsUntilWatchFires(), 0);
}

TEST_F(MainViewMenu, ItsPanelsMakeWayForTheTasksAndLeadBackToItOnlyWhenNoOtherIsOpen) {
    for (const char* entry : {"btn_shop", "btn_package"}) {
        PressInTurn({"m_characterBtn", entry, "m_resJadeLabel", "Acquire1/m_btn"});
        EXPECT_EQ(Sight::AllScreens(), "MainViewMediator TaskMediator m_taskWnd") << entry;
        PressInTurn({"frame/closeButton"});
        EXPECT_TRUE(IsHudWhole()) << entry;
    }
    // With the backpack still open, closing the shop leads to the backpack first and to the menu
    // only after that.
    PressInTurn({"m_characterBtn", "btn_package", "m_resGoldLabel", "Acquire8/m_btn", "closeButton"});
    EXPECT_EQ(Sight::FrontScreen(), "BackpackMediator");
    PressInTurn({"closeButton"});
    EXPECT_EQ(Sight::FrontScreen(), "MainMenuWindow");
}

TEST_F(MainViewMenu, NoTouchReachesTheHudWhileItComesOrWhileTheProfileComesBackFromTheName) {
    const Vec2 button = *Sight::PointOn(Play::Find("m_characterBtn"));
    // No time is left between the taps, so the second lands while the menu is still coming.
    for (int tap = 0; tap < 2; ++tap) Play::TapExactly(button);
    EXPECT_FALSE(CanTouch("m_head"));
    Play::Wait(0.5);
    PressInTurn({"btn_personalInfo", "btn_rename"});
    // Pressed without the pause of PressInTurn, so that the check falls in the middle of the
    // change.
    Play::Press("closeButton");
    EXPECT_FALSE(CanTouch("m_head"));
}

TEST_F(MainViewMenu, ItsDotsGoWithAPressAndADoubleTapOpensOnce) {
    RedDotManager::Instance().SetRedDotData(RedDotType::User_Package, true);
    EXPECT_TRUE(Play::Find("m_userReddot/m_reddot"));
    PressInTurn({"m_characterBtn"});
    EXPECT_TRUE(Play::Find("btn_package/m_reddot/m_reddot"));

    Note(Event::Backpack_BuildBackpackMediator);
    const Ref<UI::Widget> bag = Play::Find("btn_package");
    // Two clicks with no frame between them, before the first could have covered the button.
    bag->Click();
    bag->Click();
    EXPECT_EQ(Heard().size(), 1u);
    Play::Wait(0.5);
    PressInTurn({"closeButton", Outside});
    EXPECT_FALSE(Play::Find("m_userReddot/m_reddot"));
}

}  // namespace
}  // namespace Game
