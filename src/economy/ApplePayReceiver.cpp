#include "economy/ApplePayReceiver.h"

#include "core/services/FirebasePoint.h"
#include "core/services/ReportingStartup.h"
#include "engine/services/PlatformServices.h"

namespace Game {

void ApplePayReceiver::OnCreated() {
    Service<InstallReferrer>().answered.Add(Bind(this, &ApplePayReceiver::GoogleGetCampaignGroupId));
}

void ApplePayReceiver::OnPause(bool paused) {
    if (!paused) ReportingStartup::ActivateSocial();
}

void ApplePayReceiver::GoogleGetCampaignGroupId(const std::string& campaignId) {
    if (campaignId.empty()) {
        FirebasePoint::CampaignIdIsNull();
    } else {
        FirebasePoint::SetCampaignId(campaignId);
    }
}

}  // namespace Game
