/*
 * Hands the PopupManager a maker for each kind of economy popup. A maker builds its window and
 * wraps it in a Popup, along with a call that fills the window and a teardown where these are
 * needed. Registering builds no window: the arguments of a maker are those of one request.
 */
#include "economy/EconomyPopups.h"

#include "core/ui/MakeWindow.h"
#include "core/ui/PopupManager.h"
#include "economy/mail/ExchangeCodeWindow.h"
#include "economy/reward/GivePowerWindow.h"
#include "economy/reward/RewardWindow.h"
#include "economy/shortage/AssetsExchagneWindow.h"
#include "economy/shortage/CommonBuyPropWindow.h"
#include "economy/shortage/DiamondAlertWindow.h"
#include "economy/shortage/PowerAlertWindow.h"
#include "economy/shortage/UserAssetsInfoWindow.h"

namespace Game {

void SupplyEconomyPopups() {
    PopupManager& popups = PopupManager::Instance();
    // The show type is needed to construct the window, while the rest goes in through SetData. The
    // [=] copies items, boxStart and onClose, though two of them arrive as references, so the call
    // still has its data after the maker has returned.
    popups.SetMaker(Popups::Reward, [](const std::vector<RewardItem>& items, RewardShowType showType, Vec3 boxStart,
                                       const Delegate<>& onClose) {
        const auto window = MakeWindow<RewardWindow>(showType);
        return Popup{window, Bind(window, [=] { window->SetData(items, boxStart, onClose); }),
                     Bind(window, &RewardWindow::OnDestroy)};
    });
    popups.SetMaker(Popups::GivePower, [](int taskId) { return Popup{MakeWindow<GivePowerWindow>(taskId)}; });
    popups.SetMaker(Popups::UserAssets, [](ResourceType type) {
        // The type goes into the constructor, so there is no filling call; the named initialisers
        // leave that member at its default.
        const auto window = MakeWindow<UserAssetsInfoWindow>(type);
        return Popup{.window = window, .teardown = Bind(window, &UserAssetsInfoWindow::OnDestroy)};
    });
    popups.SetMaker(Popups::PowerAlert, [](ResourceType type) {
        const auto window = MakeWindow<PowerAlertWindow>();
        return Popup{window, Bind(window, &PowerAlertWindow::SetWindowData, type),
                     Bind(window, &PowerAlertWindow::OnDestroy)};
    });
    popups.SetMaker(Popups::DiamondAlert, [](OpenAlertWindowType openType) {
        const auto window = MakeWindow<DiamondAlertWindow>(openType);
        return Popup{.window = window, .teardown = Bind(window, &DiamondAlertWindow::OnDestroy)};
    });
    popups.SetMaker(Popups::BuyProp, [](int id, int num) {
        // The id and num are bound now and reach SetWindowData when the Popup's call runs.
        const auto window = MakeWindow<CommonBuyPropWindow>();
        return Popup{window, Bind(window, &CommonBuyPropWindow::SetWindowData, id, num),
                     Bind(window, &CommonBuyPropWindow::OnDestroy)};
    });
    popups.SetMaker(Popups::ExchangeCode, [] {
        const auto window = MakeWindow<ExchangeCodeWindow>();
        return Popup{.window = window, .teardown = Bind(window, &ExchangeCodeWindow::OnDestroy)};
    });
    popups.SetMaker(Popups::AssetsExchange,
                    [](ResourceType type) { return Popup{MakeWindow<AssetsExchagneWindow>(type)}; });
}

}  // namespace Game
