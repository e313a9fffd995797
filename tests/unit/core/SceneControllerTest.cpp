/*
 * Follows a scene switch from the request to the moment the new scene is shown. A request makes
 * the scene, the old one exits, the engine scene loads, the new one enters, and the data-finished
 * event leads to "completed" and then to SceneShow. Probe scenes and the fixture's listener write
 * each step into one list of lines, which the tests compare in order. Setting throwAt_ to one of
 * those lines makes that step fail.
 */
#include "core/scenes/SceneController.h"

#include <functional>

#include "core/events/EventCenter.h"
#include "engine/base/Clock.h"
#include "engine/scene/Scenes.h"
#include "support/EngineTest.h"

namespace Game {
namespace {

using Lines = std::vector<std::string>;

// Any two engine scenes that need nothing of the game.
constexpr const char* Garden = "GallerySprites";
// Differs from Garden on purpose: going to the engine scene that is already active counts as a
// replay.
constexpr const char* Stage = "GallerySkeletons";

/// Tells of each hook that runs.
class ProbeScene final : public BaseScene {
public:
    ProbeScene(SceneController& controller, std::string name, std::function<void(std::string)> tell)
        : BaseScene(controller, std::move(name)), tell_(std::move(tell)) {}

    void SceneEnter(const std::string& lastSceneName) override { tell_(SceneName + " enters from " + lastSceneName); }
    void SceneShow() override { tell_(SceneName + " shows"); }
    void SceneUpdate() override { tell_(SceneName + " updates"); }
    void SceneExit() override { tell_(SceneName + " exits"); }

private:
    std::function<void(std::string)> tell_;
};

class SceneSwitch : public EngineTest {
protected:
    SceneSwitch() {
        controller_->InitSceneController(controller_);
        EventCenter::Instance().AddEventListener(GameEventType::SwitchScene_LoadSceneAndDataCompleted,
                                                 Bind(scope_, [this] { Tell("completed"); }));
        controller_->SetScene(Probe("First"), "First", true);
        // Drops what setting up the first scene told, so the tests see their own switches alone.
        told_.clear();
    }

    void Request(const std::string& name, const std::string& engineScene) {
        // Captures the names by value, because a held request runs long after this call has
        // returned.
        controller_->RequestSwitch(Bind(scope_, [=, this] {
            Tell(name + " is made");
            controller_->SetScene(Probe(name), engineScene, false);
        }));
    }
    static void FinishData() { Raise(GameEventType::SwitchScene_LoadSceneDataFinished); }
    // Runs frames until the switch is over, at most 60, and plays the part of the data loader once
    // a scene has entered. Call it after a Request: told_.back() needs at least one line.
    void Settle() {
        for (int frame = 0; frame < 60 && controller_->IsSwitching(); ++frame) {
            RunFrames();
            if (!Scenes::IsLoading() && told_.back().find("enters") != std::string::npos) FinishData();
        }
        EXPECT_FALSE(controller_->IsSwitching());
        EXPECT_TRUE(controller_->IsLoadingSceneAndDataFinished);
    }

    Own<SceneController> controller_ = MakeOwn<SceneController>();
    Lines told_;
    std::string throwAt_;

private:
    Own<BaseScene> Probe(const std::string& name) {
        return MakeOwn<ProbeScene>(*controller_, name, [this](const std::string& line) { Tell(line); });
    }
    void Tell(const std::string& line) {
        // Noted before the throw, so a failing step still appears in the list and Settle can see
        // it.
        told_.push_back(line);
        if (line == throwAt_) throw std::runtime_error("broken on purpose");
    }
};

TEST_F(SceneSwitch, WaitsForTheDataAndShowsATenthOfASecondLater) {
    Request("A", Garden);
    RunSeconds(1);
    // The data is still missing, so this update doesn't reach scene A.
    controller_->UpdateScene();
    EXPECT_EQ(std::exchange(told_, {}), (Lines{"A is made", "First exits", "A enters from First"}));
    EXPECT_EQ(Scenes::ActiveName(), Garden);

    FinishData();
    // Six frames at 60 a second are the tenth of a second. The scene already updates by then, but
    // is shown one frame later.
    RunFrames(6);
    controller_->UpdateScene();
    EXPECT_EQ(std::exchange(told_, {}), (Lines{"completed", "A updates"}));
    RunFrames();
    EXPECT_EQ(told_, Lines{"A shows"});
}

TEST_F(SceneSwitch, AReplayKeepsTheNameOfTheSceneBefore) {
    for (const char* name : {"A", "B"}) {
        Request(name, Garden);
        Settle();
    }
    EXPECT_EQ(controller_->Scene()->SceneName, "B");
    // B reuses A's engine scene, so the name stays "First" and doesn't become "A".
    EXPECT_EQ(controller_->LastSceneName, "First");
}

TEST_F(SceneSwitch, ARequestIsHeldUntilTheSceneIsShownAndTheLatestWins) {
    Request("A", Garden);
    Request("while loading", Stage);
    RunSeconds(0.5);
    Request("while waiting for the data", Stage);
    FinishData();
    // Three frames are half of the wait before showing, so B is still held, and it replaces the
    // two Stage requests, whose callbacks never run.
    RunFrames(3);
    Request("B", Stage);
    Settle();

    EXPECT_EQ(told_, (Lines{"A is made", "First exits", "A enters from First", "completed", "A shows",  //
                            "B is made", "A exits", "B enters from A", "completed", "B shows"}));
}

TEST_F(SceneSwitch, AFailedLoadEntersNothingAndLetsTheHeldRequestRun) {
    Request("A", "Nowhere");
    Request("B", Stage);
    Settle();

    EXPECT_EQ(TakeMessages("\"Nowhere\" is not loaded"), 1);
    TakeMessages("nowhere");  // the bundle's own line
    // A was set but never entered, and still gets its SceneExit when B takes over. SceneExit
    // therefore can't rely on SceneEnter having run.
    EXPECT_EQ(told_, (Lines{"A is made", "First exits", "B is made", "A exits", "B enters from A", "completed",  //
                            "B shows"}));
}

class BrokenSceneSwitch : public SceneSwitch, public testing::WithParamInterface<const char*> {};

TEST_P(BrokenSceneSwitch, IsReportedAndDoesNotBlockTheNext) {
    // Covers a throw in the request's callback, in the three hooks and in an event listener.
    throwAt_ = GetParam();
    Request("A", Garden);
    Settle();
    EXPECT_EQ(TakeMessages("broken on purpose"), 1);

    throwAt_.clear();
    Request("B", Stage);
    Settle();
    EXPECT_EQ(told_.back(), "B shows");
}

INSTANTIATE_TEST_SUITE_P(At, BrokenSceneSwitch,
                         testing::Values("A is made", "First exits", "A enters from First", "completed", "A shows"));

}  // namespace
}  // namespace Game
