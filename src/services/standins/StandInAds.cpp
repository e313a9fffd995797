/*
 * Plays a rewarded ad without a network: a load sets a flag, `Show` spends it on one card, and
 * every outcome is reported through `NotifyLater`. A full view reports displayed, rewarded and
 * hidden in that order; closing early leaves out rewarded.
 */
#include "services/standins/StandInAds.h"

#include "engine/base/Console.h"
#include "engine/io/Settings.h"
#include "engine/services/NotifyLater.h"
#include "services/standins/AdCard.h"

namespace Game {

void StandInAds::Load(const std::string& unit) {
    const Ad ad{.unit = unit, .network = Network};
    isLoaded_ = Settings::Get("ads.standin") != "fail";
    isLoaded_ ? NotifyLater(*this, loaded, ad) : NotifyLater(*this, loadFailed, ad, NoFillCode);
}

bool StandInAds::IsReady(const std::string&) const {
    return isLoaded_ && !card_;
}

void StandInAds::Show(const std::string& unit, int request) {
    const Ad ad{.unit = unit, .network = Network, .request = request};
    if (!IsReady(unit)) return NotifyLater(*this, displayFailed, ad, NotReadyCode);
    // One load pays for one `Show`, even if the card then turns out to have no content.
    isLoaded_ = false;
    card_ = UI::Make<AdCard>(Bind(this, &StandInAds::OnWatched, ad));
    if (!card_->Content()) {
        card_->Dispose();
        return NotifyLater(*this, displayFailed, ad, NotReadyCode);
    }
    NotifyLater(*this, displayed, ad);
    // Leaving the stage covers both ends, the countdown and the close button, so hidden is
    // reported from one place.
    card_->RemovedFromStage().Add(Bind(this, &StandInAds::OnCardGone, ad));
    card_->Show();
}

void StandInAds::OnWatched(const Ad& ad) {
    NotifyLater(*this, rewarded, ad);
}

void StandInAds::OnCardGone(const Ad& ad) {
    if (card_) card_->Dispose();
    NotifyLater(*this, hidden, ad);
}

void StandInAds::OpenDebugScreen() {
    Console::Log("The ads are a stand-in without networks; {}", isLoaded_ ? "one is loaded" : "none is loaded");
}

}  // namespace Game
