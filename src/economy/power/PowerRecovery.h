#pragma once

#include <cstdint>

#include "core/Prelude.h"
#include "core/types/ResourceType.h"
#include "engine/base/Delegate.h"

namespace Game {

/// The power system's row of the stuff table.
struct PowerTerms {
    /// From a faulty row, with a console line: what keeps the game playable, and no refill to pay for.
    static PowerTerms Read();

    int limit = 1;
    int interval = 1;
    ResourceType refillCurrency = ResourceType::Gold;
    int refillPrice = 0;
    bool offersRefill = false;
};

/// Brings power back, a point for each interval, while it is below the limit. The truth is the saved start of the
/// running interval, which only ever moves on by whole intervals; the countdown shows it between two readings of the
/// server's time. `MainViewProxy` owns it.
class PowerRecovery : public Object {
public:
    /// `grant` books points of power.
    PowerRecovery(PowerTerms terms, Delegate<int> grant) : _powerConfig(terms), grant_(std::move(grant)) {}

    const PowerTerms& Terms() const { return _powerConfig; }

    /// Starts or ends the countdown when the balance has crossed the limit.
    void OnPowerChanged(int before);
    /// With a fresh server time: grants what has been earned meanwhile, and sets the countdown right.
    void PerCheckPower();
    /// Until the next `PerCheckPower`.
    void Suspend();

private:
    int Missing() const;
    /// `timeOffset` seconds of the interval have passed; with `upDatePer` it starts now. At the limit there is none.
    void CheckPower(std::int64_t timeOffset, bool upDatePer, bool syncData);
    void RefreshPowerTimeBySec();
    void Recover(std::int64_t intervals, std::int64_t timeOffset);

    PowerTerms _powerConfig;
    Delegate<int> grant_;
    int _checkPowerTimerId = 0;
};

}  // namespace Game
