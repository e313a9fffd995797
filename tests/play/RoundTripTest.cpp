/*
 * Drives the whole game between login, garden and match, and checks that switches leave nothing
 * behind, run in the order they were asked for and survive a quit halfway. The fixture starts the
 * game and notes each build of the main and match views in heard_. The tests raise switch events
 * at chosen frames or from inside other events, then compare those notes, a census of what is
 * alive, or the number of running tasks.
 */
#include "core/events/EventCenter.h"
#include "core/resources/ObjectManager.h"
#include "core/scenes/SceneController.h"
#include "engine/app/App.h"
#include "engine/app/Lifecycle.h"
#include "engine/scene/Scenes.h"
#include "match/MatchInput.h"
#include "match/MatchProxy.h"
#include "support/EngineTest.h"
#include "support/EventNotes.h"
#include "support/driver/Census.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

constexpr auto ToMain = GameEventType::SwitchScene_SwitchToMainScene;
constexpr auto ToMatch = GameEventType::SwitchScene_SwitchToMatchScene;
constexpr auto ToLogin = GameEventType::SwitchScene_SwitchToLoginScene;

// Never finishes by itself, so it counts as running until something else stops it.
Task WaitForEver() {
    while (true) co_await NextFrame();
}

class RoundTrip : public EngineTest, protected EventNotes {
protected:
    RoundTrip() {
        Play::StartGame();
        Note(GameEventType::MainView_BuildMainViewMediator, "main");
        Note(GameEventType::Match_BuildMatchMediator, "match");
        Travel::ThroughLogin();
        MatchProxy::Find()->LoadCurrentLevel();  // for the scene to show
        // Drops what was noted on the way in, so that a test's list begins with its own switches.
        heard_.clear();
    }

    // Does not wait for the switch to end, which lets a test ask for the next one while the first
    // is under way.
    static void Ask(GameEvent<> event) { Raise(event); }
};

TEST_F(RoundTrip, TheThirdRoundHoldsNoMoreThanTheSecond) {
    std::vector<Census> rounds;
    for (int round = 0; round < 3; ++round) {
        Travel::ToMatch();
        // What a level leaves behind: a parked instance, one still in use, a task.
        ObjectManager& objects = ObjectManager::Instance();
        objects.InstantiateObject("Assets/Res/Characters/Puff.prefab");
        objects.ReleaseObject(objects.InstantiateObject("Assets/Res/Characters/Heroine.prefab"));
        StartTask(MatchInput::Instance(), WaitForEver());
        // Match to match: the level is left with all three leftovers still in place.
        Travel::ToMatch();
        Travel::ToMain();
        Play::Wait(60);  // each of the garden's sounds comes again

        Ask(ToLogin);
        Travel::ThroughLogin();
        Play::Wait(5);
        rounds.push_back(Census::Take());
    }
    // Guards the comparison below, which would also pass if the census had counted no sounds. The
    // first round is not compared, as it may load things that are meant to stay.
    EXPECT_GT(rounds[1].counts["sound sources"], 0);
    EXPECT_EQ(rounds[2].GrowthSince(rounds[1]), "");

    App::Quit();
    Play::Frames();
    EXPECT_TRUE(Lifecycle::HasQuit());
    EXPECT_EQ(Tasks::RunningCount(), 0);
}

TEST_F(RoundTrip, ASwitchAskedForDuringAnotherFollowsIt) {
    // Between them the delays meet every frame of the way into a level, and both ends of the way home.
    for (const int delay : {0, 1, 2, 3, 35, 66, 67, 68, 69, 70, 71, 72, 73, 74, 75, 79}) {
        SCOPED_TRACE(delay);
        Ask(ToMatch);
        Play::Frames(delay % 15);
        Ask(ToMain);
        Play::WaitUntil("the level's exit", [] { return SceneController::Instance()->Scene()->SceneName == "Main"; });
        Play::Frames(delay);
        Ask(ToMatch);
        Travel::WaitForScene("Match");
        Travel::ToMain();

        // Four builds in this order mean that no request was dropped or overtaken. The exchange
        // empties the list for the next delay.
        ASSERT_EQ(std::exchange(heard_, {}), (Lines{"match", "main", "match", "main"}));
        ASSERT_EQ(Scenes::ActiveName(), "Main");
    }
}

TEST_F(RoundTrip, ASwitchAskedForFromInsideAnotherFollowsIt) {
    // From the new scene's entry, the completion, the showing, and the old scene's exit.
    for (const GameEvent<> moment :
         {GameEventType::SwitchScene_LoadSceneDataFinished, GameEventType::SwitchScene_LoadSceneAndDataCompleted,
          GameEventType::Match_BuildMatchMediator, GameEventType::MainView_CloseMainViewMediator}) {
        SCOPED_TRACE(moment.name);
        Scope once;
        EventCenter::Instance().AddEventListener(moment, Bind(once, [&] {
                                                     // Ends the listener before asking, because the way
                                                     // to the garden can raise the same event again and
                                                     // would then ask once more.
                                                     once.End();
                                                     Ask(ToMain);
                                                 }));
        Ask(ToMatch);
        Travel::WaitForScene("Main");
        ASSERT_EQ(std::exchange(heard_, {}), (Lines{"match", "main"}));
    }
}

TEST_F(RoundTrip, AQuitInTheMiddleOfASwitchIsQuiet) {
    for (const int frames : {0, 1, 2, 30, 72}) {
        Travel::ToMatch();
        Ask(ToMain);
        Play::Frames(frames);
        Ask(ToMatch);
        App::Quit();
        Play::Frames();
        EXPECT_EQ(Tasks::RunningCount(), 0) << frames;

        // The quit ended the game, so the next count of frames needs a new run that stands in the
        // garden.
        NewRun();
        Play::StartGame();
        Travel::ToMain();
    }
}

}  // namespace
}  // namespace Game
