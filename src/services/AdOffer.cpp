#include "services/AdOffer.h"

#include "core/events/Subscriptions.h"
#include "engine/base/Scope.h"
#include "engine/ui/Controller.h"

namespace Game {

AdOffer::AdOffer(ADType type) {
    const auto keep = [&](const std::shared_ptr<ADItem>& item) {
        if (item && item->Type() == type) _adItem = item;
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

}  // namespace Game
