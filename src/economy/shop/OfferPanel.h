#pragma once

#include <vector>

#include "core/events/Subscriptions.h"
#include "economy/shop/ShopPanel.h"
#include "engine/ui/Text.h"

namespace Game {

/// The panel of an offer that ends: the gift bag or a raffle. It lies over the main view like a window, shows pieces of
/// clothing and counts the minutes down.
class OfferPanel : public ShopPanel {
public:
    void AddEventListener() override;
    void RemoveEventListener() override;
    void GetUIElement() override;
    void OnDestoryView() override;

protected:
    /// `content` names the component that holds the parts.
    OfferPanel(const char* name, const char* content) : ShopPanel(name), content_(content) {}

    template <class T = UI::Widget>
    Ref<T> Part(std::string_view name) const {
        return RequireChild<T>(Child<UI::Component>(content_), name);
    }
    /// The mask beside the content and the content's close button close the panel from now on.
    void AllowClosing(std::string_view mask);
    /// Gives each of so many numbered labels its piece's name and picture, and hides one that has none.
    void ShowPieces(std::string_view labelPrefix, int labels, const std::vector<int>& clothesIds) const;
    /// Writes the time into that text, after `lead`. It replaces the countdown that runs.
    void RefrenshSpecialCD(std::string_view text, int seconds, std::string lead = {});

    Subscriptions subscriptions_;

private:
    void LeftTimeFormat() const;
    void OnCDTimeUpdate();
    void StopCountdown();

    const char* content_;
    Ref<UI::Text> _cdLabel;
    std::string lead_;
    int _leftSeconds = 0;
    double endsAt_ = 0;  ///< on the device clock
    int _cdTimer = 0;
};

}  // namespace Game
