/*
 * Runs small scripts, written as JSON commands, through StoryManager and checks when they run,
 * what they change and what remains after a skip, an interruption or an end. Begin wraps the
 * commands into one story, has it parsed and plays it; ended_ records the ids of the stories that
 * report their end. Times are measured on the game clock with a tolerance of about one tick. Other
 * tests start stories by id and cover the order of waiting stories and the choice of style.
 */
#include <fmt/core.h>
#include <gmock/gmock.h>

#include "core/audio/AudioManager.h"
#include "core/events/EventCenter.h"
#include "core/module/ModuleManager.h"
#include "core/ui/idle/MainViewIdle.h"
#include "engine/base/Clock.h"
#include "engine/iso/IsoObject.h"
#include "story/StoryManager.h"
#include "support/EngineTest.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "support/driver/Stories.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/PlayerRoleAndNPCInfo.h"
#include "userdata/PlayerSceneEffectInfo.h"
#include "userdata/PlayerSettingInfo.h"
#include "userdata/PlayerStoryInfo.h"
#include "world/CameraController.h"
#include "world/RoleAndNPCController.h"
#include "world/RoleComponent.h"
#include "world/SceneEffectController.h"

namespace Game {
namespace {

using Event = GameEventType;
using testing::ElementsAre;
using testing::IsEmpty;

// Fixture is the id under which Begin registers its story. Crates repeats the guid that the
// scripts below write out in their commands, so the two have to change together.
constexpr int Fixture = 7, Crates = 6052001;

class StoryEngine : public EngineTest {
protected:
    StoryEngine() {
        Garden::Enter(Garden::YardRestored);
        ModuleManager::RemoveModule("TaskFacde");  // or the ends of stories would move tasks
        EventCenter::Instance().AddEventListener(Event::Story_StoryFinished,
                                                 Bind(scope_, [this](int id) { ended_.push_back(id); }));
    }

    static StoryManager& Manager() { return StoryManager::Instance(); }

    // Takes the commands as a comma-separated list without the brackets; the doubled braces are
    // literal ones for fmt. Unknown keys are reported as faults and fail the test, so a key must
    // be spelled just as the reader expects it, "positon3D" included.
    static void Begin(std::string_view commands) {
        std::vector<StoryFault> faults;
        auto story = ReadStory(fmt::format(R"({{"storyId": {}, "duration": 0, "canSkip": true, "canAutoPlay": true,
                                               "desc": "", "storyConfigs": [{}]}})",
                                           Fixture, commands),
                               faults, UnknownKeys::Reported);
        // Leaves Begin alone: the calling test goes on and fails again at its own checks.
        ASSERT_TRUE(story && faults.empty()) << story.error;
        Manager().ParseStoryModel(std::make_shared<StoryModel>(*story));
        Manager().Play(Fixture);
    }

    // Measures game time, so the result does not depend on how fast the machine runs the test.
    static double SecondsUntil(const std::function<bool()>& condition) {
        const double start = Clock::GameTime();
        Play::WaitUntil("the story's next step", condition);
        return Clock::GameTime() - start;
    }
    static double SecondsToEnd() {
        return SecondsUntil([] { return !Stories::IsPlaying(); });
    }
    static Vec2 CameraPlace() { return CameraController::Instance()->Position().XY(); }

    std::vector<int> ended_;
};

// A command can start on a tick and its end is seen on a tick, with 0.1 seconds between them. One
// that takes no time needs 0.1 + 0.1 = 0.2, and a start time of 1.5 makes that 1.7.
TEST_F(StoryEngine, CommandsWaitForTheirTimeAndTheirTrack) {
    // With a duration of 1.05, a command started at 0.1 is over at 1.15 and seen to be at 1.2. On
    // a second track the next one runs beside it; on the same track it starts at 1.2, is over at
    // 2.25 and is seen at 2.3.
    const struct {
        const char* what;
        const char* commands;
        double seconds;
    } cases[] = {
        {"a tick to start, a tick to see the end", R"({"type": 24})", 0.2},
        {"its time", R"({"type": 24, "startTime": 1.5})", 1.7},
        {"two tracks", R"({"type": 15, "duration": 1.05}, {"type": 16, "cameraSize": 8, "duration": 1.05})", 1.2},
        {"one track", R"({"type": 15, "duration": 1.05}, {"type": 15, "duration": 1.05})", 2.3},
        {"instant ones in one tick", R"({"type": 24}, {"type": 24}, {"type": 24})", 0.2},
        {"effects and bubbles share one", R"({"type": 36, "effectId": 1, "effectName": "x", "duration": 1.05},
                                             {"type": 36, "effectId": 2, "effectName": "x", "duration": 1.05})",
         2.3},
        {"a replacement moves the clock on", R"({"type": 19, "guid": 1, "duration": 5}, {"type": 24, "startTime": 5})",
         0.2},
        {"a turn without a time", R"({"type": 26, "roleId": 5010001, "actionName": "idle", "rotation3D": {"y": 90}})",
         0.6},
        {"an act ends with its pass", R"({"type": 8, "roleId": 5010001, "actionName": "wave", "duration": 9})", 2.2},
        {"or with its time", R"({"type": 8, "roleId": 5010001, "actionName": "wave", "duration": 0.55})", 0.7},
        {"the kinds that change nothing",
         R"({"type": 6}, {"type": 9}, {"type": 10}, {"type": 11}, {"type": 12}, {"type": 13}, {"type": 14},
            {"type": 27}, {"type": 28, "roleId": 5010001, "radius": 1}, {"type": 29, "npcId": 1},
            {"type": 37, "effects": [{"EffectName": "x"}]})",
         0.2},
    };
    for (const auto& [what, commands, seconds] : cases) {
        Begin(commands);
        // The replacement shows why the times are not simply added: it moves the clock on by its 5
        // seconds, so the command due at 5 runs at once and the story takes 0.2.
        EXPECT_NEAR(SecondsToEnd(), seconds, 0.11) << what;
    }
    // One end for each case, so no story ended twice and none was left out.
    EXPECT_EQ(ended_.size(), std::size(cases));
}

// The camera command is due at 4, yet after 8 seconds it has not run, because the conversation
// stops the clock. Its end adds the duration of 3, which leaves 4 - 3 = 1 second to wait.
TEST_F(StoryEngine, AConversationHoldsTheClockAndThenAddsItsDuration) {
    Begin(R"({"type": 24, "startTime": 4, "positon3D": {"x": -20}},
             {"type": 2, "duration": 3, "conversations": [{"dialogText": "6101101"}]})");
    Play::Wait(8);
    EXPECT_NE(CameraPlace().x, -20);
    Raise(Event::Story_CurrentConversationFinished);
    EXPECT_NEAR(SecondsUntil([] { return CameraPlace().x == -20; }), 1, 0.11);
}

TEST_F(StoryEngine, ItStandsStillWhileTheGameIsAway) {
    Begin(R"({"type": 15, "duration": 4.05}, {"type": 24, "startTime": 5})");
    Play::Wait(1);
    Play::Pause(3600);
    // The last command is due at 5, so the story takes 5.2 seconds. One has passed, which leaves
    // 4.2; the hour away counts for nothing.
    EXPECT_NEAR(SecondsToEnd(), 4.2, 0.11);
}

TEST_F(StoryEngine, ABadCommandOrAnAbsentCharacterCostsOneLineAndTheRestPlays) {
    Begin(R"({"type": 1}, {"type": 16}, {"type": 4, "roleId": 77}, {"type": 2},
             {"type": 3, "roleId": 5010001, "actionName": "walk", "speedType": 12},
             {"type": 3, "roleId": 5010004, "actionName": "walk"}, {"type": 7, "roleId": 5010004, "actionName": "idle"},
             {"type": 26, "roleId": 5010004, "actionName": "idle"}, {"type": 8, "roleId": 5010004, "duration": 9},
             {"type": 23, "roleId": 5010004, "text": "1", "duration": 9}, {"type": 18, "guid": 6052001})");
    // Several commands for the absent character last 9 seconds. Ending this early shows that their
    // time is not waited for.
    EXPECT_LT(SecondsToEnd(), 0.3);
    EXPECT_EQ(TakeMessages("剧情命令解析失败"), 5);
    EXPECT_EQ(TakeMessages("未找到对应角色"), 4);
    // Hidden by the last command in the list, so the ones that failed before it did not stop the
    // story.
    EXPECT_TRUE(PlayerFacilityInfo::GetFacilityModel(Crates)->IsHide);
}

// The end is not reported from within Start but in the frames after it, so a caller can finish its
// own work first. Exchange empties the list for the second id.
TEST_F(StoryEngine, AScriptThatCannotBePlayedEndsInTheNextFrame) {
    for (const int id : {4444, 0}) {
        Stories::Start(id);
        EXPECT_THAT(ended_, IsEmpty());
        Play::Frames(2);
        EXPECT_THAT(std::exchange(ended_, {}), ElementsAre(id));
        EXPECT_EQ(TakeMessages("请检查Story"), 1);
    }
}

TEST_F(StoryEngine, StoriesTakeTurnsAndOneStartedByAnothersEndHasTheGarden) {
    // Starts a third story from inside the handler for the second one's end, while that story is
    // still being wound up.
    EventCenter::Instance().AddEventListener(Event::Story_StoryFinished, Bind(scope_, [](int id) {
                                                 if (id == 1020) Stories::Start(1121);
                                             }));
    PlayerStoryInfo::AddAUnfinishedStoryOption({1121});
    Stories::Start(1011);
    Stories::Start(1020);
    EXPECT_EQ(Manager().StoryId(), 1011);
    Stories::Finish();
    Stories::Finish();
    EXPECT_THAT(ended_, ElementsAre(1011, 1020));
    // The second story's cleanup must not take scenario mode and the locked camera away from the
    // third, which has already begun. The stored option stays until story 1121 itself has ended.
    EXPECT_EQ(RoleAndNPCController::Instance().CurrentCharacterMode, CharacterMode::InScenarioMode);
    EXPECT_TRUE(CameraController::Instance()->IsLockCamera());
    EXPECT_EQ(PlayerStoryInfo::StroyOptionList().size(), 1);

    Stories::Finish(Stories::Way::Taps);
    EXPECT_THAT(ended_, ElementsAre(1011, 1020, 1121));
    EXPECT_THAT(PlayerStoryInfo::StroyOptionList(), IsEmpty());
}

// Mixes commands that are running after one second with ones due at 30. The skip has to carry out
// both kinds: the walker and the camera stand at their goals, and the crates are hidden.
TEST_F(StoryEngine, ASkipBringsTheGardenToTheEndAtOnce) {
    Begin(R"({"type": 3, "roleId": 5010001, "actionName": "walk", "positon3D": {"x": -20, "y": 8}, "speedType": 5},
             {"type": 31, "effectId": 1, "effectName": "Fireflies", "loop": true, "isTemporary": true},
             {"type": 36, "effectId": 1, "effectName": "Fireflies", "duration": 20},
             {"type": 15, "duration": 20, "positon3D": {"x": -20, "y": -5}},
             {"type": 31, "startTime": 30, "effectId": 2, "effectName": "Fireflies", "loop": true},
             {"type": 31, "startTime": 30, "effectId": 3, "effectName": "Fireflies", "loop": true, "isTemporary": true},
             {"type": 18, "startTime": 30, "guid": 6052001})");
    Play::Wait(1);
    Play::Press("m_skipBtn");
    // Checked without letting a frame pass, as the skip has to finish the story within the press.
    EXPECT_THAT(ended_, ElementsAre(Fixture));
    EXPECT_EQ(Garden::Role(Garden::Gardener)->IsometricComponent()->Position(), (Vec3{-20, 8, 0}));
    EXPECT_EQ(CameraPlace(), (Vec2{-20, -5}));
    EXPECT_TRUE(PlayerFacilityInfo::GetFacilityModel(Crates)->IsHide);
    Play::Wait(1);
    for (const int id : {1, 2, 3}) {
        // Effects 1 and 3 are temporary and go with the story, even though 3 was not due before
        // the skip. Effect 2 is a lasting one and has to stay.
        EXPECT_EQ(bool(SceneEffectController::Instance().GetSceneEffectFromObjDic(id)), id == 2) << id;
    }
    EXPECT_FALSE(CameraController::Instance()->IsLockCamera());
    EXPECT_FALSE(MainViewIdle::Solo());
}

// The same item appears in both conversations, with another between its two showings. The skip may
// play it just once, in the order of first appearance.
TEST_F(StoryEngine, ASkipStillShowsEachAnimatedItemOnceToTheGardensMusic) {
    std::vector<std::string> shown;
    EventCenter::Instance().AddEventListener(Event::Story_StoryLittleItemAnimaPlay,
                                             Bind(scope_, [&](const std::string& name) { shown.push_back(name); }));
    const SoundGroup& music = AudioManager::Instance().BG();
    Begin(R"({"type": 22, "audioName": "story_tender", "loop": true},
             {"type": 2, "conversations": [{"dialogText": "6101101"}, {"dialogText": "6101102",
                 "littleItemImage": "item_yurbel", "littleItemShowType": 2, "littleItemAnimName": "show"}]},
             {"type": 2, "conversations": [{"littleItemImage": "item_cup", "littleItemShowType": 3},
                 {"littleItemImage": "item_yurbel", "littleItemShowType": 2, "littleItemAnimName": "show"}]})");
    Play::Wait(1);
    EXPECT_EQ(music.volume(), 0);
    Manager().ForceExcuteAllCommands();
    // The items keep the story going after the skip, but its music has already given way to the
    // garden's, which is back at full volume.
    EXPECT_TRUE(Stories::IsPlaying() && music.volume() == 1);
    Stories::Finish();
    EXPECT_THAT(shown, ElementsAre("item_yurbel", "item_cup"));
    EXPECT_THAT(ended_, ElementsAre(Fixture));
}

// One character is deleted and created again, another just deleted. The walk is due at 9, long
// after the stop, and still its goal at y = 5 is what gets stored. The story counts as unfinished,
// so no end is reported and its option remains.
TEST_F(StoryEngine, AnInterruptedStoryStoresItsCastButAnnouncesNothing) {
    PlayerStoryInfo::AddAUnfinishedStoryOption({Fixture});
    Begin(R"({"type": 5, "roleId": 5010001}, {"type": 5, "roleId": 5010002},
             {"type": 4, "roleId": 5010001, "positon3D": {"x": -29, "y": 2}, "rotation3D": {"y": 60}},
             {"type": 3, "startTime": 9, "roleId": 5010001, "actionName": "walk", "positon3D": {"x": -29, "y": 5}})");
    Play::Wait(1);
    Manager().Stop(/*interrupt=*/true);
    EXPECT_THAT(ended_, IsEmpty());
    EXPECT_EQ(PlayerStoryInfo::StroyOptionList().size(), 1);
    EXPECT_FALSE(PlayerRoleAndNPCInfo::GetCharacterData(Garden::Puff));
    const auto gardener = PlayerRoleAndNPCInfo::GetCharacterData(Garden::Gardener);
    ASSERT_TRUE(gardener) << "deleted and created again";
    EXPECT_THAT(gardener->characterPosition, ElementsAre(-29, 5, 0));
    EXPECT_EQ(gardener->prefabName, "role_gardener");
}

// The first story is stopped while its replacement waits for a choice. When the event that closes
// a choice comes later, it must not release the conversation of the second story. If it did, the
// clock would run on and the command at 0.5 would hide the crates.
TEST_F(StoryEngine, WhatAStoryWaitedForDoesNotReachTheNext) {
    Begin(R"({"type": 15, "duration": 1}, {"type": 19, "guid": 1, "isSelect": true, "groupId": 1})");
    Play::Wait(0.3);
    Manager().Stop(/*interrupt=*/true);
    Begin(
        R"({"type": 2, "conversations": [{"dialogText": "6101101"}]}, {"type": 18, "startTime": 0.5, "guid": 6052001})");
    Play::Wait(0.3);
    Raise(Event::Facility_CloseBuildingMediator);
    Play::Wait(2);
    EXPECT_FALSE(PlayerFacilityInfo::GetFacilityModel(Crates)->IsHide) << "the clock is still held";
}

TEST_F(StoryEngine, ItsMusicTakesTheGardensPlaceAndObeysThePlayersSwitch) {
    AudioManager& audio = AudioManager::Instance();
    const auto plays = [&](const char* clip) { return audio.GetPlayer(clip).isPlaying(); };
    // Effects are muted throughout, so what can be heard below is music.
    audio.SetSoundMute(true);
    for (const bool muted : {false, true}) {
        audio.SetMusicMute(muted);
        Begin(R"({"type": 22, "audioType": 1, "audioName": "story_wind", "loop": true, "bgmSwitch": true},
                 {"type": 22, "startTime": 1, "audioName": "story_tender", "loop": true},
                 {"type": 24, "startTime": 2})");
        Play::Wait(0.5);
        // The first clip leaves the garden's music at full volume; the second one takes its place
        // a second later and also ends the first.
        EXPECT_EQ(audio.BG().volume(), 1);
        EXPECT_EQ(audio.musicMuted(), muted);
        Play::Wait(1);
        EXPECT_FALSE(plays("Story/StoryEffect/story_wind"));
        EXPECT_EQ(audio.BG().volume(), 0);
        const auto sources = audio.soundPlayerObject()->FindAllBelow<SoundSource>();
        const auto isHeard = [](const auto& source) {
            // A source at volume zero is not counted. That leaves out the garden's music, which
            // has just been turned down.
            return source->IsPlaying() && !source->IsMuted() && source->Volume() > 0;
        };
        // Exactly one clip may be heard, and none when the player has switched music off, although
        // the story's clip goes on playing.
        EXPECT_EQ(std::ranges::count_if(sources, isHeard), muted ? 0 : 1);

        SecondsToEnd();
        EXPECT_FALSE(plays("Story/StoryBGM/story_tender"));
        EXPECT_EQ(audio.BG().volume(), 1);
        // The story works with the volume and must not change the setting that is stored for the
        // player.
        EXPECT_EQ(PlayerSettingInfo::MusicMute(), muted);
    }
}

// Confirming ends the story and reports a task, while cancelling reports neither an end nor a
// task. After a skip the story is over before the choice is made, but the choice stays open and
// can still be confirmed.
TEST_F(StoryEngine, AChoiceOfStyleIsConfirmedCancelledOrOutlastsASkip) {
    std::vector<int> reported;
    EventCenter::Instance().AddEventListener(Event::Task_TaskFinished,
                                             Bind(scope_, [&](TaskType, int task) { reported.push_back(task); }));
    const struct {
        Stories::Way way;
        bool confirms;
        std::vector<int> ended, reported;
    } cases[] = {
        {Stories::Way::Taps, true, {3050}, {0}},
        {Stories::Way::Taps, false, {}, {}},
        {Stories::Way::Skip, true, {3050}, {3020305}},
    };
    for (const auto& choice : cases) {
        // The loop variable is a reference into the array, so the difference is the index of the
        // case.
        SCOPED_TRACE(&choice - cases);
        Stories::Start(3050);
        Stories::Finish(choice.way);
        Play::Wait(1);
        // After taps the story is still running and waits for the choice. After the skip it has
        // ended, and still the main view may not return until the choice is closed.
        EXPECT_EQ(Stories::IsPlaying(), choice.way != Stories::Way::Skip);
        EXPECT_FALSE(Play::Find("MainViewMediator"));
        // The cast is needed because both branches of the conditional must be void once one of
        // them is.
        choice.confirms ? void(Stories::ChooseStyle()) : Play::Press("m_cancelBtn");
        Stories::Finish(choice.way);
        Play::Wait(1);
        // Exchange also clears both lists, so each case is compared with what it reported itself.
        EXPECT_EQ(std::exchange(ended_, {}), choice.ended);
        EXPECT_EQ(std::exchange(reported, {}), choice.reported);
        EXPECT_TRUE(Play::Find("MainViewMediator"));
    }
}

}  // namespace
}  // namespace Game
