#pragma once

#include <string>

#include "core/Prelude.h"
#include "engine/scene/Component.h"

namespace Game {

/// Takes what the platform tells the game by itself. It sits on the entry object, and so lasts for the run.
class ApplePayReceiver : public Component {
public:
    /// The install referrer's answer; empty when the app came through no campaign.
    void GoogleGetCampaignGroupId(const std::string& campaignId);

protected:
    void OnCreated() override;
    void OnPause(bool paused) override;
};

}  // namespace Game
