/*
 * Puts touches, hover and keys into Input between frames and compares what each frame shows.
 * Events are queued, so nothing is visible before a frame runs, and a NextFrame call renders one
 * frame as a line of text.
 */
#include "engine/input/Input.h"

#include "support/EngineTest.h"

namespace Engine {
namespace {

class Touches : public EngineTest {
protected:
    /// Runs a frame and tells what it saw: each touch as finger, phase and x, then the primary pointer.
    static std::string NextFrame() {
        RunFrames();
        std::string seen;
        for (const Touch& touch : Input::Touches()) {
            // The phase's number picks its letter, so the string must follow the order of the
            // enum.
            seen += fmt::format("{}{}{} ", touch.finger, "BMSEC"[static_cast<int>(touch.phase)], touch.position.x);
        }
        if (Input::PointerWentDown()) seen += "down ";
        if (Input::IsPointerHeld()) seen += "held ";
        if (Input::PointerWentUp()) seen += "up ";
        return seen + fmt::format("at {}", Input::PointerPosition().x);
    }
};

TEST_F(Touches, QuickTapsAreSpreadOverFramesAndNoneIsLost) {
    Input::PutTouchDown({1, 0});
    Input::PutTouchMove({2, 0});
    Input::PutTouchUp({3, 0});
    Input::PutTouchDown({4, 0}, 77);
    Input::PutTouchUp({4, 0}, 77);
    EXPECT_TRUE(Input::Touches().empty());
    // A touch's beginning and end need separate frames, so five events take four. The move to 2 is
    // overtaken by the end at 3. The second tap, put in as 77, gets the free finger number 0.
    for (const char* expected : {"0B1 down held at 1", "0E3 up at 3", "0B4 down held at 4", "0E4 up at 4", "at 4"}) {
        EXPECT_EQ(NextFrame(), expected);
    }
}

TEST_F(Touches, ASecondFingerNeverBecomesThePrimaryPointer) {
    Input::PutTouchDown({1, 0}, 10);
    Input::PutTouchDown({5, 0}, 20);
    EXPECT_EQ(NextFrame(), "0B1 1B5 down held at 1");
    Input::PutTouchMove({6, 0}, 20);
    EXPECT_EQ(NextFrame(), "0S1 1M6 held at 1");
    Input::PutTouchUp({2, 0}, 10);
    EXPECT_EQ(NextFrame(), "0E2 1S6 up at 2");
    Input::PutTouchDown({9, 0}, 30);
    // The new touch takes number 0 but isn't primary, since another finger was already down.
    EXPECT_EQ(NextFrame(), "1S6 0B9 at 2");
    Input::PutCancel();
    // Comes after the cancel and changes nothing.
    Input::PutTouchUp({6, 0}, 20);
    EXPECT_EQ(NextFrame(), "1C6 0C9 at 2");
    EXPECT_EQ(NextFrame(), "at 2");
}

TEST_F(Touches, TheMouseMovesThePointerAndAKeyCountsForOneFrame) {
    Input::PutHover({8, 0});
    Input::PutKey(Key::Back);
    EXPECT_EQ(NextFrame(), "at 8");
    EXPECT_TRUE(Input::WentDown(Key::Back));
    RunFrames();
    EXPECT_FALSE(Input::WentDown(Key::Back));
}

}  // namespace
}  // namespace Engine
