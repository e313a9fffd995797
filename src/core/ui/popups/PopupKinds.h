#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "core/Prelude.h"
#include "core/types/ClothesTypes.h"
#include "core/types/ResourceType.h"
#include "core/types/RewardItem.h"
#include "core/types/ShopTypes.h"
#include "core/ui/popups/ClosedWindows.h"
#include "engine/base/Delegate.h"
#include "engine/base/Math.h"

namespace Game {

struct BrandConfig;
struct RoomstoreConfig;

enum class PopupStep {
    None,
    Secondary,  ///< becomes `PopupManager::SecondaryPopupWindow`
    Modal,
    Centre,
    FullSize,
    SetData,
    Show,
    ShowAsPopup,  ///< a touch outside hides it
    ToFront,
};

/// How one kind of popup is opened. Each kind has one slot.
struct PopupRule {
    const char* name;
    std::array<PopupStep, 5> steps;
    /// The manager raises `UICommon_CloseWindowPanel` with the name; other windows do that themselves, if at all.
    bool reportsClose = false;
};

/// A kind with the arguments of its request, which its maker gets.
template <class... Args>
struct PopupKind : PopupRule {};

/// Every kind of popup that `PopupManager` opens.
namespace Popups {

using enum PopupStep;

/// Title id, text, has a cancel button, on confirm, on cancel, the good that is bought, whether its "OK" pays.
inline constexpr PopupKind<int, std::string, bool, Delegate<>, Delegate<>, std::shared_ptr<const RoomstoreConfig>, bool>
    MessageBox{{"MessageBoxWindow", {Secondary, Modal, Centre, Show, SetData}}};
/// Text, seconds to stay. The tip shows itself as it takes its data.
inline constexpr PopupKind<std::string, float> MiddleTip{{"MiddleAlertTip", {SetData, ToFront}}};

inline constexpr PopupKind<> Settings{{"SettingsWindow", {Modal, Centre, ShowAsPopup}}};
inline constexpr PopupKind<> SetLanguage{{"SetLanguageWindow", {Modal, Centre, ShowAsPopup}}};
inline constexpr PopupKind<> BindPhone{{"BindPhoneWindow", {SetData, Modal, Centre, ShowAsPopup, Secondary}}};
inline constexpr PopupKind<> ContactService{{"ContactServiceWindow", {Modal, Centre, ShowAsPopup, Secondary}}};
inline constexpr PopupKind<> ExchangeCode{{"ExchangeCodeWindow", {Secondary, Modal, Centre, ShowAsPopup}}};

inline constexpr PopupKind<ResourceType> PowerAlert{{"PowerAlertWindow", {Show, SetData}}};
inline constexpr PopupKind<OpenAlertWindowType> DiamondAlert{{"DiamondAlertWindow", {Show}}};
inline constexpr PopupKind<ResourceType> UserAssets{{"UserAssetsInfoWindow", {Modal, Centre, ShowAsPopup}}};
inline constexpr PopupKind<ResourceType> AssetsExchange{{"AssetsExchagneWindow", {Modal, Centre, ShowAsPopup}}};
/// Rewards, how to show them, the screen point at which the box starts (zero for none), on close.
inline constexpr PopupKind<std::vector<RewardItem>, RewardShowType, Vec3, Delegate<>> Reward{
    {"RewardWindow", {Modal, SetData, Show, Centre}}};
/// Item id, count.
inline constexpr PopupKind<int, int> BuyProp{{"CommonBuyPropWindow", {Modal, ShowAsPopup, SetData, Centre}}};
/// Task id.
inline constexpr PopupKind<int> GivePower{{"GivePowerWindow", {FullSize, Centre, Show}}};
/// The ids of title, text and button title; on the button.
inline constexpr PopupKind<int, int, int, Delegate<>> IAPAlter{{"IAPAlterWindow", {Modal, Show, Centre, SetData}}};

inline constexpr PopupKind<std::shared_ptr<const BrandConfig>> CollectReward{
    {"ClothesCollectRewarWindow", {Modal, Centre, ShowAsPopup}}};
/// Where it was won, clothes id.
inline constexpr PopupKind<AddClothesWinodwFrom, int> ClothesGet{
    {ClosedWindows::ClothesGet, {Modal, Show, Centre, SetData}, true}};
/// Clothes id.
inline constexpr PopupKind<int> ClothesGetWay{{"ClohtesGetWayWindow", {Modal, Centre, ShowAsPopup}}};

/// A touch closes it, name of the background picture.
inline constexpr PopupKind<bool, std::string> SceneSwitch{{"SceneSwitchLoadingWindow", {Modal, Show, SetData, Centre}}};
inline constexpr PopupKind<> WinStreak{{"WinStreakDescWindow", {Modal, Show, Centre}}};

}  // namespace Popups

}  // namespace Game
