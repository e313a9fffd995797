#pragma once

#include <string>

namespace Game {

/// The game's analytics vocabulary: one function for each event, so that names and parameters stand in one place.
/// It keeps no state; while the analytics service is off, nothing comes of a call.
struct FirebasePoint {
    // Login and identity; `device` is the device type text.
    static void GameInit();
    static void UserLogin(const std::string& device);
    static void UserSignUp(const std::string& device);
    static void PlayerSetUserID(const std::string& userID);
    static void SetCampaignId(const std::string& msg);
    static void CampaignIdIsNull();

    // Rewards
    static void ReceiveRewardClothes(const std::string& rewardSource, int rewardId, int rewardValue);

    /// Refreshes the four properties that describe the player: level, power, gold and Yurbel.
    static void SetUserProperty();
};

}  // namespace Game
