/*
 * Checks the program around the game: frame pacing, command line options, window events, and
 * starting and quitting. The pacer is tested alone with measured times. The window tests push SDL
 * events through Send and then look at Input, Lifecycle or the window itself, while the last two
 * tests call App::Run as a whole and judge it by its exit code and its messages.
 */
#include "engine/app/App.h"

#include <SDL.h>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include "engine/app/Frame.h"
#include "engine/app/FramePacer.h"
#include "engine/app/Lifecycle.h"
#include "engine/app/Screen.h"
#include "engine/app/Window.h"
#include "engine/base/Clock.h"
#include "engine/base/PerRun.h"
#include "engine/input/Input.h"
#include "support/EngineTest.h"

namespace Engine {
namespace {

TEST(FramePacer, KeepsSixtyFramesASecondAndSlowsDownInsteadOfJumping) {
    // At 7 ms a step, a frame falls due once the sum passes 16.7 and again past 33.3, in the third
    // and fifth steps. Times close to one frame count as exactly one, so 15.1 ms does not skip. A
    // whole second gives only 4 frames and the rest is dropped, as the 0 after it shows.
    const struct {
        std::vector<double> milliseconds;
        std::vector<int> frames;
    } cases[] = {
        {{15.1, 15.1, 18.2, 18.2, 15.1}, {1, 1, 1, 1, 1}},
        {{7, 7, 7, 7, 7}, {0, 0, 1, 0, 1}},
        {{26, 26, 26}, {1, 2, 1}},
        {{1000, 7}, {4, 0}},
    };
    for (const auto& [milliseconds, frames] : cases) {
        FramePacer pacer;
        std::vector<int> due;
        for (const double time : milliseconds) due.push_back(pacer.FramesDue(time / 1000));
        EXPECT_EQ(due, frames);
    }
}

class Program : public EngineTest {
protected:
    // Lets windows open without a display; the hint has to be set before SDL starts its video
    // part.
    Program() { SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen"); }

    // SDL_Event is a union whose members all begin with the type, so callers may fill in whichever
    // member they need.
    static void Send(Window& window, SDL_Event event) {
        SDL_PushEvent(&event);
        window.HandleEvents(false);
    }
};

TEST_F(Program, TheTimeScaleRunsMoreFramesAndNeverNone) {
    for (const int scale : {3, 0}) {
        Frame::SetTimeScale(scale);
        Frame::RunDue();
    }
    // Three frames at scale 3 and still one at scale 0 make four.
    EXPECT_EQ(Clock::Frame(), 4);
}

TEST_F(Program, ReadsItsOptionsOrNamesTheOneThatIsWrong) {
    const auto options = AppOptions::Parse(std::vector{"--data", "here", "--headless", "--size", "800x600"});
    ASSERT_TRUE(options);
    EXPECT_EQ(options->data, "here");
    EXPECT_EQ(options->size, (Vec2{800, 600}));

    // A missing value, a width of zero, a seed that is no number and an unknown option. The
    // message must name the option at fault.
    const std::vector<const char*> wrong[] = {{"--data"}, {"--size", "0x5"}, {"--seed", "x"}, {"--what", "1"}};
    for (const auto& arguments : wrong) {
        EXPECT_FALSE(AppOptions::Parse(arguments));
        EXPECT_EQ(TakeMessages(fmt::format("of {}.", arguments[0])), 1);
    }
}

TEST_F(Program, TheWindowReportsClicksAndAQuitEndsItsPause) {
    Window* window = Window::Open("", {800, 600});
    ASSERT_NE(window, nullptr);
    EXPECT_EQ(Screen::Size(), (Vec2{800, 600}));

    Send(*window, {.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 100, .y = 50}});
    RunFrames();
    // SDL counts y from the top and Input from the bottom: 600 - 50 is 550.
    EXPECT_LT((Input::PointerPosition() - Vec2{100, 550}).Length(), 1);

    // Losing the focus alone does not pause the program, but minimising the window does.
    Send(*window, {.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_LOST}});
    EXPECT_FALSE(Lifecycle::IsPaused());
    Send(*window, {.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_MINIMIZED}});
    EXPECT_TRUE(Lifecycle::IsPaused());

    Send(*window, {.type = SDL_QUIT});
    RunFrames();
    // The button was never released, so quitting has to end its touch as cancelled.
    EXPECT_EQ(Input::Touches().front().phase, TouchPhase::Cancelled);
    EXPECT_TRUE(Lifecycle::HasQuit());
}

TEST_F(Program, TwoKeysFillTheScreenAndTheNextStartRemembersIt) {
    const auto isFull = [] { return (SDL_GetWindowFlags(SDL_GL_GetCurrentWindow()) & SDL_WINDOW_FULLSCREEN) != 0; };
    Window* window = Window::Open("", {800, 600});
    ASSERT_NE(window, nullptr);
    // The button stays down while the keys are pressed, for the check after the table.
    Send(*window, {.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 100, .y = 50}});
    RunFrames();

    // Each row starts from the window the row before left behind, and isFullThen is the state
    // afterwards. While typing, Return with the right Alt goes to the text as one keystroke; the
    // left Alt switches the window even then. The last row leaves it full for the restarts below.
    const struct {
        int key;
        Uint16 modifiers;
        bool isTyping, isFullThen;
        std::size_t typed;
    } cases[] = {
        {SDLK_RETURN, KMOD_RALT, true, false, 1},  // that key may still be down from a letter
        {SDLK_RETURN, KMOD_LALT, true, true, 0},
        {SDLK_RETURN, KMOD_RALT, false, false, 0},
        {SDLK_F11, 0, false, true, 0},
    };
    for (const auto& [key, modifiers, isTyping, isFullThen, typed] : cases) {
        Input::SetTypingArea(isTyping ? std::optional(Rect{0, 0, 9, 9}) : std::nullopt);
        const SDL_Keysym pressed{.sym = key, .mod = modifiers};
        Send(*window, {.key = {.type = SDL_KEYDOWN, .keysym = pressed}});
        RunFrames();
        EXPECT_EQ(Input::Keystrokes().size(), typed);
        Send(*window, {.key = {.type = SDL_KEYUP, .keysym = pressed}});
        RunFrames();
        EXPECT_EQ(isFull(), isFullThen);
    }
    EXPECT_FALSE(Input::IsPointerHeld()) << "what is dragged would jump with the window's size";

    // An empty size means none was asked for, so the remembered full screen returns; an explicit
    // size overrules it.
    for (const Vec2 size : {Vec2(), Vec2{800, 600}}) {
        NewRun();
        ASSERT_NE(Window::Open("", size), nullptr);
        EXPECT_EQ(isFull(), size == Vec2());
    }
}

TEST_F(Program, RunsUntilItsQuitWithAndWithoutAWindow) {
    for (const bool headless : {true, false}) {
        // App::Run sets up a run of its own, so the fixture's has to end first.
        EndRun();
        // At 60 frames a second, 0.1 s is six frames, so the count at quitting must lie above six.
        const auto start = [] { Lifecycle::OnQuit().Add(Bind(+[] { Console::Log("quit {}", Clock::Frame() > 6); })); };
        EXPECT_EQ(App::Run({.data = DataFolder(), .size = {64, 64}, .headless = headless, .quitAfter = 0.1}, start), 0);
        EXPECT_EQ(TakeMessages("quit true"), 1);
    }
}

// Each attempt must return 1 before start is called. /dev/null is not a folder, so nothing can be
// created below it.
TEST_F(Program, SaysInOneLineWhyItCannotStart) {
    const auto start = [] { ADD_FAILURE() << "started all the same"; };
    EXPECT_EQ(App::Run({.data = "/dev/null/data"}, start), 1);
    EXPECT_EQ(TakeMessages("/dev/null/data"), 1);

    SDL_setenv("XDG_DATA_HOME", "/dev/null", 1);  // newer versions of SDL keep a copy of the environment
    EXPECT_EQ(App::Run({}, start), 1);
    EXPECT_EQ(TakeMessages("Not a directory"), 1);

    // A flock lock belongs to the opened file, not to the process, so this second descriptor
    // stands in for another running game. It is closed again so that the last attempt gets as far
    // as the display.
    const int otherGame = open(DataFolder().c_str(), O_RDONLY);
    ASSERT_EQ(flock(otherGame, LOCK_EX | LOCK_NB), 0);
    EXPECT_EQ(App::Run({.data = DataFolder()}, start), 1);
    EXPECT_EQ(TakeMessages("already running"), 1);
    close(otherGame);

    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "none", SDL_HINT_OVERRIDE);
    EXPECT_EQ(App::Run({.data = DataFolder()}, start), 1);
    EXPECT_EQ(TakeMessages("no display"), 1);
    // A hint of override priority would beat the one the fixture sets, so it must not outlast this
    // test.
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
}

}  // namespace
}  // namespace Engine
