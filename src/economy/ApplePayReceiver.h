#pragma once

#include <string>

#include "core/Prelude.h"
#include "engine/scene/Component.h"

namespace Game {

/// Takes what the platform tells the game by itself. It sits on the entry object, and so lasts for the run.
class ApplePayReceiver : public Component {
public:
    /// The pay plug-in's result, as JSON.
    void ApplePayBack(const std::string& json);
    /// Tells the social network of a purchase, by the `idProduct` of its row in the Shop table.
    void FBSDKPay(const std::string& productId);
    /// Whether the player lets the game add pictures to the device's library.
    void ScreenShotSuccessfulBack(const std::string& message);
    void ScreenShotFailBack(const std::string& message);
    /// The install referrer's answer; empty when the app came through no campaign.
    void GoogleGetCampaignGroupId(const std::string& campaignId);

protected:
    void OnCreated() override;
    void OnPause(bool paused) override;
};

}  // namespace Game
