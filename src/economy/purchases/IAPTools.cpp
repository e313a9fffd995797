/*
 * Takes a purchase from the player's request to its completion in the store. BuyProductByID
 * connects if it must, and StartPurchase puts an open mark on the disk before it asks for money.
 * ProcessPurchase grants what the store reports and queues it, and SaveAndComplete tells the store
 * only after a successful flush. The order of mark, flush, buy and then grant, flush, complete is
 * what lets a purchase survive an ending at any point. The mark goes only when nothing is left
 * open.
 */
#include "economy/purchases/IAPTools.h"

#include <cmath>
#include <span>

#include "core/ui/PopupManager.h"
#include "economy/ShopProxy.h"
#include "economy/shop/Goods.h"
#include "engine/base/Console.h"
#include "engine/base/Guard.h"
#include "engine/io/Device.h"
#include "engine/io/Settings.h"
#include "engine/services/Reporting.h"
#include "userdata/StoreHelpers.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int GotItText = 7010329;
constexpr double SecondsBetweenTries = 5;

// These names are looked up by the enum's number, so they have to stay in the order of
// StartFailure and Refusal.
constexpr const char* StartFailureNames[] = {"PurchasingUnavailable", "NoProductsAvailable", "AppNotKnown"};
constexpr const char* RefusalNames[] = {
    "PurchasingUnavailable", "ExistingPurchasePending", "ProductUnavailable",   "SignatureInvalid",
    "UserCancelled",         "PaymentDeclined",         "DuplicateTransaction", "Unknown"};
constexpr const char* PurchasingUnavailable = RefusalNames[0];

std::string NameIn(std::span<const char* const> names, auto reason) {
    // A negative reason becomes a huge index here, so it too ends as "Unknown".
    const auto index = static_cast<std::size_t>(reason);
    return index < names.size() ? names[index] : "Unknown";
}

/// In any other run `Flush` succeeds without writing.
bool RunSaves() {
    const UserDataManager& save = UserDataManager::Instance();
    return !save.HasLoadFailed() && !save.IsClientVersionLower();
}

}  // namespace

IAPTools::IAPTools() {
    Purchases& store = Service<Purchases>();
    // The handlers are in place before anything connects, as the store may report earlier
    // purchases without being asked.
    store.initialised.Add(Bind(this, &IAPTools::OnInitialized));
    store.initialiseFailed.Add(Bind(this, &IAPTools::OnInitializeFailed));
    store.bought.Add(Bind(this, &IAPTools::ProcessPurchase));
    store.notBought.Add(Bind(this, &IAPTools::OnPurchaseFailed));
}

void IAPTools::BuyProductByID(const std::string& productId) {
    if (m_PurchaseInProgress) return;
    // The id is kept while connecting, and OnInitialized goes on with it. A second request in that
    // time replaces the first, so the latest one is bought.
    _currentProductId = productId;
    // Where saves are not written, a flush would still succeed, and the store would be told of
    // goods that never reached the disk.
    if (!RunSaves()) return GiveUp(PurchasingUnavailable, Unavailable);
    if (connection_ == Connection::Made) return StartPurchase();
    if (!Device::HasNetwork()) return GiveUp("NetworkUnavailable", NoNetwork);
    Connect();
}

void IAPTools::ResumeOpenPurchases() {
    if (ShopDataInfo::PurchaseOpen() && RunSaves() && Device::HasNetwork()) Connect();
}

void IAPTools::Connect() {
    // One request is enough, whoever made it. A failure sets the state back to None, so a later
    // call can try again.
    if (connection_ != Connection::None) return;
    std::vector<std::string> products;
    for (const auto& [id, row] : IAPCfgManager::Instance().TableDataDict()) products.push_back(row->AndroidKey);
    connection_ = Connection::Asked;
    Service<Purchases>().Initialise(products);
}

void IAPTools::OnInitialized() {
    connection_ = Connection::Made;
    // The id is empty when ResumeOpenPurchases made the connection, and then nothing is bought.
    if (!_currentProductId.empty() && !m_PurchaseInProgress) StartPurchase();
}

void IAPTools::OnInitializeFailed(Purchases::StartFailure reason) {
    connection_ = Connection::None;
    const std::string name = NameIn(StartFailureNames, reason);
    Console::Error("The store cannot be reached: {}", name);
    if (!_currentProductId.empty()) GiveUp(name, Unavailable);
}

void IAPTools::StartPurchase() {
    if (!Service<Purchases>().IsAvailable(_currentProductId)) return EndPurchase();

    // From here on the game may end with the money taken, and the next start has to ask the store.
    const bool wasOpen = ShopDataInfo::PurchaseOpen();
    ShopDataInfo::SetPurchaseOpen(true);
    if (!SaveAndComplete()) {
        // An earlier purchase may still be open, so a failed save brings back the old mark instead
        // of clearing it.
        ShopDataInfo::SetPurchaseOpen(wasOpen);
        return GiveUp(PurchasingUnavailable, Unavailable);
    }
    // The state is complete before Buy is called, so that its answer can be matched to this
    // request.
    m_PurchaseInProgress = true;
    startedAt_ = Clock::GameTime();
    Service<Purchases>().Buy(_currentProductId);
}

void IAPTools::EndPurchase() {
    _currentProductId.clear();
    m_PurchaseInProgress = false;
}

void IAPTools::GiveUp(const std::string& reason, Alert alert) {
    // The id is cleared before the listeners run, so a new request made by one of them is not
    // wiped out.
    Raise(Event::Shop_AndroidPayBack, std::exchange(_currentProductId, {}), false, reason);
    ShowAlert(alert);
}

void IAPTools::ShowAlert(Alert alert) {
    Raise(Event::UICommon_CloseRequestTipsWindow);
    if (!Service<Purchases>().TakesMoney()) alert = SellsNothing;
    PopupManager::Instance().ShowIAPAlterWindow(alert.title, alert.text, GotItText, {});
}

void IAPTools::ProcessPurchase(const Purchases::Purchase& purchase) {
    // The purchase is not completed here, so the store still has it for a run that can save.
    if (!RunSaves()) return;
    // A known transaction was granted before but perhaps not completed. It skips the grant and
    // goes straight to completion.
    const bool isNew = !StoreHelpers::Contains(ShopDataInfo::GrantedTransactions(), purchase.transactionId);
    // No answer comes in the frame of its request: what comes then was bought earlier, even if it is the same product.
    if (isNew && purchase.productId == _currentProductId && Clock::GameTime() > startedAt_ && m_PurchaseInProgress) {
        EndPurchase();
    }
    ShopDataInfo::SetPurchaseOpen(true);

    const auto row = Goods::OfProduct<IAPCfgManager>(&IAPConfig::AndroidKey, purchase.productId);
    if (isNew && !row) {
        // A purchase without a row is neither granted nor completed, and this flag keeps the mark
        // for the rest of the run.
        leftOnePending_ = true;
        if (!m_PurchaseInProgress) Raise(Event::UICommon_CloseRequestTipsWindow);
        UserDataManager::Instance().SerializeShopData();
        return Console::Error("The purchase of \"{}\" stays pending: it has no IAP row", purchase.productId);
    }
    if (isNew) {
        // The transaction is noted before the listeners book the goods, so a save made by one of
        // them already holds it and the goods cannot be granted twice.
        ShopDataInfo::AddGrantedTransaction(purchase.transactionId);
        Guard([&] { Raise(Event::Shop_AndroidPayBack, purchase.productId, true, ""); });
    }
    uncompleted_.push_back({purchase, isNew, row ? row->price_US : 0});
    Settle();
}

void IAPTools::OnPurchaseFailed(const std::string& productId, Purchases::Refusal reason) {
    // Without a request there is nothing to refuse, and the player is told nothing.
    if (_currentProductId.empty()) return;
    EndPurchase();
    // This refusal says that the store holds a purchase, which it may report only to a later run.
    if (reason != Purchases::Refusal::ExistingPurchasePending) ClearMarkUnlessOpen();
    const std::string name = NameIn(RefusalNames, reason);
    Raise(Event::Shop_AndroidPayBack, productId, false, name);
    Console::Error("The purchase of \"{}\" has failed: {}", productId, name);
    // ShowAlert closes the request window itself, so this case leaves before the line below.
    if (reason == Purchases::Refusal::PurchasingUnavailable) return ShowAlert(Unavailable);
    Raise(Event::UICommon_CloseRequestTipsWindow);
}

bool IAPTools::SaveAndComplete() {
    // A try made now replaces the one that was waiting, so there is never more than one timer.
    TimeHelper::CancelTimer(std::exchange(retryTimer_, 0));
    UserDataManager::Instance().SerializeShopData();
    if (!UserDataManager::Instance().Flush()) {
        // What was granted stays in the queue and is tried again after 5 seconds, again and again
        // until a flush succeeds. With an empty queue there is nothing to retry, and the caller
        // deals with the failure.
        if (!uncompleted_.empty()) {
            retryTimer_ =
                TimeHelper::AddRealTimer(Bind(this, &IAPTools::Settle), SecondsBetweenTries, TimeUnit::Second, 1);
        }
        return false;
    }
    // The queue is emptied before the loop, so a purchase is not handled twice if a call in it
    // leads back here.
    for (const auto& [purchase, isNew, price] : std::exchange(uncompleted_, {})) {
        if (isNew) {
            // In whole cents: 0.99f is not 0.99.
            Service<Attribution>().TrackPurchase({Settings::Get("attribution.purchase"),
                                                  std::round(price * 100.0) / 100, ShopProxy::USD,
                                                  purchase.transactionId});
        }
        Service<Purchases>().Complete(purchase);
    }
    return true;
}

void IAPTools::Settle() {
    if (SaveAndComplete()) ClearMarkUnlessOpen();
}

void IAPTools::ClearMarkUnlessOpen() {
    // The mark has to outlast a running purchase, one without a row, and one that still waits for
    // the disk.
    if (m_PurchaseInProgress || leftOnePending_ || !uncompleted_.empty()) return;
    ShopDataInfo::SetPurchaseOpen(false);
    // No flush is needed: if the old mark stays on the disk, the next run merely connects once for
    // nothing.
    UserDataManager::Instance().SerializeShopData();
}

}  // namespace Game
