/*
 * Plays the two albums of the character panel: the memories, which open as tasks are finished, and
 * the characters' files, whose pages do the same. The tests finish tasks, walk through the panels
 * by the names of their buttons, and read the rows' controllers to see what is unlocked and what
 * has a red dot. Dots are followed from the page up to the button that leads there, because each
 * has to go out at its own time.
 */
#include <gmock/gmock.h>

#include "config/WorldTables.h"
#include "core/events/EventCenter.h"
#include "engine/ui/List.h"
#include "engine/ui/Ui.h"
#include "support/EngineTest.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "support/driver/TextFaults.h"
#include "support/driver/Travel.h"
#include "userdata/MemoryDataInfo.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {
namespace {

using Event = GameEventType;
using Lines = std::vector<std::string>;
using Rows = std::vector<int>;
using testing::Contains;

class Albums : public EngineTest {
protected:
    // Presses one button after the other and waits after each, since the next one may belong to a
    // panel that is still opening.
    static void Press(std::initializer_list<const char*> names) {
        for (const char* name : names) {
            Play::Press(name);
            Play::Wait(0.6);
        }
    }
    static void Enter(int lastTask) {
        Garden::Enter(lastTask);
        Play::Wait(3);
    }
    // The task is stored before the event is raised, so that whoever hears the event already finds
    // it finished.
    static void Finish(int task) {
        PlayerTaskInfo::AddFinishedTaskId(task);
        Raise(Event::Task_TaskMainComplete, task);
    }

    static Ref<UI::List> List(const char* name) { return Play::Find(name).As<UI::List>(); }
    // Taps the middle of the row, worked out in the row's own coordinates and then turned into
    // those of the screen.
    static void TapRow(const char* list, int item) {
        const auto row = List(list)->RowOf(item);
        Play::Tap(row->LocalToGlobal(row->Size() / 2));
        Play::Wait(0.6);
    }
    // Lists the rows whose controller stands on page 1, which means unlocked or dotted depending
    // on the controller asked for. Without a child the controller is the row's own.
    static Rows RowsWith(const char* list, const char* child, const char* controller) {
        Rows rows;
        for (int i = 0; i < List(list)->ItemCount(); ++i) {
            const auto row = List(list)->RowOf(i);
            if ((child ? row->Child<UI::Component>(child) : row)->GetController(controller)->PageIndex() == 1)
                rows.push_back(i);
        }
        return rows;
    }
    static Rows Dotted(const char* list) { return RowsWith(list, "m_reddot", "m_state"); }
    static Rows UnlockedMemories() { return RowsWith("memeriesList", nullptr, "m_state"); }
    static bool HasDot(const std::string& button) { return bool(Play::Find(button + "/m_reddot/m_reddot")); }
    static std::string PageText() { return Play::Find("m_historyCom/title").As<UI::Text>()->GetText(); }
};

// The first memory is open from the start. The others wait for their tasks, and a tap on a locked
// one names the task instead of opening a picture.
TEST_F(Albums, AMemoryIsLockedThenUnlockedByItsTaskAndOpensItsPicture) {
    Enter(0);
    Press({"m_characterBtn", "btn_pdjy"});
    EXPECT_EQ(UnlockedMemories(), Rows{0});
    EXPECT_EQ(List("memeriesList")->RowOf(2)->Child<UI::Loader>("icon")->Address(), "ui://Panel_Memories/m_item_icon");
    TapRow("memeriesList", 2);
    EXPECT_THAT(Play::Texts(), Contains("Finish \"Put up the mailbox\" in Chapter 1 to unlock."));
    EXPECT_FALSE(Play::Find("SceneSwitchLoadingWindow"));
    // Lets the message go before the panel is closed.
    Play::Wait(3);

    Press({"closeButton"});
    Finish(3020101);
    Finish(3020107);
    EXPECT_TRUE(HasDot("btn_pdjy"));
    Press({"btn_pdjy"});
    EXPECT_EQ(UnlockedMemories(), (Rows{0, 1, 2}));
    // Looks at an older new memory first, to show that this leaves the dot of the newest one
    // alone.
    TapRow("memeriesList", 1);
    EXPECT_EQ(Play::Find("m_bg").As<UI::Loader>()->ContentSize(), (Vec2{1920, 1080}));
    Press({"m_bg"});
    EXPECT_EQ(Dotted("memeriesList"), Rows{2}) << "the newest, until it is tapped itself";
    TapRow("memeriesList", 2);
    Press({"m_bg", "closeButton"});
    EXPECT_FALSE(HasDot("btn_pdjy"));
}

// Two ways lead to an unlocked memory: the event, whose result must survive the kill, and a
// finished task found in the save at login.
TEST_F(Albums, MemoriesAreSavedAndASecondLoginListsEachOnce) {
    Enter(0);
    Raise(Event::Memories_InitMemoriesData);
    Raise(Event::Task_TaskMainComplete, 3020206);  // the task itself is not saved as finished
    // The memory has these two frames to reach the disk before the game is killed.
    Play::Frames(2);
    Play::Restart(Play::Ending::Kill);
    Travel::ThroughLogin();
    Play::Wait(3);
    PlayerTaskInfo::AddFinishedTaskId(3020309);  // as in a save from the server
    Raise(Event::Memories_InitMemoriesData);
    Raise(Event::Memories_BuildMemoriesMediator);
    // Both the data and the panel are set up twice on purpose. There must still be six memories
    // and six rows, not twelve.
    Raise(Event::Memories_BuildMemoriesMediator);
    EXPECT_EQ(MemoryDataInfo::UserMemoryDatas().size(), 6u);
    EXPECT_EQ(List("memeriesList")->ItemCount(), 6);
    // Row 0 is open from the start, and the two tasks add rows 3 and 5.
    EXPECT_EQ(UnlockedMemories(), (Rows{0, 3, 5}));
    EXPECT_EQ(Dotted("memeriesList"), Rows{});
}

TEST_F(Albums, AFileShowsItsOpenPagesAndSaysWhatUnlocksTheOthers) {
    Enter(3020104);
    Press({"m_characterBtn", "btn_files", "m_openBtn"});
    // A tap on a locked character changes nothing and leaves the list open, which is why the next
    // tap can go straight to another row.
    TapRow("m_characterList", 3);
    EXPECT_EQ(Play::Texts("m_name"), Lines{"Gardener"}) << "Coo is locked";
    TapRow("m_characterList", 2);
    EXPECT_FALSE(Play::Find("m_characterList") || Play::Find("m_comMask"));

    const auto hazel = CharacterFileCfgManager::Instance().GetConfigByID(5110003);
    EXPECT_THAT(Play::Texts("CharacterFileMediator"),
                testing::IsSupersetOf({"Granny Hazel", "72", "8 October", "152 cm", "Osmanthus cake", "Cold tea"}));
    // Only the chosen page carries the full title, the others just their number.
    EXPECT_EQ(Play::Texts("m_histoyList"), (Lines{"Story 1", "2", "3"}));
    EXPECT_EQ(PageText(), hazel->story1);
    EXPECT_FALSE(Play::Find("CharacterFileMediator/lock"));
    TapRow("m_histoyList", 1);
    // A locked page must show no text at all, only the task that opens it.
    EXPECT_EQ(PageText(), "");
    EXPECT_EQ(Play::Texts("m_unlockTips"), Lines{"Finish \"Have the first cup of tea\" in Chapter 2 to unlock."});
}

// Starts with everything restored, so that each page has its text and can be measured. Each round
// ends outside the panel, where the next one begins.
TEST_F(Albums, EveryPageOfEveryFileFitsInBothLanguages) {
    Enter(Garden::AllRestored);
    for (const bool isChinese : {false, true}) {
        Press({"m_characterBtn"});
        if (isChinese) Press({"btn_set", "btn_languageType", "btn_SelectChinese", "closeButton", "closeButton"});
        Press({"btn_files"});
        EXPECT_EQ(Play::Texts("m_name"), Lines{isChinese ? "小园丁" : "Gardener"});
        for (int file = 0; file < 6; ++file) {
            Press({"m_openBtn"});
            TapRow("m_characterList", file);
            for (int page = 0; page < List("m_histoyList")->ItemCount(); ++page) {
                TapRow("m_histoyList", page);
                EXPECT_NE(PageText(), "");
                Lines faults = TextFaults();
                // Chinese text is a fault only while the game is in English. All other faults
                // count in both languages.
                if (isChinese)
                    std::erase_if(faults, [](const auto& fault) { return fault.ends_with("holds Chinese"); });
                EXPECT_EQ(faults, Lines{}) << file << " " << page;
            }
        }
        Press({"closeButton", "mask_bg"});
    }
}

TEST_F(Albums, TheFilesCarryTheNamesThatThePlayerHasGiven) {
    Enter(3020208);
    // The brackets look like markup for bold text and have to appear as they were typed.
    PlayerBaseInfo::SetRoleName(Garden::Gardener, "Lily [b]");
    PlayerBaseInfo::SetRoleName(Garden::Coo, "Pip");
    Press({"m_characterBtn", "btn_files"});
    EXPECT_EQ(Play::Texts("m_name"), Lines{"Lily [b]"});
    Press({"m_openBtn"});
    // Only the two renamed characters differ, and the order of the list stays as it was.
    EXPECT_EQ(Play::Texts("m_characterList"), (Lines{"Lily [b]", "Puff", "Granny Hazel", "Pip", "Rowan", "Dumpling"}));
}

// A dot goes out when its own page is seen. The list keeps a character's dot while one of its
// pages is unseen, and the button outside keeps its dot while a character has one.
TEST_F(Albums, TheFilesRedDotsGoOutPageByPage) {
    Enter(0);
    Press({"m_characterBtn"});
    EXPECT_FALSE(HasDot("btn_files"));
    Finish(3020101);  // the first pages of the gardener and of Puff
    Finish(3020107);  // her second
    EXPECT_TRUE(HasDot("btn_files"));

    Press({"btn_files"});
    EXPECT_EQ(Dotted("m_histoyList"), Rows{1}) << "the first is seen by opening";
    Press({"m_openBtn"});
    // The gardener still has her second page to read and Puff his first, so both rows are dotted.
    EXPECT_EQ(Dotted("m_characterList"), (Rows{0, 1}));
    // Puff has a single new page, which opening his file shows at once, so his dots go out without
    // another tap.
    TapRow("m_characterList", 1);
    EXPECT_EQ(Dotted("m_histoyList"), Rows{});
    Press({"m_openBtn"});
    EXPECT_EQ(Dotted("m_characterList"), Rows{0});
    TapRow("m_characterList", 0);
    // Coming back to the gardener shows her first page again, so the dot stays until the second is
    // tapped.
    EXPECT_TRUE(HasDot("m_openBtn"));
    TapRow("m_histoyList", 1);
    EXPECT_EQ(PageText(), CharacterFileCfgManager::Instance().GetConfigByID(5110001)->story2);
    EXPECT_FALSE(HasDot("m_openBtn"));
    Press({"m_openBtn", "m_closeBtn", "closeButton"});
    EXPECT_FALSE(HasDot("btn_files"));
}

}  // namespace
}  // namespace Game
