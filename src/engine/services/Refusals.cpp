// What the services answer while they are off.

#include "engine/base/Console.h"
#include "engine/base/Inbox.h"
#include "engine/services/PlatformServices.h"
#include "engine/services/Purchases.h"
#include "engine/services/RewardedAds.h"

namespace Engine {
namespace {

template <class... Args>
void NotifyLater(const OutsideService& service, const HandlerList<Args...>& notice, Args... args) {
    Inbox::Instance().Post(Bind(&service, [&notice, args...] { notice.Call(args...); }));
}

}  // namespace

void Purchases::Initialise(const std::vector<std::string>&) {
    NotifyLater(*this, initialiseFailed, StartFailure::PurchasingUnavailable);
}

void Purchases::Buy(const std::string& productId) {
    NotifyLater(*this, notBought, productId, Refusal::PurchasingUnavailable);
}

void RewardedAds::Load(const std::string& unit) {
    NotifyLater(*this, loadFailed, Ad{.unit = unit}, OffCode);
}

void RewardedAds::Show(const std::string& unit) {
    NotifyLater(*this, displayFailed, Ad{.unit = unit}, OffCode);
}

void StorePage::Open() {
    Console::Log("This build has no store page");
}

void InstallReferrer::Ask() {
    NotifyLater(*this, answered, std::string());
}

}  // namespace Engine
