/*
 * Checks how films play within a story: how long they take, how often they repeat, what happens
 * when one is missing or damaged, and the night, which closes and reopens the picture around its
 * film. The fixture writes the events it hears into heard_ as short words, and tests compare that
 * whole list, so a missing, doubled or misplaced event fails alike. UntilFilmEnds starts the
 * commands and returns the game time up to the first film's end.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "core/events/EventCenter.h"
#include "engine/base/Clock.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/scene/CameraStack.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/video/VideoPlayer.h"
#include "support/EngineTest.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "support/driver/Talk.h"

namespace Game {
namespace {

using Event = GameEventType;
using Lines = std::vector<std::string>;
using Talk::Film;

class Films : public EngineTest {
protected:
    Films() {
        Garden::Enter(Garden::YardRestored);
        // The listeners are added after this wait, so events from entering the garden stay out of
        // the list.
        Play::Wait(2);
        Hear(Event::Story_PlayVideoFinished, [this] { heard_.push_back("film ended"); });
        Hear(Event::Story_HandleSceneMaskVisible, [this](bool up) { heard_.push_back(up ? "mask" : "no mask"); });
        Hear(Event::Story_SceneTransitionBegin, [this](Vec3 centre, CameraFadeType fade, const std::string&, bool) {
            EXPECT_EQ(centre, CameraStack::Main()->Owner().Position());
            // Any fade other than LessenFade is noted as opening.
            heard_.push_back(fade == CameraFadeType::LessenFade ? "closes" : "opens");
        });
    }

    // The argument types come from the event, so listeners of different signatures can share one
    // helper.
    template <class... Args>
    void Hear(GameEvent<Args...> event, auto listener) {
        EventCenter::Instance().AddEventListener(event, Bind(scope_, listener));
    }

    /// Begins a story in place of the one before, and answers how long it takes until a film has ended.
    double UntilFilmEnds(const std::vector<std::shared_ptr<StoryConfig>>& commands) {
        if (!StoryManager::Instance().StoryStoped()) StoryManager::Instance().Stop(true);
        // Cleared after the stop, so nothing the old story raises while stopping is taken for the
        // new one.
        heard_.clear();
        Talk::Begin(Talk::BeforeALine(commands, 30));
        const double start = Clock::GameTime();
        Play::WaitUntil("the film's end", [&] { return std::ranges::count(heard_, "film ended") > 0; });
        return Clock::GameTime() - start;
    }

    static Ref<VideoPlayer> Player() { return Scenes::Find("VideoPlayer")->Find<VideoPlayer>(); }

    Lines heard_;
};

TEST_F(Films, AFilmPlaysAsOftenAsAskedAndEndsOnceOnOnePlayer) {
    // One pass takes 0.9 seconds. A single film thus ends after 0.1 + 0.9 = 1.0 seconds and three
    // passes after 0.1 + 2.7 = 2.8.
    constexpr double Pass = 0.5 + 0.4, FirstTick = 0.1;
    EXPECT_NEAR(UntilFilmEnds({Film("Colours")}), FirstTick + Pass, 0.06);
    EXPECT_EQ(heard_, (Lines{"mask", "no mask", "film ended"}));
    EXPECT_TRUE(Play::Find("m_skipBtn"));
    const Ref<VideoPlayer> first = Player();

    EXPECT_NEAR(UntilFilmEnds({Film("Colours", 3, true)}), FirstTick + 3 * Pass, 0.12);
    Play::Wait(3);
    // This film keeps the mask, so the last entry before its end is "mask" where the first film
    // had "no mask". The three seconds of waiting show that the end is not announced again.
    EXPECT_EQ(heard_, (Lines{"mask", "mask", "mask", "mask", "film ended"}));
    EXPECT_TRUE(Play::Find("SceneMask"));
    EXPECT_FALSE(Play::Find("StoryVideoView"));
    EXPECT_EQ(Player(), first);
    EXPECT_FALSE(first->IsPlaying() || first->TargetPicture().texture);
}

TEST_F(Films, AStoryThatStopsTakesItsLoopingFilmAlong) {
    Talk::Begin(Talk::BeforeALine({Film("Colours", 5)}, 30));
    Play::Wait(0.4);
    EXPECT_TRUE(Player()->IsPlaying());
    EXPECT_FALSE(Play::Find("m_skipBtn"));
    StoryManager::Instance().Stop(true);
    // Five passes would last 4.6 seconds and 0.4 have gone by, so this wait outlasts the 4.2 that
    // remain. The stop may announce neither an end nor a lowered mask.
    Play::Wait(5);
    EXPECT_FALSE(Player()->IsPlaying() || Player()->TargetPicture().texture);
    EXPECT_EQ(heard_, Lines{"mask"});
}

TEST_F(Films, AFilmThatIsMissingOrCutOffIsOneLineAndTheStoryGoesOn) {
    const std::string films = Folders::Content() + "/StoryVideos/", whole = Files::Read(films + "Colours.mp4").value();
    // A film without its last 100 bytes exists but cannot be played. It lies in the test's data
    // folder, and its name is given relative to the film folder and without an extension, like
    // that of any other film.
    Files::Write(DataFolder() + "/cut.mp4", whole.substr(0, whole.size() - 100));
    const std::string cut = std::filesystem::relative(DataFolder() + "/cut", films);
    for (const std::string& name : {std::string("Missing"), cut}) {
        // Three passes of a good film would take 2.8 seconds. A failed one must not be tried three
        // times, so it ends quickly and logs one message.
        EXPECT_LT(UntilFilmEnds({Film(name, 3)}), 0.6);
        EXPECT_EQ(heard_, (Lines{"mask", "no mask", "film ended"}));
        EXPECT_EQ(TakeMessages("播放错误："), 1);
        Play::Press("m_skipBtn");
        EXPECT_TRUE(StoryManager::Instance().StoryStoped());
    }
}

TEST_F(Films, TheNightClosesPlaysAndOpensOnceAndThenHearsNothing) {
    const Lines night = {"closes", "mask", "no mask", "film ended", "opens"};
    for (int time = 0; time < 2; ++time) {
        UntilFilmEnds({Talk::Night()});
        Play::Wait(2);
        // Raised again after the night is over: nothing may be added to the list. The second round
        // would also show a listener left from the first.
        Raise(Event::Story_SceneTransitionFinished);
        EXPECT_EQ(heard_, night);
        EXPECT_FALSE(Play::Find("MaskPanel/eye"));
    }
    heard_.clear();
    // A film asked for by the event alone must not be followed by the opening that belongs to a
    // night.
    Raise(Event::Story_UpdatePlayVideoView, std::static_pointer_cast<StoryConfigPlayVideo>(Film("Colours")));
    Play::Wait(3);
    EXPECT_EQ(heard_, (Lines{"mask", "no mask", "film ended"}));
}

// Leaves the night at three different moments, as UntilFilmEnds stops the running story first. The
// late signal must not make the next story open a picture it never closed.
TEST_F(Films, ANightThatItsStoryLeavesNeverReachesTheNextStory) {
    for (const double seconds : {0.5, 3.0, 6.0}) {
        SCOPED_TRACE(seconds);
        Talk::Begin(Talk::BeforeALine({Talk::Night()}, 30));
        Play::Wait(seconds);
        UntilFilmEnds({Film("Colours")});
        Raise(Event::Story_SceneTransitionFinished);
        Play::Wait(2);
        EXPECT_EQ(heard_, (Lines{"mask", "no mask", "film ended"}));
        StoryManager::Instance().Stop(true);
    }
}

}  // namespace
}  // namespace Game
