/*
 * Installs local implementations for the outside services that a desktop still lacks, one
 * interface at a time.
 */
#include "services/StandIns.h"

#include "engine/io/Device.h"
#include "services/standins/DesktopServices.h"
#include "services/standins/RecordedReporting.h"
#include "services/standins/StandInAds.h"
#include "services/standins/TestPurchases.h"

namespace Game {
namespace {

template <class Interface, class StandIn>
void InstallUnlessTaken() {
    // A service that is already there keeps its place, so whatever is to take precedence must be
    // installed earlier. A second call changes nothing.
    if (!IsServiceInstalled<Interface>()) InstallService<Interface, StandIn>();
}

}  // namespace

void InstallStandIns() {
    const Platform platform = Device::GetPlatform();
    // Phones leave before the first installation, so there a missing service stays missing.
    if (platform == Platform::Android || platform == Platform::IPhone) return;
    InstallUnlessTaken<RewardedAds, StandInAds>();
    InstallUnlessTaken<Purchases, TestPurchases>();
    InstallUnlessTaken<Analytics, RecordedAnalytics>();
    InstallUnlessTaken<Attribution, RecordedAttribution>();
    InstallUnlessTaken<Social, RecordedSocial>();
    InstallUnlessTaken<HelpDesk, DesktopHelpDesk>();
    InstallUnlessTaken<Notifications, DesktopNotifications>();
    InstallUnlessTaken<StorePage, DesktopStorePage>();
}

}  // namespace Game
