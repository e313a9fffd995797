#pragma once

#include "core/Singleton.h"

namespace Game {

/// What a subscription adds to a purchase for gold; one for the run. The game sells none and activates none that it
/// finds in a save, so these are the answers for a player without one.
class VipManager : public Singleton<VipManager> {
public:
    /// The factor for every count.
    float FirstChargeAddation() const { return 1; }
    /// Uses that bonus up.
    void ReduceFirstChargeTimes(int /*times*/) {}
};

}  // namespace Game
