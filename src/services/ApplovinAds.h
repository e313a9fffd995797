#pragma once

#include <string>

#include "core/Singleton.h"
#include "engine/services/RewardedAds.h"

namespace Game {

/// The game's one contact with the service for rewarded ads, for the run. It keeps one ad loaded, reports each step of
/// an ad's life, and tells the `ADProxy` by `AD_ADShowResultSucess` or `AD_ADShowResultFail` what came of a request.
class ApplovinAds : public Singleton<ApplovinAds> {
public:
    /// The longest wait, in seconds, before a load that failed is tried again.
    static constexpr int Max_RetryDuring = 32;

    /// Starts the service with the settings "ads.key" and "ads.unit", and loads the first ad when it is ready.
    void Init();
    /// Shows the loaded ad; without one, a tip and the failure.
    void PlayAds(int request, int adTypeID, int successOrder, int adAllUerOrder);
    /// Whose ad has earned the reward that `AD_ADShowResultSucess` tells of. It need not be the latest.
    int RewardedRequest() const { return rewardedRequest_; }
    void LoadRewardedAd();
    void CancelTimer();
    /// At once, or as soon as the service is ready.
    void openAdDebugger();

private:
    using Ad = RewardedAds::Ad;

    void OnInitialised(bool usable);
    void OnLoaded(const Ad& ad);
    void OnLoadFailed(const Ad& ad, int code);
    void OnDisplayed(const Ad& ad);
    void OnClicked(const Ad& ad);
    void OnRevenuePaid(const Ad& ad);
    void OnHidden(const Ad& ad);
    void OnDisplayFailed(const Ad& ad, int code);
    void OnRewarded(const Ad& ad);

    std::string adUnitId;
    int retryAttempt = 0;  ///< the present wait in seconds
    int _timer = 0;
    int _currentADtype = 0;
    int rewardedRequest_ = 0;
    /// The latest request: its type, which every report carries, and the views used today, there and in all places.
    std::string adSpace, adSuccessOrder, adsAllUerOrder;
    bool ClickAdsOpenDown = true;  ///< false while a request is being answered
    bool isInitialised_ = false;
    bool isDebuggerWanted_ = false;
};

}  // namespace Game
