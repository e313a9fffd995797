#pragma once

#include <string>
#include <vector>

#include "engine/base/HandlerList.h"
#include "engine/base/Operation.h"
#include "engine/services/Service.h"

namespace Engine {

/// Ads that the player watches for a reward. One that is watched to its end gives `displayed`, `rewarded` and
/// `hidden`; one that is closed early gives no `rewarded`.
class RewardedAds : public OutsideService {
public:
    /// The error code of a service that is off.
    static constexpr int OffCode = -1;

    struct Options {
        std::string key;
        bool isAgeRestricted = false;
        std::vector<std::string> dataProcessingOptions;
    };
    struct Ad {
        std::string unit;
        std::string network;
        std::string placement;
        double revenue = 0;  ///< US dollars
        int request = 0;     ///< as it was given to `Show`, in every report of that ad
    };

    HandlerList<Ad> loaded, displayed, clicked, revenuePaid, rewarded, hidden;
    HandlerList<Ad, int> loadFailed, displayFailed;

    /// Answers whether the service can be used.
    virtual Operation<bool> Initialise(const Options&) { return Operation<bool>::Answering(false); }
    virtual void Load(const std::string& unit);
    virtual bool IsReady(const std::string& /*unit*/) const { return false; }
    /// A reward may be reported long after its ad, and after others have been asked for.
    virtual void Show(const std::string& unit, int request);
    virtual void OpenDebugScreen() {}
};

}  // namespace Engine
