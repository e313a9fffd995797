/*
 * Drives the player's profile panel and the naming window by presses and typing, and compares what
 * is on screen with the state held in PlayerAvatarInfo and PlayerBaseInfo. Most Profile tests
 * enter through m_head, and several end by asking whether the HUD is whole again. Others make a
 * NamedWindow themselves and give it a task number, or 0 for none, before they show it. GivenName
 * then takes names that the renaming test lets through into a story, where HasOnScreen reads the
 * letters as they are drawn.
 */
#include "WardrobeFixture.h"
#include "config/TaskTables.h"
#include "config/WardrobeTables.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/MakeWindow.h"
#include "engine/input/Input.h"
#include "engine/io/Clipboard.h"
#include "engine/text/Characters.h"
#include "engine/text/Paragraph.h"
#include "engine/ui/TextInput.h"
#include "support/EditRow.h"
#include "support/driver/Stories.h"
#include "support/driver/TextFaults.h"
#include "userdata/PlayerAvatarInfo.h"
#include "userdata/PlayerBaseInfo.h"
#include "wardrobe/NamedWindow.h"

namespace Game {
namespace {

class Profile : public WardrobeFixture {
protected:
    // The newline confirms the name, so no press of confirmButton follows. The profile panel has
    // to be open already, because btn_rename is pressed on it. The wait leaves time for the window
    // to go, or for a refusal to appear.
    static void Rename(std::string_view name) {
        PressInTurn({"btn_rename"});
        Play::Type(std::string(name) + "\n");
        Play::Wait(0.8);
    }
    static std::string Typed() { return Play::WaitFor("inputLabel", 0).As<UI::TextInput>()->GetText(); }
};

TEST_F(Profile, AvatarFrameAndNameShowAtOnceAndAfterARestart) {
    PressInTurn({"m_head", "5030004", "closeButton"});
    PlayerAvatarInfo::AddOrUnlockAnAvatarFrame(5040003);
    PressInTurn({"m_head", "btn_frameswitch", "5040003"});
    EXPECT_EQ(PictureIn("m_avatarframe"), "frame_blossom");

    // A plain space and an ideographic space: a name of nothing but blanks is refused with a tip
    // and no role name is stored. The window stays open with the blanks still in its field.
    Rename(" \u3000");
    EXPECT_EQ(Play::Texts("tipsLabel"), Lines{CommonMethods::ClientString(7010012)});
    EXPECT_FALSE(PlayerBaseInfo::GetRoleName(NamedWindow::RoldId));
    // Touching the field takes the tip away. The text typed next is added to the blanks, and the
    // name is then kept with its blanks at both ends, so nothing is trimmed.
    PressInTurn({"inputLabel"});
    EXPECT_FALSE(Play::Find("m_tipsGroup"));
    Play::Type("Ivy ");
    PressInTurn({"confirmButton"});
    EXPECT_EQ(Play::Texts("m_nicknameCom"), Lines{" \u3000Ivy "});
    PressInTurn({"closeButton"});
    EXPECT_TRUE(IsHudWhole());
    EXPECT_EQ(PictureIn("m_head/m_head"), "avatar_panda");

    // Pictures and name are read again after a restart, so they must have been saved and not
    // merely shown.
    ComeBack(Play::Ending::Quit);
    EXPECT_EQ(PictureIn("m_frame"), "frame_blossom");
    PressInTurn({"m_head"});
    EXPECT_EQ(PictureIn("m_avatarLoader"), "avatar_panda");
    EXPECT_EQ(Play::Texts("m_nicknameCom"), Lines{" \u3000Ivy "});
}

TEST_F(Profile, ANameIsPlainTextOfSixteenCharactersAndFits) {
    // Each pair is what is typed and what is kept. Markup and placeholders stay as typed. The tab
    // is dropped without using up a place: 8 letters and the first 8 of the next 12 make 16. The
    // limit counts characters and not bytes, since 16 of the 17 Chinese characters remain although
    // each takes three bytes in UTF-8.
    const std::pair<std::string, std::string> names[] = {
        {"[size=90]{0}", "[size=90]{0}"},
        {"WWWWWWWW\tWWWWWWWWWWWW", "WWWWWWWWWWWWWWWW"},
        {"一二三四五六七八九十一二三四五六七", "一二三四五六七八九十一二三四五六"}};
    PressInTurn({"m_head"});
    for (const auto& [typed, kept] : names) {
        Rename(typed);
        const auto shown = Play::WaitFor("m_nicknameCom/title", 0).As<UI::Text>();
        EXPECT_EQ(shown->GetText(), kept);
        // With markup on, the first name would be read as a size tag and lose its letters on
        // screen, although GetText would still match.
        EXPECT_FALSE(shown->Style().markup);
        EXPECT_LE(shown->TextWidth(), shown->Width());
        EXPECT_LE(shown->TextHeight(), shown->Parent()->Height());
    }
}

TEST_F(Profile, IdAndPhoneShowOnceAServerHasAnswered) {
    // The empty id stands for a player whom no server has answered yet. It is set before the panel
    // opens, and the panel is opened anew for the second id.
    for (const std::string id : {"", "4711"}) {
        PlayerBaseInfo::SetUserID(id);
        PressInTurn({"m_head"});
        for (const char* part : {"idTitle", "m_idCom", "btn_copy"}) {
            EXPECT_EQ(Play::Find(part) != nullptr, !id.empty()) << part;
        }
        // Without an id there is no copy button to press, so the clipboard can only get its text
        // from the second round.
        if (!id.empty()) PressInTurn({"btn_copy"});
        PressInTurn({"closeButton", "m_characterBtn", "btn_set"});
        EXPECT_EQ(Play::Find("btn_bindphone") != nullptr, !id.empty());
        PressInTurn({"closeButton", Outside});
    }
    EXPECT_EQ(Clipboard::Text(), "4711");
}

TEST_F(Profile, ALockedFrameSaysWhereItIsSold) {
    PressInTurn({"m_head", "btn_frameswitch"});
    // The frame has not been unlocked in this test, so pressing it must bring the hint and leave
    // both the stored frame and the picture as they were.
    Play::Press("m_frameList/5040003");
    EXPECT_TRUE(Shows("The treasure shop sells this frame."));
    EXPECT_EQ(PlayerAvatarInfo::AvatarFrameId(), 5040001);
    EXPECT_EQ(PictureIn("m_avatarframe"), "frame_lilac");
}

TEST_F(Profile, TheLoginMakesEmptyListsAnewAndAnUnknownAvatarIsSkipped) {
    // Sets up a login with no frames at all and with an avatar, 77, that has no row in the table
    // beside one that has.
    PlayerAvatarInfo::SetAvataFrameDatas({});
    PlayerAvatarInfo::SetAvatarFrameId(0);
    PlayerAvatarInfo::SetAvataDatas(
        {std::make_shared<AvatarData>(AvatarData{77, true}), std::make_shared<AvatarData>(AvatarData{5030002, true})});
    PlayerAvatarInfo::SetAvatarId(77);
    for (const auto start : {Event::Mail_InitMailData, Event::Memories_InitMemoriesData,
                             Event::CharacterFile_InitCharacterFileData, Event::Backpack_InitUserBackpackData}) {
        Note(start);
    }
    Raise(Event::User_InitUserBaseData);
    // The four start events must come in this order, which is the reverse of the order in which
    // they were noted above.
    EXPECT_EQ(Heard(), (Lines{"Backpack_InitUserBackpackData", "CharacterFile_InitCharacterFileData",
                              "Memories_InitMemoriesData", "Mail_InitMailData"}));
    // The missing frame is replaced by the default one, while the unknown avatar id is left as it
    // is.
    EXPECT_EQ(PlayerAvatarInfo::AvatarFrameId(), 5040001);
    EXPECT_EQ(PlayerAvatarInfo::AvatarId(), 77);

    PressInTurn({"m_head", "5030002"});
    // Opening the panel and choosing another avatar reports the missing row once. The list still
    // holds both entries afterwards, so skipping 77 does not delete it.
    EXPECT_EQ(TakeMessages("no row 77"), 1);
    EXPECT_EQ(PlayerAvatarInfo::AvatarId(), 5030002);
    EXPECT_EQ(PlayerAvatarInfo::UserAvatarDatas().size(), 2);
}

TEST_F(Profile, ItGoesWithItsNamingWindow) {
    PressInTurn({"m_head", "btn_rename"});
    // Raised while the naming window is still open on top of the panel, so that closing the panel
    // has to take the window with it for the HUD to be whole.
    Raise(Event::User_CloseUserMediator);
    Play::Wait(0.5);
    EXPECT_TRUE(IsHudWhole());
}

TEST_F(Profile, ItAndTheMenuMakeWayForWhatItsResourceBarLeadsTo) {
    const struct {
        const char *counter, *way, *close;
    } cases[] = {{"m_resGoldLabel", "Acquire5/m_btn", "m_closeBtn"},
                 {"m_resJadeLabel", "Acquire1/m_btn", "closeButton"},
                 {"m_resJadeLabel", "Acquire5/m_btn", "ShopMediator/closeButton"}};
    // Each case opens the profile from the menu, follows a counter to a way of getting more, and
    // closes what that opened. Neither the profile nor the menu may remain behind it.
    for (const auto& [counter, way, close] : cases) {
        PressInTurn({"m_characterBtn", "btn_personalInfo", counter, way});
        EXPECT_FALSE(Play::Find("AvatarWindow") || Play::Find("btn_personalInfo")) << close;
        PressInTurn({close});
        if (Play::Find("btn_personalInfo")) PressInTurn({Outside});  // the shop leads back to the menu
        EXPECT_TRUE(IsHudWhole()) << close;
    }
}

TEST_F(Profile, ANamingTaskSaysWhoIsNamed) {
    // The first number of the task's parameter chooses who is named: 0 gives role 5010001, 1 gives
    // the role that follows it, here 5010003, and 2 gives 5010004.
    const struct {
        Ids param;
        int role, title;
    } cases[] = {{{0}, 5010001, 7010009}, {{1, 5010003}, 5010003, 7010010}, {{2}, 5010004, 7010011}};
    constexpr int NamingTask = 3020208;
    Ids completed;
    EventCenter::Instance().AddEventListener(Event::Task_TaskNamedComplete,
                                             Bind(scope_, [&](int task) { completed.push_back(task); }));
    for (const auto& named : cases) {
        EditRow<TaskCfgManager>(NamingTask, [&](TaskConfig& task) { task.taskParam = named.param; });
        const auto window = MakeWindow<NamedWindow>();
        window->SetData(NamingTask);
        window->Show();
        window->CentreOnRoot();
        PressInTurn({"randomButton"});
        const std::string name = Typed();
        // A random name comes from the petName column unless the first parameter is 0. That case
        // must draw a name found in no row of the column, and is also the one that shows m_tips.
        const bool isPetName = std::ranges::any_of(NickNameCfgManager::Instance().TableDataDict(),
                                                   [&](const auto& row) { return row.second->petName == name; });
        EXPECT_EQ(isPetName, named.param[0] != 0);
        EXPECT_EQ(Play::Find("m_tips") != nullptr, named.param[0] == 0);
        EXPECT_TRUE(Shows(CommonMethods::ClientString(named.title)));
        // A window opened for a task offers no way out but a name.
        EXPECT_FALSE(Play::Find("closeButton"));

        PressInTurn({"confirmButton"});
        EXPECT_EQ(PlayerBaseInfo::GetRoleName(named.role), name);
        // Taking the list and leaving it empty makes each round count its own completion, which
        // must come exactly once.
        EXPECT_EQ(std::exchange(completed, {}), Ids{NamingTask});
        window->Dispose();
    }
}

TEST_F(Profile, ATouchBesideTheFieldPutsAwayOnlyAScreenKeyboard) {
    const auto window = MakeWindow<NamedWindow>();
    window->SetData(0);
    window->SetModal(true);
    window->Show();
    window->CentreOnRoot();
    // With no screen keyboard up, a touch outside must leave the field ready for typing, so the
    // letters typed next still arrive.
    PressInTurn({Outside});
    Play::Type("Ivy");
    EXPECT_EQ(Typed(), "Ivy");

    Input::PutScreenKeyboard(true);
    PressInTurn({Outside});
    EXPECT_FALSE(Input::TypingArea());
}

TEST_F(Profile, EveryEnglishNameThatIsSuggestedFitsTheInput) {
    const auto window = MakeWindow<NamedWindow>();
    const auto input = window->Content()->Child<UI::TextInput>("inputLabel");
    const auto field = input->Child<UI::Component>("field");
    const auto& rows = NickNameCfgManager::Instance().TableDataDict();
    // Makes sure that the English table is loaded; names in another language would prove nothing
    // about these widths.
    ASSERT_EQ(rows.begin()->second->petName, "Dumpling");
    for (const auto& first : rows) {
        for (const auto& second : rows) {
            for (const auto& third : rows) {
                const std::string name = first.second->firstName + second.second->secondName + third.second->thirdName;
                input->SetText(name);
                // Reading the text back shows that the input's length limit has cut nothing from
                // the combined name. ASSERT stops at the first bad name, as every triple of rows
                // is tried.
                ASSERT_EQ(input->GetText(), name);
                ASSERT_LE(field->Child("text")->Width(), field->Width()) << name;
            }
        }
    }
}

/// Among the letters that are drawn, after markup has been read.
bool HasOnScreen(const UI::Widget& widget, std::string_view wanted) {
    // A container answers for its children, so calling this with the root searches the whole
    // screen.
    if (const auto* parent = dynamic_cast<const UI::Component*>(&widget)) {
        return std::ranges::any_of(parent->Children(), [&](const auto& child) { return HasOnScreen(*child, wanted); });
    }
    const auto* text = dynamic_cast<const UI::Text*>(&widget);
    if (!text || !text->IsOnScreen()) return false;
    // The text is laid out again with its own style and size, because GetText would also return
    // tags that are never drawn. A name like "[size=90]{0}" is found only if its brackets come out
    // as letters.
    const Paragraph drawn = Paragraph::Set(text->GetText(), text->Style(), text->Size());
    std::string letters;
    for (const auto& letter : drawn.letters) Characters::Append(letters, letter.code);
    return letters.find(wanted) != std::string::npos;
}

// Takes one name per run and needs no wardrobe, so it builds on EngineTest alone.
class GivenName : public EngineTest, public testing::WithParamInterface<const char*> {};

TEST_P(GivenName, IsPlainTextThatFitsInALineOfAStoryAndOnHerPlate) {
    const std::string name = GetParam();
    Stories::EnterAt(1040);
    // The name is set directly, past the naming window, before the lines that show it are reached.
    PlayerBaseInfo::SetRoleName(NamedWindow::RoldId, name);
    for (const int line : {6104001, 6104002}) {
        Stories::WatchUntilLine(line);
        Play::Wait(0.5);
        EXPECT_TRUE(HasOnScreen(UI::Root::Instance(), name)) << line;
        EXPECT_THAT(TextFaults(), testing::Not(testing::Contains(testing::ContainsRegex("cut off|leaves"))));
    }
}
// These are the three names that ANameIsPlainTextOfSixteenCharactersAndFits expects to be kept.
INSTANTIATE_TEST_SUITE_P(Names, GivenName,
                         testing::Values("[size=90]{0}", "WWWWWWWWWWWWWWWW", "一二三四五六七八九十一二三四五六"));

}  // namespace
}  // namespace Game
