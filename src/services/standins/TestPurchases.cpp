/*
 * Runs a purchase from the request through the test box to a note on the disk, and reports the
 * result through `NotifyLater`. A purchase stays in `pending_` and in the file until `Complete`
 * removes it, and is reported as bought again at each start until then. Without the test setting,
 * `productIds_` stays empty and requests go to the base class.
 */
#include "services/standins/TestPurchases.h"

#include <algorithm>
#include <map>

#include "engine/base/Console.h"
#include "engine/io/Device.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Settings.h"
#include "engine/json/Json.h"
#include "engine/services/NotifyLater.h"
#include "services/standins/TestPurchaseBox.h"

namespace Game {
namespace {

/// The file's form: the product of each transaction.
using Notes = std::map<std::string, std::string>;

std::string NotesPath() {
    return Folders::Data() + "/test-purchases.json";
}

std::vector<Purchases::Purchase> ReadPending() {
    const auto text = Files::Read(NotesPath());
    // No file means that nothing is pending, which is no error.
    if (!text) return {};
    const auto notes = Json::Read<Notes>(*text);
    if (!notes) {
        Console::Error("Can't read {}: {}", NotesPath(), notes.error);
        // Put aside before going on with an empty list, because the next purchase writes to the
        // same path.
        Files::SetAside(NotesPath());
        return {};
    }
    std::vector<Purchases::Purchase> pending;
    for (const auto& [transactionId, productId] : *notes) pending.push_back({productId, transactionId});
    return pending;
}

}  // namespace

bool TestPurchases::TakesMoney() const {
    return Settings::Get("purchases.standin") == "test";
}

void TestPurchases::Initialise(const std::vector<std::string>& productIds) {
    if (!TakesMoney()) return Purchases::Initialise(productIds);
    productIds_ = productIds;
    pending_ = ReadPending();
    // Asked for ahead of the pending purchases, so that the game hears of the store before it
    // hears of goods from an earlier run.
    NotifyLater(*this, initialised);
    for (const Purchase& purchase : pending_) NotifyLater(*this, bought, purchase);
}

bool TestPurchases::IsAvailable(const std::string& productId) const {
    return productIds_ && std::ranges::count(*productIds_, productId) > 0;
}

void TestPurchases::Buy(const std::string& productId) {
    if (!productIds_) return Purchases::Buy(productId);
    if (!IsAvailable(productId)) return OnAnswered(productId, Refusal::ProductUnavailable);
    // One box at a time, and one open purchase for each product: if a product was bought but not
    // yet completed, a second request for it is refused without a box.
    if (box_ || std::ranges::count(pending_, productId, &Purchase::productId) > 0) {
        return OnAnswered(productId, Refusal::ExistingPurchasePending);
    }
    box_ = UI::Make<TestPurchaseBox>(
        productId, Bind(this, [this, productId](std::optional<Refusal> refusal) { OnAnswered(productId, refusal); }));
    if (!box_->Content()) {
        box_->Dispose();
        return OnAnswered(productId, Refusal::Unknown);
    }
    box_->CentreOnRoot();
    box_->Show();
}

// Every request ends here while the store is on, whether refused early or decided in the box. A
// purchase counts as bought only once it is noted on the disk; if that write fails, the buyer gets
// a refusal instead.
void TestPurchases::OnAnswered(const std::string& productId, std::optional<Refusal> refusal) {
    if (refusal) return NotifyLater(*this, notBought, productId, *refusal);
    const Purchase purchase{productId, "test-" + Device::RandomIdentifier()};
    // Works on a copy, so a failed write leaves `pending_` as it was.
    std::vector<Purchase> pending = pending_;
    pending.push_back(purchase);
    if (!SetPending(std::move(pending))) return NotifyLater(*this, notBought, productId, Refusal::Unknown);
    NotifyLater(*this, bought, purchase);
}

void TestPurchases::Complete(const Purchase& purchase) {
    std::vector<Purchase> pending = pending_;
    const auto isDone = [&](const Purchase& other) { return other.transactionId == purchase.transactionId; };
    // An unknown or already completed transaction removes nothing, so the file is not written
    // again.
    if (std::erase_if(pending, isDone) > 0) SetPending(std::move(pending));
}

bool TestPurchases::SetPending(std::vector<Purchase> pending) {
    Notes notes;
    // Keyed by transaction and not by product, so each purchase keeps its own entry.
    for (const Purchase& purchase : pending) notes[purchase.transactionId] = purchase.productId;
    if (!Files::Write(NotesPath(), Json::Write(notes))) return false;
    pending_ = std::move(pending);
    return true;
}

}  // namespace Game
