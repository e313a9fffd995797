#include "services/ApplovinAds.h"

#include "engine/io/Settings.h"
#include "engine/services/RewardedAds.h"

namespace Game {

void ApplovinAds::Init() {
    const RewardedAds::Options options{.key = Settings::Get("ads.key"), .isAgeRestricted = false};
    adUnitId = Settings::Get("ads.unit");
    if (options.key.empty() || adUnitId.empty()) return;
    Service<RewardedAds>().Initialise(options).Then(Bind(this, &ApplovinAds::OnInitialised));
}

void ApplovinAds::OnInitialised(bool usable) {
    if (usable) LoadRewardedAd();
}

void ApplovinAds::LoadRewardedAd() {
    Service<RewardedAds>().Load(adUnitId);
}

}  // namespace Game
