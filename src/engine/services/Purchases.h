#pragma once

#include <string>
#include <vector>

#include "engine/base/HandlerList.h"
#include "engine/services/Service.h"

namespace Engine {

/// The platform's store, for consumable products. The answers are notices and not operations, because a store also
/// reports purchases that nobody asked for in this run: those that an earlier one left pending.
class Purchases : public OutsideService {
public:
    enum class StartFailure { PurchasingUnavailable = 0, NoProductsAvailable = 1, AppNotKnown = 2 };
    enum class Refusal {
        PurchasingUnavailable = 0,
        ExistingPurchasePending = 1,
        ProductUnavailable = 2,
        SignatureInvalid = 3,
        UserCancelled = 4,
        PaymentDeclined = 5,
        DuplicateTransaction = 6,
        Unknown = 7,
    };
    struct Purchase {
        std::string productId;
        std::string transactionId;
    };

    HandlerList<> initialised;
    HandlerList<StartFailure> initialiseFailed;
    /// The purchase stays pending, and is reported again in the next run, until `Complete` is called for it.
    HandlerList<Purchase> bought;
    HandlerList<std::string, Refusal> notBought;

    /// Whether there is a store at all. It may still be out of reach.
    virtual bool TakesMoney() const { return false; }
    virtual void Initialise(const std::vector<std::string>& productIds);
    virtual bool IsAvailable(const std::string& /*productId*/) const { return false; }
    virtual void Buy(const std::string& productId);
    virtual void Complete(const Purchase&) {}
};

}  // namespace Engine
