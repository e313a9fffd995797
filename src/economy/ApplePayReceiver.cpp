/*
 * Passes answers from the platform's services on to the game. On creation it subscribes to the
 * install referrer and the picture permission, whose answers become analytics calls and events. A
 * purchase answer arrives as JSON and leaves as an event with its fields, while the price of a
 * bought product is looked up in the shop table and logged with the social service.
 */
#include "economy/ApplePayReceiver.h"

#include "core/events/EventCenter.h"
#include "core/services/FirebasePoint.h"
#include "core/services/ReportingStartup.h"
#include "economy/ShopProxy.h"
#include "economy/shop/Goods.h"
#include "engine/base/Console.h"
#include "engine/json/Json.h"
#include "engine/services/PlatformServices.h"
#include "engine/services/Reporting.h"

namespace Game {
namespace {

struct ApplePayBackData {
    std::string product_id;
    int pay_results = 0;  ///< 0 for success
    int iap_or_sub = 0;
    int first_or_repeat_sub = 0;
    FIELDS(ApplePayBackData, product_id, pay_results, iap_or_sub, first_or_repeat_sub)
};

// Any currency other than these two falls back to the row's plain cost.
int PriceIn(std::string_view currency, const ShopConfig& row) {
    if (currency == ShopProxy::HKD) return row.costHKD;
    return currency == ShopProxy::TWD ? row.costTWD : row.cost;
}

}  // namespace

void ApplePayReceiver::OnCreated() {
    Service<InstallReferrer>().answered.Add(Bind(this, &ApplePayReceiver::GoogleGetCampaignGroupId));
    Service<PictureLibrary>().permission.Add(
        Bind(this, [this](bool given) { given ? ScreenShotSuccessfulBack({}) : ScreenShotFailBack({}); }));
}

void ApplePayReceiver::OnPause(bool paused) {
    // Acts only on the return to the foreground.
    if (!paused) ReportingStartup::ActivateSocial();
}

void ApplePayReceiver::ApplePayBack(const std::string& json) {
    // Raised before the checks, so an empty or unreadable answer also ends the wait for the store.
    Raise(GameEventType::UICommon_CloseRequestTipsWindow);
    if (json.empty()) return Console::Error("返回商品信息错误");
    const auto result = Json::Read<ApplePayBackData>(json);
    if (!result) return Console::Error("解析返回数据报错");
    if (result->product_id.empty()) return Console::Error("商品Id为空");
    // Failed payments are passed on as well, so listeners must look at the result before they
    // grant anything.
    Raise(GameEventType::Shop_ApplePayBack, result->product_id, result->pay_results, result->iap_or_sub,
          result->first_or_repeat_sub);
}

void ApplePayReceiver::FBSDKPay(const std::string& productId) {
    const auto row = Goods::OfProduct<ShopCfgManager>(&ShopConfig::idProduct, productId);
    // An unknown product gets the price 0 and, like a row without a price, is not logged.
    const int price = row ? PriceIn(ShopProxy::CurrencyCode, *row) : 0;
    if (price > 0) Service<Social>().LogPurchase(price, ShopProxy::CurrencyCode, {{"mygame_packagename", productId}});
}

void ApplePayReceiver::ScreenShotSuccessfulBack(const std::string& /*message*/) {
    Raise(GameEventType::ScreenShot_HaveAccesso);
}

void ApplePayReceiver::ScreenShotFailBack(const std::string& /*message*/) {
    Raise(GameEventType::ScreenShot_NoPermission);
}

void ApplePayReceiver::GoogleGetCampaignGroupId(const std::string& campaignId) {
    if (campaignId.empty()) {
        FirebasePoint::CampaignIdIsNull();
    } else {
        FirebasePoint::SetCampaignId(campaignId);
    }
}

}  // namespace Game
