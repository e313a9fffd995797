#pragma once

/// What `UICommon_CloseWindowPanel` calls the windows whose closing others wait for: each by the name of its view.
namespace Game::ClosedWindows {

inline constexpr const char* Alert = "EnergyAlertWindow";
inline constexpr const char* AssetsExchange = "AssetExchangeWindow";
inline constexpr const char* Avatar = "AvatarWindow";
inline constexpr const char* BindPhone = "BindPhoneWindow";
inline constexpr const char* ClothesGet = "ClothesGetWindow";
inline constexpr const char* ContactService = "ContactServiceWindow";
inline constexpr const char* ExchangeCode = "ExchangeCodeWindow";
inline constexpr const char* FreeVoucher = "FreeVoucherWindow";
inline constexpr const char* FurnishReward = "FurnishRewardWindow";
inline constexpr const char* MessageBox = "MessageTipsPanel";
inline constexpr const char* PlantIntro = "PlantIntroWindow";
inline constexpr const char* Reward = "RewardWindow";
inline constexpr const char* Settings = "SettingsWindow";
inline constexpr const char* UserAssets = "UserAssetsInfoWindow";

}  // namespace Game::ClosedWindows
