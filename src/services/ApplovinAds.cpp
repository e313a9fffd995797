/*
 * Drives the rewarded ad service as a cycle of loading, showing and loading again. A usable start
 * connects the handlers and loads the first ad; hiding an ad or failing to display it loads the
 * next, and a failed load starts a timer that tries again. `PlayAds` stores the ad type that the
 * later reports carry, so it is the latest request that they name. The reward is matched by the
 * request number instead.
 */
#include "services/ApplovinAds.h"

#include <algorithm>

#include "core/events/EventCenter.h"
#include "core/services/FirebasePoint.h"
#include "core/time/TimeHelper.h"
#include "core/ui/CommonMethods.h"
#include "engine/base/Guard.h"
#include "engine/io/Settings.h"
#include "engine/services/Reporting.h"

namespace Game {
namespace {

constexpr int NoAdTip = 7010231;
constexpr int RetryStep = 2;

}  // namespace

void ApplovinAds::Init() {
    adUnitId = Settings::Get("ads.unit");
    const RewardedAds::Options options{.key = Settings::Get("ads.key"), .isAgeRestricted = false};
    Service<RewardedAds>().Initialise(options).Then(Bind(this, &ApplovinAds::OnInitialised));
}

void ApplovinAds::OnInitialised(bool usable) {
    if (!usable) return;
    isInitialised_ = true;
    RewardedAds& ads = Service<RewardedAds>();
    ads.loaded.AddOnce(Bind(this, &ApplovinAds::OnLoaded));
    ads.loadFailed.AddOnce(Bind(this, &ApplovinAds::OnLoadFailed));
    ads.displayed.AddOnce(Bind(this, &ApplovinAds::OnDisplayed));
    ads.clicked.AddOnce(Bind(this, &ApplovinAds::OnClicked));
    ads.revenuePaid.AddOnce(Bind(this, &ApplovinAds::OnRevenuePaid));
    ads.hidden.AddOnce(Bind(this, &ApplovinAds::OnHidden));
    ads.displayFailed.AddOnce(Bind(this, &ApplovinAds::OnDisplayFailed));
    ads.rewarded.AddOnce(Bind(this, &ApplovinAds::OnRewarded));
    LoadRewardedAd();
    if (isDebuggerWanted_) openAdDebugger();
}

void ApplovinAds::PlayAds(int request, int adTypeID, int successOrder, int adAllUerOrder) {
    _currentADtype = adTypeID;
    if (!ClickAdsOpenDown) return;
    FirebasePoint::ADClickShowAds(adTypeID);
    adSpace = std::to_string(adTypeID);
    adSuccessOrder = std::to_string(successOrder);
    adsAllUerOrder = std::to_string(adAllUerOrder);
    // The number given here comes back as `ad.request` in `OnRewarded`, which ties a late reward
    // to its own request.
    if (Service<RewardedAds>().IsReady(adUnitId)) return Service<RewardedAds>().Show(adUnitId, request);

    // A listener that asks again is not answered, and one that throws must not end the ads for good.
    ClickAdsOpenDown = false;
    Guard([adTypeID] {
        CommonMethods::ShowMiddleTips(NoAdTip);
        Raise(GameEventType::AD_ADShowResultFail, adTypeID);
    });
    ClickAdsOpenDown = true;
}

void ApplovinAds::LoadRewardedAd() {
    // A load begun for another reason replaces the waiting retry, so the timer does not start a
    // second one.
    CancelTimer();
    Service<RewardedAds>().Load(adUnitId);
}

void ApplovinAds::CancelTimer() {
    // 0 means that no timer is pending. The handle is cleared as it is read, so a repeated call
    // does nothing.
    if (_timer != 0) TimeHelper::CancelTimer(std::exchange(_timer, 0));
}

void ApplovinAds::openAdDebugger() {
    // Before the service is ready this only notes the wish. `OnInitialised` then calls again,
    // which clears the note and opens the screen.
    isDebuggerWanted_ = !isInitialised_;
    if (isInitialised_) Service<RewardedAds>().OpenDebugScreen();
}

void ApplovinAds::OnLoaded(const Ad&) {
    retryAttempt = 0;
    CancelTimer();
}

void ApplovinAds::OnLoadFailed(const Ad&, int code) {
    FirebasePoint::LoadAdsFail(adSpace, code, "0");
    // The wait grows by two seconds with each failure in a row: 2, 4, 6 and so on, reaching 32 at
    // the sixteenth and staying there. A successful load sets it back to 0.
    retryAttempt = std::min(retryAttempt + RetryStep, Max_RetryDuring);
    CancelTimer();
    _timer = TimeHelper::AddRealTimer(Bind(this, &ApplovinAds::LoadRewardedAd), retryAttempt, TimeUnit::Second, 1);
}

void ApplovinAds::OnDisplayed(const Ad& ad) {
    FirebasePoint::DisplayAdsOK(adSpace, ad.network);
}

void ApplovinAds::OnClicked(const Ad& ad) {
    FirebasePoint::ClickAdsLink(adSpace, ad.network);
}

void ApplovinAds::OnRevenuePaid(const Ad& ad) {
    FirebasePoint::ShowAdsSuccessful(adSpace, ad.network, ad.revenue);
    Service<Attribution>().TrackAdRevenue(
        {.amount = ad.revenue, .currency = "USD", .network = ad.network, .unit = ad.unit, .placement = ad.placement});
}

void ApplovinAds::OnHidden(const Ad& ad) {
    FirebasePoint::HideAds(adSpace, ad.network);
    LoadRewardedAd();
}

void ApplovinAds::OnDisplayFailed(const Ad& ad, int code) {
    FirebasePoint::DisplayAdsFail(adSpace, code, ad.network);
    LoadRewardedAd();
    Raise(GameEventType::AD_ADShowResultFail, _currentADtype);
}

void ApplovinAds::OnRewarded(const Ad& ad) {
    FirebasePoint::RewardedAdloandingSuccessful(adSpace, ad.network);
    // Stored before the event, because its listeners learn from `RewardedRequest` whose reward
    // this is.
    rewardedRequest_ = ad.request;
    Raise(GameEventType::AD_ADShowResultSucess);
}

}  // namespace Game
