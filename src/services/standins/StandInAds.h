#pragma once

#include "core/Prelude.h"
#include "engine/services/RewardedAds.h"

namespace Game {

class AdCard;

/// The desktop's rewarded ads: a load succeeds at once, unless the setting "ads.standin" is "fail", and the ad is the
/// `AdCard`. It earns no revenue.
class StandInAds final : public RewardedAds {
public:
    static constexpr const char* Network = "stand-in";
    /// The error codes: a load that was told to fail, and a `Show` without a loaded ad.
    static constexpr int NoFillCode = 1;
    static constexpr int NotReadyCode = 2;

    Operation<bool> Initialise(const Options&) override { return Operation<bool>::Answering(true); }
    void Load(const std::string& unit) override;
    bool IsReady(const std::string& unit) const override;
    void Show(const std::string& unit, int request) override;
    void OpenDebugScreen() override;

private:
    void OnWatched(const Ad& ad);
    void OnCardGone(const Ad& ad);

    bool isLoaded_ = false;
    Ref<AdCard> card_;
};

}  // namespace Game
