/*
 * Plays stories together with the tasks that start them, through the same buttons a player
 * presses. A test starts the game, travels to a task, lets stories run or skips them, and then
 * compares the finished list, the balance and the visible panels. Tests that loop call NewPlayer
 * first in each round. Changes to the content have to be made between NewPlayer and
 * Play::StartGame.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "support/EngineTest.h"
#include "support/driver/Play.h"
#include "support/driver/Stories.h"
#include "support/driver/Tasks.h"
#include "support/driver/Travel.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {
namespace {

using Stories::Way;

/// Stories together with the real tasks that start them.
class StoryTasks : public EngineTest {
protected:
    // Emptying the data folder keeps one round's progress out of the next. It also removes the
    // content folder that DamageOpening puts there, so its links can be created again; remove_all
    // deletes the links, not what they point to.
    void NewPlayer() {
        NewRun();
        std::filesystem::remove_all(DataFolder());
        std::filesystem::create_directories(DataFolder());
    }

    /// The content build would refuse it, so it is written over the opening story in a copy of its bundle.
    void DamageOpening(std::string script) {
        const std::string folder = DataFolder() + "/content", file = folder + "/res_story";
        std::filesystem::create_directory(folder);
        // The path is made absolute because a relative link target would be resolved from the
        // folder that holds the link.
        for (const auto& entry : std::filesystem::directory_iterator(std::filesystem::absolute(Folders::Content())))
            std::filesystem::create_symlink(entry, folder / entry.path().filename());
        std::string bundle = Files::Read(file).value();
        // Searches backwards from the id to the brace that opens its object.
        const std::size_t start = bundle.rfind('{', bundle.find("\"storyId\": 9000"));
        // Padding or cutting the script to the old object's length keeps everything behind it at
        // its offset. With the object at 100 and its closing "\n}" at 148, the length is 148 + 2 -
        // 100 = 50, so an empty script becomes 50 spaces.
        script.resize(bundle.find("\n}", start) + 2 - start, ' ');
        // The file is still a link here, and writing through it would change the real content.
        std::filesystem::remove(file);
        Files::Write(file, bundle.replace(start, script.size(), script));
        Folders::SetContent(folder);
    }

    static int Yurbels() { return PlayerResourceInfo::GetResource(static_cast<int>(ResourceType::Yurbel)); }
};

TEST_F(StoryTasks, ABrokenOpeningIsOneLineAndTheFirstTaskCanBeDone) {
    const char* const empty =
        R"({"storyId": 9000, "duration": 0, "canSkip": true, "canAutoPlay": true, "desc": "", "storyConfigs": []})";
    // Nothing at all, JSON that breaks off, and valid JSON without any steps.
    for (const char* script : {"", R"({"storyId": 9000, "dura)", empty}) {
        SCOPED_TRACE(script);
        NewPlayer();
        DamageOpening(script);
        Play::StartGame();
        Travel::ThroughLoginAsNewPlayer();
        Play::Wait(1);
        EXPECT_EQ(TakeMessages("StoryData_9000.json"), 1);
        EXPECT_FALSE(Play::Find("LoginViewMediator"));
        EXPECT_TRUE(PlayerTaskInfo::IsChapterStoryFinished());
        Tasks::Start(3020101);
        Tasks::ConfirmStyle();
        EXPECT_TRUE(Stories::IsPlaying());
    }
}

TEST_F(StoryTasks, NoWishPanelCoversAChaptersStoryThatAStartPlaysAgain) {
    Play::StartGame();
    Travel::ToTask(3020201);
    PlayerTaskInfo::SetIsChapterStoryFinished(false);
    Play::Restart();
    Travel::ThroughLoginAsNewPlayer();
    Play::Wait(1);
    // Without a running story there is no skip button to press, so the test stops here.
    ASSERT_TRUE(Stories::IsPlaying());
    Play::Press("m_skipBtn");
    EXPECT_FALSE(Stories::IsPlaying());
    EXPECT_FALSE(Play::Find("RaffleMediator"));
}

TEST_F(StoryTasks, TheChoiceInAStoryFinishesItsTaskOrGivesThePriceBack) {
    constexpr int NewLook = 3020305;
    const struct {
        Way before;
        bool confirms;
        Way after;
    } cases[] = {
        {Way::Taps, true, Way::Taps},  {Way::Taps, true, Way::Skip},  {Way::Skip, true, Way::Skip},
        {Way::Taps, false, Way::Taps}, {Way::Skip, false, Way::Skip},
    };
    for (const auto& choice : cases) {
        SCOPED_TRACE(&choice - cases);
        NewPlayer();
        Play::StartGame();
        Travel::ToTask(NewLook);
        Tasks::Start(NewLook);
        Stories::Finish(choice.before);
        Play::Wait(1);
        choice.confirms ? Tasks::ConfirmStyle(1) : Play::Press("m_cancelBtn");
        Stories::Finish(choice.after);
        Play::Wait(3);

        // Counting also catches a task that was entered twice.
        EXPECT_EQ(std::ranges::count(PlayerTaskInfo::FinishedTaskIdList(), NewLook), choice.confirms ? 1 : 0);
        EXPECT_EQ(Yurbels(), choice.confirms ? 0 : 1);
        Tasks::OpenWindow();
        EXPECT_EQ(bool(Tasks::Card(NewLook)), !choice.confirms);
    }
}

}  // namespace
}  // namespace Game
