/*
 * Plays whole journeys against a server that answers at once, late, with broken connections or not
 * at all. UploadWatch listens to the game's events and notes, by frame, when an upload of the save
 * is due; after each frame it compares that with the requests that ServerStub has counted. A
 * missing or a needless upload throws and so ends the journey. The other two journeys merely have
 * to reach their end.
 */
#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include <map>
#include <set>

#include "core/defines/SysConfigDefine.h"
#include "core/events/EventCenter.h"
#include "core/time/TimeHelper.h"
#include "economy/MainViewProxy.h"
#include "engine/base/Clock.h"
#include "engine/http/Http.h"
#include "engine/io/Device.h"
#include "engine/io/Settings.h"
#include "support/EngineTest.h"
#include "support/ServerStub.h"
#include "support/driver/FrameWatch.h"
#include "support/driver/Play.h"
#include "support/journey/Journey.h"
#include "task/model/OpenTasks.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {
namespace {

using Event = GameEventType;

/// Holds a game against the moments at which it is to upload: each of them does, and nothing else.
class UploadWatch {
public:
    explicit UploadWatch(ServerStub& server) : server_(server) {}

    void Listen() {
        Hear(Event::Story_StoryFinished, [this](int story) {
            if (story == SysConfigDefine::FIRST_STORY_ID) Expect("the opening");
        });
        ExpectAt(Event::Task_TaskMainComplete, "a task");
        ExpectAt(Event::Match_BuildMatchResultMediator, "a result");
        ExpectAt(Event::Task_RoomTaskTakeReward, "a room task");
        ExpectAt(Event::ClothesChange_AddClotheWithFrom, "new clothes");
        ExpectAt(Event::ClothesChange_AddClothesMute, "a bag of clothes");
        ExpectAt(Event::ScenePackage_UnlockSceneItem, "a piece for the garden");
        Hear(Event::Task_UpdateTaskDailyProgress, [this](TaskDailyType type, int) {
            if (type == TaskDailyType::BuyInShop) Expect("a purchase");
        });
        // Wearing something merely sets the mark; the upload is due when the view closes. Several
        // changes in one visit make one upload, and a visit without a change makes none.
        Hear(Event::ClothesChange_SetCurWear, [this](const std::vector<int>&) { hasChanged_ = true; });
        Hear(Event::UI_CloseClothesChangeView, [this] {
            if (std::exchange(hasChanged_, false)) Expect("a change of clothes");
        });
        // Notes whether the latest addition by event was power. OnPower uses this mark up, so a
        // point given as a gift is not taken for one that came by itself.
        Hear(Event::MainView_AddUserResource,
             [this](ResourceType type, int) { isGift_ = type == ResourceType::Power; });
        Hear(Event::MainView_UpdateSingleResource, [this](ResourceType type, int amount) {
            if (type == ResourceType::Power) OnPower(amount);
        });
    }

    // Runs once a frame, after the game's events. The count of begun tasks is compared first,
    // because its moment belongs to the same frame. It matters only when it rises: from 1 to 2 an
    // upload is due, from 2 to 1, when a task is finished, none is.
    void AfterFrame() {
        const auto halfDone = std::ranges::count_if(OpenTasks::All(), [](const auto& task) {
            return !task.second->SubTasks.empty() && task.second->TaskCurrentProgress > 0;
        });
        if (std::exchange(halfDone_, halfDone) < halfDone) Expect("the first step of a task");

        // Asked before AnswerAll deals with the requests. Without a request the old count is kept,
        // so the frame counts as one without an upload.
        const bool hasAsked = Http::Unanswered() > 0;
        server_.AnswerAll();
        const int uploads = hasAsked ? server_.Count(ServerStub::SaveRoute) : uploads_;
        const bool hasUploaded = std::exchange(uploads_, uploads) != uploads;
        // Takes the frame's moments out of the map, or an empty handle if there are none. Moments
        // that fall in one frame share one upload.
        const auto due = due_.extract(Clock::Frame());
        if (hasUploaded && !due) throw std::runtime_error("The save was uploaded for no reason");
        if (!due) return;
        if (!hasUploaded) throw std::runtime_error(fmt::format("Nothing was uploaded after {}", due.mapped()));
        seen.merge(due.mapped());

        // The newest upload must hold the state of now. With level 7 and 250 gold it has to
        // contain 7 followed by a comma and 250 followed by a brace, so that 70 or 2500 would not
        // match.
        const std::string body = server_.Requests(ServerStub::SaveRoute).back().body;
        const int gold = PlayerResourceInfo::GetResource(ResourceType::Gold);
        EXPECT_THAT(body, testing::HasSubstr(fmt::format(R"("LevelID":{},)", PlayerMatchInfo::CurrentLevelId())));
        EXPECT_THAT(body, testing::HasSubstr(fmt::format(R"(1010002,"ResourceNum":{}}})", gold)));
    }

    std::set<std::string> seen;

private:
    template <class... Args>
    void Hear(GameEvent<Args...> event, auto listener) {
        EventCenter::Instance().AddEventListener(event, Bind(scope_, listener));
    }
    template <class... Args>
    void ExpectAt(GameEvent<Args...> event, const char* moment) {
        Hear(event, [=, this](const Args&...) { Expect(moment); });
    }
    // A moment is filed under the frame in which its upload must be seen. The same moment twice in
    // a frame counts once.
    void Expect(const char* moment, int framesLater = 0) { due_[Clock::Frame() + framesLater].insert(moment); }

    // The server is asked for the time first.
    void OnPower(int power) {
        // With a limit of 5, going from 5 to 4 is below the limit, from 4 to 5 is full, and from 3
        // to 4 is a point, unless it was a gift. The gift mark is cleared on each call, as it is
        // tested before the other conditions.
        const int limit = MainViewProxy::Find()->PowerLimit(), before = std::exchange(power_, power);
        if (before >= limit && power < limit) Expect("power below its limit", 1);
        if (before < limit && power >= limit) Expect("full power", 1);
        if (!std::exchange(isGift_, false) && before < power && power < limit) Expect("a point of power", 1);
    }

    ServerStub& server_;
    std::map<std::int64_t, std::set<std::string>> due_;  ///< by frame
    int uploads_ = 0, halfDone_ = 0, power_ = 5;
    bool hasChanged_ = false, isGift_ = false;
    Scope scope_;
};

class LongServedJourney : public EngineTest {
protected:
    /// A journey checks its balances and its end by itself.
    static void PlayThrough(int seed, Journey::Plan plan) {
        plan.habits.TakeSeed(seed);
        Journey(plan).PlayToEnd();
    }
};

TEST_F(LongServedJourney, UploadsTheSaveAtEveryMomentThatCountsAndAtNoOther) {
    ServerStub server;
    server.HoldAll();
    UploadWatch uploads(server);
    // Declared after the watch that it calls, so it goes first when the test ends.
    const FrameWatch watch([&](double) { uploads.AfterFrame(); });
    PlayThrough(3, {.onStart = [&] {
                    server.Use();
                    uploads.Listen();
                }});

    // What a journey leaves to chance, or never buys.
    constexpr double Interval = 10 * 60;
    // Does the deed inside a frame. AfterFrame looks up the current frame alone, so a moment noted
    // after that frame's check would never be matched.
    const auto inAFrame = [&](const std::function<void()>& deed) {
        TimeHelper::AddFramer(Bind(scope_, deed), 1, 1);
        Play::Wait(1);
    };
    Play::Pause(2 * 3600);  // until power is full, and no longer unlimited
    Play::Wait(1);
    inAFrame([] {
        // Takes away all but 3 points, so that power falls below its limit and the two pauses
        // below can bring points back.
        const int power = PlayerResourceInfo::GetResource(ResourceType::Power);
        Raise(Event::MainView_ReduceUserResource, ResourceType::Power, power - 3);
    });
    for (int point = 0; point < 2; ++point) {
        Play::Pause(Interval);
        Play::Wait(1);
    }
    inAFrame([] { Raise(Event::ClothesChange_AddClothesMute, std::vector<int>{}); });
    // Thirteen different moments are named in UploadWatch, so each must have come at least once. A
    // new one there raises this number.
    EXPECT_THAT(uploads.seen, testing::SizeIs(13));
}

TEST_F(LongServedJourney, EndsAllTheSameWhenTheServerIsLateFromTheStartAndThenHangsUp) {
    constexpr int LakeRestored = 3020213, Delay = 20 * Clock::FramesPerSecond;
    ServerStub server;
    server.HoldAll();
    const auto dawdle = [&](double) {
        if (Clock::Frame() % Delay != 0) return;
        // Requests pile up between two answers, which are 20 seconds of frames apart. Once the
        // task LakeRestored is finished, the connections are dropped instead.
        server.AnswerAll(PlayerTaskInfo::IsTaskFinished(LakeRestored) ? ServerStub::Manner::HangUp
                                                                      : ServerStub::Manner::Normal);
    };
    PlayThrough(4, {.onStart = [&] { server.Use(); }, .onFrame = dawdle});
    EXPECT_GT(server.Count(ServerStub::SaveRoute), 70);
}

TEST_F(LongServedJourney, EndsAllTheSameWhenTheServerIsGoneFromTheStart) {
    const auto callNobody = [] {
        Settings::Set("server.address", "http://127.0.0.1:1");
        Device::Override().network = true;
    };
    // No ServerStub object is made here, so the frame hook collects the answers itself.
    PlayThrough(5, {.onStart = callNobody, .onFrame = [](double) { ServerStub::CollectAnswers(); }});
}

}  // namespace
}  // namespace Game
