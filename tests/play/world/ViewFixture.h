/*
 * Gives the view tests a common start and the means to read the view: the constructor starts the
 * game and travels to the garden, and the helpers ask the main camera on each call, so their
 * answers follow its moves.
 */
#pragma once

#include <gmock/gmock.h>

#include "core/events/EventCenter.h"
#include "engine/app/Screen.h"
#include "engine/scene/CameraStack.h"
#include "support/EngineTest.h"
#include "support/EventNotes.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"
#include "world/CameraController.h"

namespace Game {

// Compares x and y alone, within a distance of 0.02, so it serves for points of the world and of
// the screen alike.
MATCHER_P(IsAt, place, "is at " + std::to_string(place.x) + ", " + std::to_string(place.y)) {
    *result_listener << "at " << arg.x << ", " << arg.y;
    return (Vec2{arg.x, arg.y} - place).Length() < 0.02f;
}

/// A new player in the garden, who looks at the crossing of the yard.
class ViewFixture : public EngineTest, protected EventNotes {
protected:
    using Event = GameEventType;

    static constexpr Vec2 Home{-32.3f, -10.65f};
    static constexpr Vec2 Middle{960, 540};

    ViewFixture() {
        Play::StartGame();
        Travel::ToMain();
    }

    static CameraController& View() { return *CameraController::Instance(); }
    static Vec2 Place() { return CameraStack::Main()->Owner().Position().XY(); }
    static float Size() { return CameraStack::Main()->HalfHeight(); }
    /// Where a finger finds that point of the world.
    static Vec2 OnScreen(Vec2 world) {
        // Touches count y from the opposite edge to the camera's screen points.
        return Screen::FlipY(CameraStack::Main()->WorldToScreen({world.x, world.y, 0}));
    }

    static void VisitLevel() {
        Travel::ToMatch();
        Travel::ToMain();
    }
};

}  // namespace Game
