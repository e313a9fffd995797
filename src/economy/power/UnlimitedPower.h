#pragma once

#include "core/Prelude.h"
#include "engine/base/Object.h"

namespace Game {

/// Counts down the time in which levels cost no power. In the store, the start and the time left always add up to the
/// end; time without a start has not begun to run, and does so at the next reading of the server's time. A start that
/// lies ahead tells of a wrong clock, now or then: it stays, so that the end is right again once the clock is, and
/// until then only the countdown takes time off. `MainViewProxy` owns it.
class UnlimitedPower : public Object {
public:
    void OnUseUnLimitPowerItem(int num, int itemId);
    /// With a fresh server time: takes off what has passed meanwhile, and goes on counting.
    void OnLoadSetUnLimitPower();
    /// Until the next `OnLoadSetUnLimitPower`.
    void Suspend();

private:
    void OnUnLimitPowerStart();
    void UnLimitPowerCountDown();

    int _unLimitPowerTimeId = 0;
};

}  // namespace Game
