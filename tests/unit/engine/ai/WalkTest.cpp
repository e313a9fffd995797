/*
 * Checks that walkers avoid each other and walls and still arrive. Walk only names the next point
 * to aim at; Walker does the moving, one frame at a time, and its place and velocity are what the
 * others are told about it.
 */
#include "engine/ai/Walk.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"

namespace Engine {
namespace {

constexpr auto FrameSeconds = static_cast<float>(Clock::FrameSeconds);

// The members are initialised in the order of their declaration: way takes over the points, and
// place and walk then read from it, so way must stay first.
struct Walker {
    Walker(std::vector<Vec2> points, std::vector<Rect> walls = {})
        : way(std::move(points)), place(way.front()), walk(way, 1, std::move(walls)) {}

    void Step(std::span<const Walk::Other> others) {
        const auto aim = walk.Next(place, others);
        velocity = {};
        if (!aim || *aim == place) return;
        const Vec2 left = *aim - place;
        // Caps the speed at 1 and lands exactly on a near aim. With frames of 0.02 and 0.01 left,
        // the velocity is 0.5 and the step 0.01, so it does not overshoot.
        velocity = left / std::max(left.Length(), FrameSeconds);
        place += velocity * FrameSeconds;
    }
    bool IsThere() const { return (place - way.back()).Length() < 0.001f; }

    std::vector<Vec2> way;
    Vec2 place, velocity;
    Walk walk;
};

TEST(WalkTest, ThoseWhoseWaysMeetAllArriveAndNeverTouch) {
    const std::vector<std::vector<Vec2>> cases[] = {
        {{{0, 0}, {5, 0}, {10, 0}}, {{10, 0}, {5, 0}, {0, 0}}},                           // on one road
        {{{0, 0}, {5, 0}, {10, 0}}, {{5, -5}, {5, 0}, {5, 5}}},                           // at a crossing
        {{{0, 0}, {5, 0}, {10, 0}}, {{3, 0}}, {{6, 0.3f}}},                               // past two who stand
        {{{0, 0}, {5, 0}, {5, 5}}, {{5, 5}, {5, 0}, {0, 0}}, {{10, 0}, {5, 0}, {5, 6}}},  // round a corner
    };
    for (const auto& ways : cases) {
        std::vector<Walker> walkers(ways.begin(), ways.end());
        // The longest way is 11 at a speed of 1, which leaves at least 14 seconds for giving way.
        for (double seconds = 0; seconds < 25; seconds += Clock::FrameSeconds) {
            for (Walker& walker : walkers) {
                std::vector<Walk::Other> others;
                for (const Walker& other : walkers) {
                    if (&other == &walker) continue;
                    others.push_back({other.place, other.velocity});
                    ASSERT_GT((other.place - walker.place).Length(), 0.65f) << &ways - cases << " " << seconds;
                }
                walker.Step(others);
            }
        }
        for (const Walker& walker : walkers) EXPECT_TRUE(walker.IsThere()) << &ways - cases;
    }
}

TEST(WalkTest, ItWaitsWhereThereIsNoRoomAndGoesOnAfterwards) {
    Walker walker({{0, 0}, {5, 0}, {10, 0}});
    // The gaps are 0.9 wide, so passing through one would mean coming within 0.45 of somebody,
    // less than the 0.65 kept above.
    const std::vector<Walk::Other> wall{{{4, -0.9f}, {}}, {{4, 0}, {}}, {{4, 0.9f}, {}}};
    for (int frame = 0; frame < 600; ++frame) walker.Step(wall);
    EXPECT_LT(walker.place.x, 3.5f);
    EXPECT_EQ(walker.velocity, Vec2{});
    for (int frame = 0; frame < 600; ++frame) walker.Step({});
    EXPECT_TRUE(walker.IsThere());
}

TEST(WalkTest, NobodyStepsAsideIntoAWallAndWhoeverStandsInOneLeavesIt) {
    const Rect wall{3, -2, 2, 1.5f};
    const Walk::Other stander{{4, -0.1f}, {}};
    for (const Vec2 start : {Vec2{0, 0}, Vec2{4, -1.5f}}) {
        Walker walker({start, {5, 0}, {10, 0}}, {wall});
        // Starts as false so that the walker who begins inside the wall may take its time to
        // leave. Once outside, entering fails the test.
        bool wasOutside = false;
        for (int frame = 0; frame < 1200; ++frame) {
            walker.Step({&stander, 1});
            const bool isInside = wall.Contains(walker.place);
            ASSERT_FALSE(wasOutside && isInside) << walker.place.x << " " << walker.place.y;
            wasOutside = !isInside;
        }
        EXPECT_TRUE(walker.IsThere()) << start.x;
    }
}

TEST(WalkTest, AFlightMindsNobody) {
    Walk flight = Walk::Flight({{0, 0}, {10, 0}});
    // Stands right on the line and comes nearer, yet the aim remains the end of the flight.
    const Walk::Other other{{1, 0}, {-1, 0}};
    EXPECT_EQ(flight.Next({0, 0}, {&other, 1}), (Vec2{10, 0}));
}

}  // namespace
}  // namespace Engine
