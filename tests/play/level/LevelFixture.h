/*
 * Starts the game and goes through the login, so that each test begins in the garden with a new
 * player. Derived fixtures share its shortcuts to the level's proxy, the balances and the entry
 * into a level.
 */
#pragma once

#include <gmock/gmock.h>

#include "core/events/EventCenter.h"
#include "match/MatchProxy.h"
#include "support/EngineTest.h"
#include "support/EventNotes.h"
#include "support/driver/Play.h"
#include "support/driver/SampleLevel.h"
#include "support/driver/Travel.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {

/// A new player in the garden.
class LevelFixture : public EngineTest, protected EventNotes {
protected:
    using Event = GameEventType;

    LevelFixture() {
        Play::StartGame();
        Travel::ThroughLogin();
    }

    static MatchProxy& Level() { return *MatchProxy::Find(); }
    static int Balance(ResourceType resource) { return PlayerResourceInfo::GetResource(resource); }

    static void Enter(int levelId, const LevelData& level = SampleLevel()) {
        // Travel::ToMatch is given no id, so it has to be set before.
        PlayerMatchInfo::SetCurrentLevelIDByGM(levelId);
        Travel::ToMatch(level);
    }
};

}  // namespace Game
