#include "core/services/FirebasePoint.h"

#include "core/Prelude.h"
#include "engine/services/Reporting.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {
namespace {

void Log(const std::string& event, const EventParameters& parameters = {}) {
    Service<Analytics>().LogEvent(event, parameters);
}

void SetProperty(const std::string& name, const std::string& value) {
    Service<Analytics>().SetUserProperty(name, value);
}

std::string Balance(ResourceType type) {
    return std::to_string(PlayerResourceInfo::GetResource(type));
}

}  // namespace

void FirebasePoint::GameInit() {
    Log("game_init");
}

void FirebasePoint::UserLogin(const std::string& device) {
    Log("login", {{"method", device}});
}

void FirebasePoint::UserSignUp(const std::string& device) {
    Log("sign_up", {{"method", device}});
}

void FirebasePoint::PlayerSetUserID(const std::string& userID) {
    Service<Analytics>().SetUserId(userID);
}

void FirebasePoint::SetCampaignId(const std::string& msg) {
    SetProperty("campaign_id", msg);
}

void FirebasePoint::CampaignIdIsNull() {
    SetCampaignId("unknown");
}

void FirebasePoint::ReceiveRewardClothes(const std::string& rewardSource, int rewardId, int rewardValue) {
    Log("player_reward_clothes",
        {{"reward_source", rewardSource}, {"reward_id", std::to_string(rewardId)}, {"reward_value", rewardValue}});
    SetUserProperty();
}

void FirebasePoint::SetUserProperty() {
    SetProperty("player_match_level", std::to_string(PlayerMatchInfo::CurrentLevelId()));
    SetProperty("player_life", Balance(ResourceType::Power));
    SetProperty("player_Gold", Balance(ResourceType::Gold));
    SetProperty("player_yurbel", Balance(ResourceType::Yurbel));
}

}  // namespace Game
