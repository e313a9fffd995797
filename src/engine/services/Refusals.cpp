// What the services answer while they are off.

#include "engine/base/Console.h"
#include "engine/services/NotifyLater.h"
#include "engine/services/PlatformServices.h"
#include "engine/services/Purchases.h"
#include "engine/services/RewardedAds.h"

namespace Engine {

// The caller gets its refusal after this call has returned, so handlers added right after it still
// hear it.
void Purchases::Initialise(const std::vector<std::string>&) {
    NotifyLater(*this, initialiseFailed, StartFailure::PurchasingUnavailable);
}

void Purchases::Buy(const std::string& productId) {
    NotifyLater(*this, notBought, productId, Refusal::PurchasingUnavailable);
}

void RewardedAds::Load(const std::string& unit) {
    NotifyLater(*this, loadFailed, Ad{.unit = unit}, OffCode);
}

// `request` goes back with the refusal, so the caller can tell which `Show` failed.
void RewardedAds::Show(const std::string& unit, int request) {
    NotifyLater(*this, displayFailed, Ad{.unit = unit, .request = request}, OffCode);
}

void StorePage::Open() {
    Console::Log("This build has no store page");
}

void InstallReferrer::Ask() {
    // Must be a `std::string`: `NotifyLater` deduces its types from the list and the argument
    // alike, and a plain literal would not match.
    NotifyLater(*this, answered, std::string());
}

}  // namespace Engine
