#pragma once

#include <gmock/gmock.h>

#include <algorithm>

#include "config/WorldTables.h"
#include "core/events/EventCenter.h"
#include "engine/scene/CameraStack.h"
#include "engine/scene/Scenes.h"
#include "support/EngineTest.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"
#include "world/CameraController.h"
#include "world/FacilityComponent.h"
#include "world/WorldFacilityController.h"

namespace Game {

/// A new player in the neglected garden, with 600 gold and 150 diamonds.
class FacilitiesFixture : public EngineTest {
protected:
    using Ids = std::vector<int>;
    using Event = GameEventType;

    /// Groups. Style n of group 40200gg is the option 4030ggn, and its facilities are 606ggn0, 606ggn1…
    static constexpr int Cottage = 4020001, Lamps = 4020004, Pond = 4020005, Swing = 4020006, Windmill = 4020017;
    static constexpr int OptionOf(int group, int style) { return 4030000 + group % 100 * 10 + style; }
    static constexpr int GuidOf(int group, int style, int copy = 0) {
        return 6060000 + group % 100 * 100 + style * 10 + copy;
    }

    void SetUp() override {
        Play::StartGame();
        EnterGarden();
    }
    static void EnterGarden() {
        Travel::ToMain();
        Raise(Event::Ad_InitAdData);
        Play::Wait(1);
    }

    static WorldFacilityController& World() { return WorldFacilityController::Instance(); }

    /// Hidden and vanishing ones too.
    static std::vector<Ref<FacilityComponent>> Objects() {
        return Scenes::Find("Map")->FindAllBelow<FacilityComponent>();
    }
    static Ref<FacilityComponent> ObjectOf(int guid) {
        const auto all = Objects();
        const auto found = std::ranges::find_if(all, [=](const auto& one) { return one->ModelGUID == guid; });
        return found == all.end() ? nullptr : *found;
    }
    /// The GUIDs of those of a group that can be seen.
    static Ids Showing(int group) {
        Ids guids;
        for (const auto& facility : Objects()) {
            if (facility->GroupId == group && facility->Owner().IsActive()) guids.push_back(facility->ModelGUID);
        }
        return guids;
    }

    /// Moves the camera so that the facility is in the middle of the window, and answers that point.
    static Vec2 LookAt(int guid) {
        const Vec2 middle = ObjectOf(guid)->WorldBounds().Centre();
        CameraController::Instance()->OnMoveCameraTeleport({middle.x, middle.y, 0});
        Play::Frames(2);
        return CameraStack::Main()->WorldToScreen({middle.x, middle.y, 0});
    }
};

}  // namespace Game
