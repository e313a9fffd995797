/*
 * Finds one place's ad item through the proxy and holds a share of it, so the button and the
 * counter are drawn from the live quota. Without a proxy or an item the offer stays empty: the
 * button goes grey and the counter is hidden.
 */
#include "services/AdOffer.h"

#include "core/module/Facade.h"
#include "core/ui/RequireChild.h"
#include "engine/ui/Controller.h"
#include "engine/ui/Text.h"
#include "services/ADProxy.h"

namespace Game {

AdOffer::AdOffer(ADType type, Delegate<> redraw) {
    const auto ads = MediatorFacadeHelper::GetProxy<ADProxy>(ADProxy::NAME);
    const auto item = ads ? ads->GetADInfo(type) : nullptr;
    if (item) item->OnRenewed(std::move(redraw));
    _adItem = item;
}

void AdOffer::ShowOn(UI::Button& button, std::string_view controller, bool isAllowed) const {
    // A used-up quota greys the button even when the caller allows the ad.
    const bool isOffered = isAllowed && HasViewsLeft();
    button.GetController(controller)->SetPage(isOffered ? 0 : 1);
    button.SetEnabled(isOffered);
}

void AdOffer::ShowViewsOn(const Ref<UI::Button>& button) const {
    const bool hasQuota = _adItem && !_adItem->bUnlimitedTime();
    const auto count = RequireChild<UI::Text>(button, "m_count");
    RequireChild(button, "pill")->SetVisible(hasQuota);
    count->SetVisible(hasQuota);
    if (hasQuota) count->Format(_adItem->Times(), _adItem->MaxTimes());
}

}  // namespace Game
