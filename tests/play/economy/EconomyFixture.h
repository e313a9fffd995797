#pragma once

#include <gmock/gmock.h>

#include "core/events/EventCenter.h"
#include "support/EditRow.h"
#include "support/EngineTest.h"
#include "support/EventNotes.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {

/// A new player: 5 of 5 power, 600 gold, 150 diamonds and a Yurbel. A point of power takes 600 s.
class EconomyFixture : public EngineTest, protected EventNotes {
protected:
    using Event = GameEventType;
    using enum ResourceType;

    static constexpr int Trowel = 1020001, Purse = 1020304, QuarterHour = 1020401, Hour = 1020402;

    static void StartInGarden() {
        Play::StartGame();
        Travel::ToMain();
        Raise(Event::Ad_InitAdData);
    }

    /// Raises the event, and waits until what it opens stands.
    template <class... Args>
    static void Open(GameEvent<Args...> event, const std::type_identity_t<Args>&... args) {
        Raise(event, args...);
        Play::Wait(0.7);
    }
    static int Balance(ResourceType type) { return PlayerResourceInfo::GetResource(type); }
    static void TapAway() {
        Play::Tap({30, 1050});
        Play::Wait(0.4);
    }
};

}  // namespace Game
