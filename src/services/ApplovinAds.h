#pragma once

#include <string>

#include "core/Singleton.h"

namespace Game {

/// The game's one contact with the service for rewarded ads. It lasts for the run; without the settings "ads.key" and
/// "ads.unit" it stays off and loads nothing.
class ApplovinAds : public Singleton<ApplovinAds> {
public:
    /// Starts the service, and loads the first ad when that is ready.
    void Init();
    void LoadRewardedAd();

private:
    void OnInitialised(bool usable);

    std::string adUnitId;
};

}  // namespace Game
