/*
 * Fills cards and buttons with the offers that two windows share: a refill at a price, power for
 * an ad and a Yurbel for an ad. The callers own the widgets and pass in what a click should do
 * besides. Nothing is granted here; an ad click raises a request, and its callback follows that
 * request, not the end of the ad.
 */
#include "economy/shortage/Offers.h"

#include "core/ui/CommonMethods.h"
#include "economy/MainViewProxy.h"
#include "engine/ui/Text.h"
#include "services/AdOffer.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game::Offers {
namespace {

constexpr int ExchangeText = 7010032;
constexpr int RefillText = 7010227;
constexpr int WatchAdText = 7010152;
constexpr int BackTomorrowText = 7010232;

void WatchAd(ADType type, ResourceType resource, const Delegate<>& then) {
    Raise(GameEventType::Ad_StartToWatchADs, type, static_cast<int>(resource));
    then();
}

}  // namespace

void ShowRefill(AssetsAcquireItem& card, Delegate<> action) {
    const auto balances = MainViewProxy::Find();
    const ResourceType currency = balances->PowerCostType();
    card.SetData({._acquireName = CommonMethods::ClientString(ExchangeText),
                  ._resName = "res_powerAll",
                  ._nbrStr = CommonMethods::ClientString(RefillText),
                  .isUnlocked = balances->CanPayRefill(),
                  .pays = true,
                  .action = std::move(action)});
    // Has to come after SetData, whose redraw would put the button back on its title page.
    card.SetButton(FairyItemBase::GetCommonResIcon(currency), balances->PowerCost());
}

void ShowPowerAd(AssetsAcquireItem& card) {
    const AdOffer ad(ADType::RewardPower);
    // The amount is the second entry of the ad's numbers. With fewer than two entries the card is
    // locked, and its count of 0 hides the number.
    const bool isOffered = ad && ad->ADCfgParamNum().size() > 1;
    card.SetData({._resName = "res_power_big",
                  ._exchangeCount = isOffered ? ad->ADCfgParamNum()[1] : 0,
                  ._isAdExchange = true,
                  .isUnlocked = isOffered,
                  .action = Bind(&WatchAd, ADType::RewardPower, ResourceType::Power, Delegate<>())});
    card.SetButton(AssetsAcquireItem::IconRootPath + std::string("ad_icon"),
                   Format("{0}/{1}", PlayerResourceInfo::PowerADPlayTimes(), ad ? ad->AdPremise() : 0));
}

void ShowYurbelAd(const Ref<UI::Button>& button, Delegate<> onWatch) {
    // The callback runs this function again for the same button. It captures by value, because the
    // parameters are gone by then.
    const AdOffer ad(ADType::RewardYurbel, Bind(button, [=] { ShowYurbelAd(button, onWatch); }));
    const bool isOffered = ad.HasViewsLeft();
    button->SetTouchable(isOffered);
    button->GetController("button")->SetPage(isOffered ? "up" : "disabled");
    button->SetTitle(CommonMethods::ClientString(isOffered ? WatchAdText : BackTomorrowText));
    button->OnClick().Set(Bind(&WatchAd, ADType::RewardYurbel, ResourceType::Yurbel, onWatch));
    ad.ShowViewsOn(button);
}

}  // namespace Game::Offers
