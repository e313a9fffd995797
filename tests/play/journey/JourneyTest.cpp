#include <gmock/gmock.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <set>
#include <thread>

#include "core/defines/SysConfigDefine.h"
#include "core/events/EventCenter.h"
#include "engine/base/Clock.h"
#include "engine/http/Http.h"
#include "support/EngineTest.h"
#include "support/ServerStub.h"
#include "support/journey/Journey.h"
#include "task/model/OpenTasks.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {
namespace {

using Event = GameEventType;

class LongJourney : public EngineTest {
protected:
    /// A journey checks its balances and its end by itself.
    static Journey::Figures PlayThrough(int seed, Journey::Plan plan = {}) {
        plan.habits.TakeSeed(seed);
        Journey journey(plan);
        journey.PlayToEnd();
        EXPECT_EQ(journey.SoFar().yurbels.came, 41);
        EXPECT_EQ(journey.SoFar().yurbels.went, 40);
        return journey.SoFar();
    }

    /// The stub's clock would stand still.
    static void TellTheTime(ServerStub& server) {
        if (Clock::Frame() % 30 != 0) return;
        server.SetData(ServerStub::TimeRoute,
                       fmt::format(R"({{"current_timestamp":{:.0f}}})", Clock::UtcMilliseconds()));
    }
};

TEST_F(LongJourney, LeadsFromANewSaveToTheLastTask) {
    PlayThrough(1);
}

TEST_F(LongJourney, LosesNothingAndGainsNothingByQuitting) {
    EXPECT_GT(PlayThrough(2, {.interruptions = Interruptions::When::Seeded}).restarts, 15);
}

TEST_F(LongJourney, UploadsTheSaveAtEveryMomentThatCounts) {
    ServerStub server;
    std::string moment;
    std::set<std::string> moments;
    int uploads = 0;
    const auto note = [&]<class... Args>(GameEvent<Args...> event) {
        EventCenter::Instance().AddEventListener(event,
                                                 Bind(scope_, [&, event](const Args&...) { moment = event.name; }));
    };
    const auto listen = [&] {
        server.Use();
        TellTheTime(server);
        EventCenter::Instance().AddEventListener(Event::Story_StoryFinished, Bind(scope_, [&](int story) {
                                                     if (story == SysConfigDefine::FIRST_STORY_ID)
                                                         moment = "the opening";
                                                 }));
        note(Event::Task_TaskMainComplete);
        note(Event::Match_BuildMatchResultMediator);
        note(Event::Task_RoomTaskTakeReward);
        note(Event::ClothesChange_AddClotheWithFrom);
        note(Event::ScenePackage_UnlockSceneItem);
    };
    // Sockets work in real time, so each frame that has asked something is given the time for it to arrive.
    const auto check = [&](double) {
        TellTheTime(server);
        for (int left = 20'000; !moment.empty() && server.Count(ServerStub::SaveRoute) == uploads; --left) {
            if (left == 0) throw std::runtime_error("Nothing was uploaded after " + moment);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        if (!moment.empty()) moments.insert(std::exchange(moment, {}));
        if (Http::Unanswered() > 0) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        uploads = server.Count(ServerStub::SaveRoute);
    };
    PlayThrough(3, {.onStart = listen, .onFrame = check});

    EXPECT_EQ(moments.size(), 6u);
    EXPECT_LT(uploads, 200);
    EXPECT_THAT(server.Requests(ServerStub::SaveRoute).back().body, testing::HasSubstr("3020401"));
}

TEST_F(LongJourney, EndsAllTheSameWhenTheServerIsLateAndThenGone) {
    constexpr int LakeRestored = 3020213, Minute = 60 * Clock::FramesPerSecond;
    std::optional<ServerStub> server(std::in_place);
    for (const char* route :
         {ServerStub::VersionRoute, ServerStub::TimeRoute, ServerStub::LoginRoute, ServerStub::SaveRoute}) {
        server->SetManner(route, ServerStub::Manner::Late);
    }
    const auto dawdle = [&](double) {
        if (!server) return;
        TellTheTime(*server);
        if (Clock::Frame() % (2 * Minute) == Minute) server->Release();
        if (Clock::Frame() % (2 * Minute) == Minute + 600) server->Hold();
    };
    const auto leave = [&] {
        if (PlayerTaskInfo::IsTaskFinished(LakeRestored)) server.reset();
    };
    PlayThrough(4, {.onStart = [&] { server->Use(); }, .onFrame = dawdle, .onRest = leave});
}

TEST(Journey, TheSameSeedMakesTheSameTouchesThroughItsRestarts) {
    const auto play = [] {
        const Sandbox sandbox;
        Journey journey({.habits = {.seed = 5}, .interruptions = Interruptions::When::Seeded});
        journey.PlayUntil([] { return PlayerMatchInfo::CurrentLevelId() > 2; });
        std::vector<std::tuple<float, float, double>> touches;
        for (const auto& touch : sandbox.touches) touches.emplace_back(touch.point.x, touch.point.y, touch.time);
        return touches;
    };
    EXPECT_EQ(play(), play());
}

TEST(Journey, ItsSavesCanBePlayedOnAndACoinFromNowhereFailsItWithAReport) {
    const Sandbox::Setup second{.save = std::filesystem::temp_directory_path() /
                                        fmt::format("journey-{}/level-02", getpid())};
    const std::filesystem::path saves = std::filesystem::path(second.save).parent_path();
    {
        const Sandbox sandbox;
        Journey({.saves = saves}).PlayUntil([&] { return std::filesystem::exists(second.save); });
    }
    const Sandbox sandbox(second);
    std::filesystem::remove_all(saves);
    Journey journey({.habits = {.seed = 77}, .onRest = [] { PlayerResourceInfo::AddResource(ResourceType::Gold, 1); }});
    try {
        journey.PlayToEnd();
        FAIL() << "The book has not noticed";
    } catch (const std::runtime_error& fault) {
        const std::string report = fault.what();
        EXPECT_THAT(report, testing::ContainsRegex("^Seed 77: The player has .* of 1010002.*At level 3.*s: up at"));
        EXPECT_TRUE(std::filesystem::remove(report.substr(report.rfind('\n') + 1))) << report;
    }
}

}  // namespace
}  // namespace Game
