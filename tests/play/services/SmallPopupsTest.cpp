/*
 * Tests the rating, feedback, phone and screenshot windows by pressing and typing as a player
 * would. The game is started before each fixture test; a test opens a window, acts on it and then
 * looks at the tip shown, the events heard and what reached the disk or the browser. Where saving
 * matters, the disk is made full for a moment, and waits and restarts show what outlives a window
 * or a run.
 */
#include "ServicesFixture.h"
#include "engine/io/Browser.h"
#include "engine/io/Files.h"
#include "engine/io/PictureFolder.h"
#include "engine/io/Settings.h"
#include "engine/render/Pixels.h"
#include "engine/services/Purchases.h"
#include "services/EvaluateWindow.h"
#include "services/ScreenShotWindow.h"
#include "services/popups/BindPhoneWindow.h"
#include "userdata/PlayerBaseInfo.h"

namespace Game {
namespace {

using namespace testing;

class SmallPopups : public ServicesFixture {
protected:
    void SetUp() override { Start(); }

    static void OpenForm(GameEvent<> opening) {
        Raise(opening);
        Play::Wait(0.3);
    }
    // Empties the field directly, then presses it so that the typing goes there.
    static void Fill(std::string_view field, std::string_view text) {
        Play::Find(field).As<UI::TextInput>()->SetText("");
        Play::Press(field);
        Play::Type(text);
    }
    static void Confirm() {
        Play::Press("btn_confirm");
        Play::Wait(0.3);
    }
};

TEST_F(SmallPopups, ALowRatingIsThankedAndAHighOneLeadsToTheStore) {
    Settings::Set("store.address", "https://store.example.org");
    Note(Event::MainView_EvaluateFinished, "rated");
    Open<EvaluateWindow>();
    // Closing without a rating announces nothing.
    Play::Press("m_closeBtn");
    EXPECT_EQ(Heard(), Lines{});

    for (const int stars : {1, 3, 4}) {
        const auto window = Open<EvaluateWindow>();
        const auto list = Play::Find("m_starList").As<UI::List>();
        const auto middleOf = [&](int star) { return list->RowOf(star - 1)->LocalToGlobal({68, 68}); };
        // Taken before the rating, since the window may close on it.
        const Vec2 last = middleOf(5);
        Play::Tap(middleOf(stars));
        if (stars < 4) {
            // A second tap, on the fifth star, must not change a low rating that has been given:
            // the stars stay as first chosen.
            Play::Tap(last);
            EXPECT_EQ(Tip(), Text(7010350));
            for (int i = 0; i < 5; ++i) EXPECT_EQ(list->RowOf(i).As<UI::Button>()->IsSelected(), i < stars);
            Play::Wait(1);
        }
        EXPECT_FALSE(window);
        EXPECT_EQ(Heard(), Lines{"rated"});
        EXPECT_EQ(Browser::Opened().size(), stars < 4 ? 0u : 1u);
    }
}

TEST_F(SmallPopups, FeedbackIsThankedOnlyOnceItIsWrittenAndThenWaitsThreeMinutes) {
    const auto files = [this] { return Files::List(DataFolder() + "/feedback"); };
    OpenForm(Event::UICommon_ShowContactServicesWindow);
    // Spaces, line breaks and the wide ideographic space count as nothing written.
    Fill("ContactServiceWindow/m_content", " \n　");
    Confirm();
    EXPECT_EQ(Tip(), Text(7010021));

    Fill("ContactServiceWindow/m_content", " 花园\nis lovely ");
    {
        // The disk is full just to the end of this block, so the later Confirm can write.
        const FullDisk full = FillDisk(0);
        Confirm();
    }
    EXPECT_EQ(TakeMessages("feedback"), 1);
    EXPECT_EQ(Tip(), Text(7010392));
    // The failed write leaves no file behind, and the form stays open with its text, so it can be
    // confirmed again.
    EXPECT_EQ(files().size(), 0u);

    Confirm();
    EXPECT_EQ(Tip(), Text(7010019));
    EXPECT_FALSE(Play::Find("ContactServiceWindow/m_content"));
    // The ends are trimmed; the line break inside stays.
    EXPECT_EQ(Files::Read(files().at(0).path), "花园\nis lovely");

    OpenForm(Event::UICommon_ShowContactServicesWindow);
    Fill("ContactServiceWindow/m_content", "More");
    // Just short of three minutes since the first feedback was written, so this one is held back.
    // Two seconds more and the same form goes through.
    Play::Wait(178);
    Confirm();
    EXPECT_EQ(Tip(), Format(Text(7010020), 3));
    Play::Wait(2);
    Confirm();
    EXPECT_EQ(files().size(), 2u);
}

TEST(SmallPopupsRules, AMobileNumberHasElevenDigitsAndACarriersPrefix) {
    // Spaces around the number are ignored, the wide one too.
    for (const char* good : {"13900000000", " 14500000000　", "16800000000", "18900000000"}) {
        EXPECT_TRUE(BindPhoneWindow::PhoneNbrIsLegal(good)) << good;
    }
    // Among these are unknown prefixes such as 134 and 199, a number of ten digits, and letters in
    // eleventh and twelfth place.
    for (const char* bad : {"", "11000000000", "13400000000", "19900000000", "23900000000", "1300000000",
                            "13000000000x", "1300000000x"}) {
        EXPECT_FALSE(BindPhoneWindow::PhoneNbrIsLegal(bad)) << bad;
    }
}

TEST_F(SmallPopups, ThePhonesCountdownGoesOnWhileItsWindowIsClosed) {
    OpenForm(Event::UICommon_ShowBindPhoneWindow);
    Fill("m_inputphone", "139");
    Play::Press("btn_getcode");
    // An incomplete number starts no countdown, so the button can be pressed again below.
    EXPECT_EQ(Tip(), Text(7010172));
    Fill("m_inputphone", "13900000000");
    Play::Press("btn_getcode");
    Play::Wait(10.1);
    Play::Press("tipBaseItem/closeButton");
    Play::WaitUntil("the window to go", [] { return !Play::Find("tipBaseItem"); });
    Play::Wait(5);

    OpenForm(Event::UICommon_ShowBindPhoneWindow);
    // About 10 seconds ran with the window open and 5 with it closed, and 15 are left. Had the
    // countdown stopped with the window, it would show about 20.
    EXPECT_EQ(Play::Texts("m_getcodecd"), Lines{Format(Text(7010023), 15)});
    EXPECT_EQ(Play::Texts("m_inputphone"), Lines{"13900000000"});
    EXPECT_FALSE(Play::Find("btn_getcode"));
    Play::Wait(15);
    EXPECT_TRUE(Play::Find("btn_getcode"));
}

TEST_F(SmallPopups, OnlyALegalNumberWithACodeIsLinked) {
    OpenForm(Event::UICommon_ShowBindPhoneWindow);
    Fill("m_inputphone", "13900000000");
    // Without a code the window just goes, and the later steps show that nothing was linked.
    Confirm();
    EXPECT_FALSE(Play::Find("tipBaseItem"));

    OpenForm(Event::UICommon_ShowBindPhoneWindow);
    Fill("m_inputphone", "anything");
    Fill("m_inputcode", "1");
    Confirm();
    EXPECT_EQ(Tip(), Text(7010172));
    // A code does not make up for an illegal number. The window stays open for the next try.
    EXPECT_FALSE(PlayerBaseInfo::HadBindPhone());
    Fill("m_inputphone", " 13900000000");
    Confirm();

    // The link is read after a restart, so it must have been saved, and without the space in
    // front.
    Play::Restart();
    EnterGarden();
    OpenForm(Event::UICommon_ShowBindPhoneWindow);
    EXPECT_EQ(Play::Texts("m_stateText"), Lines{Format(Text(7010025), "13900000000")});
}

TEST_F(SmallPopups, AScreenshotSaysOnceWhetherItsFileStands) {
    Note(Event::ScreenShot_ShowHiddenUI, "back");
    // Ways to end the window, each with the tip it must give. The one that saves comes last,
    // because its file stays in the folder and the others expect none.
    const std::pair<void (*)(), int> endings[] = {
        {[] { Play::Press("ScreenShotWindow/closeButton"); }, 7010265},
        {[] { Play::Tap({20, 20}); }, 7010265},
        {[] { Raise(Event::ScreenShot_NoPermission); }, 7010265},
        {[] { Raise(Event::ScreenShot_HaveAccesso); }, 7010265},
        {[] {
             // A thousand bytes are too few for the picture, so the save breaks off and must leave
             // no file.
             const FullDisk full = FillDisk(1000);
             Play::Press("m_ScreenShotSave");
         },
         7010265},
        {[] { Play::Press("m_ScreenShotSave"); }, 7010264},
    };
    for (const auto& [end, tip] : endings) {
        const auto window = Open<ScreenShotWindow>();
        Play::Wait(0.4);  // or it would be the second click of a double click
        end();
        EXPECT_FALSE(window);
        EXPECT_EQ(Tip(), Text(tip));
        // The hidden interface is called back exactly once, whichever way the window ended.
        EXPECT_EQ(Heard(), Lines{"back"});
        EXPECT_EQ(Files::List(PictureFolder::Path()).size(), tip == 7010264 ? 1u : 0u);
    }
    EXPECT_EQ(TakeMessages(".png"), 1);

    const Files::Entry file = Files::List(PictureFolder::Path()).at(0);
    EXPECT_THAT(file.path, StartsWith(DataFolder()));
    EXPECT_THAT(file.name, MatchesRegex("2026032[0-9]{7}\\.png"));
    EXPECT_EQ(Pixels::Decode(*Files::Read(file.path), file.name)->width, 1920);
}

// There is no expectation here: what counts is that the game ends and starts again, both ways,
// with windows, a countdown, a purchase and an ad still open.
TEST_F(SmallPopups, TheGameMayEndWhileAnyOfThemIsOpen) {
    for (const auto ending : {Play::Ending::Quit, Play::Ending::Kill}) {
        Open<ScreenShotWindow>();
        OpenForm(Event::UICommon_ShowBindPhoneWindow);
        Fill("m_inputphone", "13900000000");
        Play::Press("btn_getcode");
        Settings::Set("purchases.standin", "test");
        Service<Purchases>().Initialise({"gold"});
        Service<Purchases>().Buy("gold");
        Raise(Event::Ad_StartToWatchADs, ADType::RewardGold, 0);
        Play::Restart(ending);
        EnterGarden();
    }
}

}  // namespace
}  // namespace Game
