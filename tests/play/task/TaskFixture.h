#pragma once

#include <gmock/gmock.h>

#include <deque>

#include "core/events/EventCenter.h"
#include "core/module/ModuleManager.h"
#include "core/types/StorySource.h"
#include "engine/ui/Ui.h"
#include "support/EditRow.h"
#include "support/EngineTest.h"
#include "support/driver/Play.h"
#include "support/driver/Tasks.h"
#include "support/driver/Travel.h"
#include "task/model/OpenTasks.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {

/// Stands in for the story module: a story shows nothing, and lasts until the test ends it. Others wait their turn.
class SilentStories final : public Proxy, public StorySource {
public:
    SilentStories() : Proxy("StoryProxy") {
        EventCenter::Instance().AddEventListener(GameEventType::Story_StartStoryProcess, Bind(this, [this](int id) {
                                                     // A story that already plays or waits must not be
                                                     // started again, so a duplicate id fails the test.
                                                     EXPECT_THAT(stories, testing::Not(testing::Contains(id)));
                                                     stories.push_back(id);
                                                 }));
    }
    bool IsStopped() const override { return stories.empty(); }
    int CurrentStoryId() const override { return stories.empty() ? 0 : stories.front(); }
    // Needs a story in the queue. It is taken out before the event is raised, so listeners already
    // see the next story, or none. An interrupted story leaves without being reported as finished.
    void StopStory(bool interrupt) override {
        const int id = stories.front();
        stories.pop_front();
        if (!interrupt) Raise(GameEventType::Story_StoryFinished, id);
    }
    void ShowTip(bool) override {}

    std::deque<int> stories;
};

/// The whole game but for its stories.
class TaskFixture : public EngineTest {
protected:
    using Event = GameEventType;
    using Lines = std::vector<std::string>;
    using Ids = std::vector<int>;
    using enum ResourceType;

    TaskFixture() {
        Play::StartGame();
        SilenceStories();
    }

    static void SilenceStories() {
        Travel::WaitForScene("Login");
        ModuleManager::RemoveModule("StoryFacade");
        Facade::Instance().RegisterProxy(MakeOwn<SilentStories>());
    }
    static void Restart(Play::Ending ending = Play::Ending::Kill, double secondsAway = 0) {
        Play::Frames(2);
        Play::Restart(ending, secondsAway);
        SilenceStories();
        Travel::ThroughLogin();
    }
    /// Ends the story that plays, and answers its id; 0 when none does.
    static int EndStory() {
        // Read before the stop, after which the next story in the queue would answer.
        const int id = StorySource::StoryId();
        StorySource::Stop(/*interrupt=*/false);
        return id;
    }

    static int Balance(ResourceType type) { return PlayerResourceInfo::GetResource(static_cast<int>(type)); }
    static void Give(ResourceType type, int amount) { Raise(Event::MainView_AddUserResource, type, amount); }
    static void Edit(int taskId, const std::function<void(TaskConfig&)>& edit) {
        EditRow<TaskCfgManager>(taskId, edit);
    }
    static void Furnish(int pieces) {
        FurinshTaskProgressInfo room;
        room.RoomId = 101;
        room.Progress = pieces;
        Raise(Event::Task_TaskDataProgress, TaskType::Furnish, room);
    }

    static bool IsWindowOpen() { return Play::Find("m_TaskItemLst") != nullptr; }
    static void CloseWindow() {
        Play::Press("frame/closeButton");
        Play::Wait(0.8);
    }
    static bool HasHud() {
        const Ref<UI::Widget> button = Play::Find("m_taskBtn");
        // That the button exists is not enough. The object hit at its centre must belong to it, so
        // a window lying over it makes the answer false.
        const auto hit = button ? UI::Root::Instance().ObjectAt(button->LocalToGlobal(button->Size() / 2)) : nullptr;
        return hit && hit->IsWithin(*button);
    }

    /// The list gets the argument of every raise in this run.
    void Collect(GameEvent<int> event, Ids& ids) {
        // The list is held by reference and has to live as long as the binding to the scope.
        EventCenter::Instance().AddEventListener(event, Bind(scope_, [&ids](int id) { ids.push_back(id); }));
    }
};

}  // namespace Game
