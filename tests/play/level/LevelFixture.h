#pragma once

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "core/events/EventCenter.h"
#include "match/MatchProxy.h"
#include "support/EngineTest.h"
#include "support/driver/Play.h"
#include "support/driver/SampleLevel.h"
#include "support/driver/Travel.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {

/// A new player in the garden.
class LevelFixture : public EngineTest {
protected:
    using Event = GameEventType;
    using Lines = std::vector<std::string>;

    LevelFixture() {
        Play::StartGame();
        Travel::ThroughLogin();
    }

    /// Notes the event as its word and those of its arguments that are numbers.
    template <class... Args>
    void Note(GameEvent<Args...> event, std::string word) {
        EventCenter::Instance().AddEventListener(
            event, Bind(scope_, [this, word](const Args&... args) { heard_.push_back((word + ... + Spell(args))); }));
    }
    Lines Heard() { return std::exchange(heard_, {}); }

    static MatchProxy& Level() { return *MatchProxy::Find(); }
    static int Balance(ResourceType resource) { return PlayerResourceInfo::GetResource(resource); }

    static void Enter(int levelId, const LevelData& level = SampleLevel()) {
        PlayerMatchInfo::SetCurrentLevelIDByGM(levelId);
        Travel::ToMatch(level);
    }

private:
    template <class T>
    static std::string Spell(const T& value) {
        if constexpr (std::is_enum_v<T> || std::is_integral_v<T>) return fmt::format(" {}", static_cast<int>(value));
        return "";
    }

    Lines heard_;
};

}  // namespace Game
