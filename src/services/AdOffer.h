#pragma once

#include <memory>
#include <string_view>

#include "engine/ui/Button.h"
#include "services/ADItem.h"

namespace Game {

/// The ad that a panel offers. It shares the module's item, so it follows the views as they are used.
class AdOffer {
public:
    AdOffer() = default;
    /// `redraw` is called once, at the midnight that brings the views back: it shows a new offer.
    explicit AdOffer(ADType type, Engine::Delegate<> redraw = {});

    /// False before the game has been entered, and for a place without a sound row.
    explicit operator bool() const { return _adItem != nullptr; }
    const ADItem* operator->() const { return _adItem.get(); }
    bool HasViewsLeft() const { return _adItem && _adItem->HasViewsLeft(); }

    /// Enables the button or greys it, and turns its controller to the first page or to the second.
    void ShowOn(Engine::UI::Button& button, std::string_view controller, bool isAllowed = true) const;
    /// For an "AdButtonCounted": the views that are left of the day's, or nothing for an ad without a limit.
    void ShowViewsOn(const Engine::Ref<Engine::UI::Button>& button) const;

private:
    std::shared_ptr<const ADItem> _adItem;
};

}  // namespace Game
