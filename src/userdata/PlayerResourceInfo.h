#pragma once

#include <cstdint>
#include <limits>
#include <utility>

#include "core/types/ResourceType.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/PerRun.h"

namespace Game {

/// The player's balances and the power timers, for the run. In play, balances change through the events
/// `MainView_AddUserResource` and `MainView_ReduceUserResource`, whose handlers also refresh the screen and save;
/// the store itself knows no caps.
class PlayerResourceInfo {
public:
    using ResourceMap = Engine::OrderedMap<int, int>;

    /// What both recovery times hold while power is full. Test for it before calculating with them.
    static constexpr int64_t NoRecovery = std::numeric_limits<int64_t>::max();

    static const ResourceMap& PlayerResourceDict() { return Data()._playerResourceDict; }
    static void SetResource(ResourceMap resourceDict) { Data()._playerResourceDict = std::move(resourceDict); }

    /// An id that is not held yet is entered with 0, and saved from then on.
    static int GetResource(int resourceId) { return Data()._playerResourceDict[resourceId]; }
    /// A negative amount may take the balance below 0.
    static void AddResource(int resourceId, int addNum);
    /// Stops at 0. Spent Yurbels count for the room tasks only at the end of the task that they paid for.
    static void ReduceResource(int resourceId, int reduceNum);

    static int GetResource(ResourceType type) { return GetResource(static_cast<int>(type)); }
    static void AddResource(ResourceType type, int addNum) { AddResource(static_cast<int>(type), addNum); }
    static void ReduceResource(ResourceType type, int reduceNum) { ReduceResource(static_cast<int>(type), reduceNum); }

    /// The server second from which the next power point is counted.
    static int64_t PrePowerRecoveryTime() { return Data().prePowerRecoveryTime; }
    static void SetPrePowerRecoveryTime(int64_t time) { Data().prePowerRecoveryTime = time; }
    /// Seconds until the next power point. Not saved.
    static int64_t LeftPowerRecoveryTime() { return Data().leftPowerRecoveryTime; }
    static void SetLeftPowerRecoveryTime(int64_t seconds) { Data().leftPowerRecoveryTime = seconds; }
    /// Seconds of unlimited power left.
    static int64_t UnLimitPowerTime() { return Data().unLimitPowerTime; }
    static void SetUnLimitPowerTime(int64_t seconds) { Data().unLimitPowerTime = seconds; }
    /// The server second at which unlimited power was last started or resumed; 0 without it.
    static int64_t UnLimitPowerStartTime() { return Data().unLimitPowerStartTime; }
    static void SetUnLimitPowerStartTime(int64_t time) { Data().unLimitPowerStartTime = time; }
    static int PowerADPlayTimes() { return Data().powerADPlayTimes; }
    static void SetPowerADPlayTimes(int times) { Data().powerADPlayTimes = times; }

private:
    struct State {
        ResourceMap _playerResourceDict;
        int64_t prePowerRecoveryTime = 0;
        int64_t leftPowerRecoveryTime = 0;
        int64_t unLimitPowerTime = 0;
        int64_t unLimitPowerStartTime = 0;
        int powerADPlayTimes = 0;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game
