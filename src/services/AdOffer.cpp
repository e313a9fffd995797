#include "services/AdOffer.h"

#include "core/events/Subscriptions.h"
#include "core/ui/RequireChild.h"
#include "engine/base/Scope.h"
#include "engine/ui/Controller.h"
#include "engine/ui/Text.h"

namespace Game {

AdOffer::AdOffer(ADType type, Delegate<> redraw) {
    const auto keep = [&](const std::shared_ptr<ADItem>& item) {
        if (!item || item->Type() != type) return;
        item->OnRenewed(redraw);
        _adItem = item;
    };
    Scope asking;
    Subscriptions subscriptions;
    subscriptions.Add(GameEventType::AD_UpdateADInfo, Bind(asking, keep));
    Raise(GameEventType::AD_GetADData, type);
    subscriptions.RemoveAll();
}

void AdOffer::ShowOn(UI::Button& button, std::string_view controller, bool isAllowed) const {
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
