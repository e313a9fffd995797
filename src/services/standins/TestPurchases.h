#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/Prelude.h"
#include "engine/services/Purchases.h"

namespace Game {

class TestPurchaseBox;

/// The desktop's store. It is off unless the setting "purchases.standin" is "test"; then the `TestPurchaseBox` decides
/// each purchase. Like a real store it keeps a purchase, on the disk, until the game has completed it.
class TestPurchases final : public Purchases {
public:
    bool TakesMoney() const override;
    void Initialise(const std::vector<std::string>& productIds) override;
    bool IsAvailable(const std::string& productId) const override;
    void Buy(const std::string& productId) override;
    void Complete(const Purchase& purchase) override;

private:
    void OnAnswered(const std::string& productId, std::optional<Refusal> refusal);
    /// Notes the list on the disk, and only then takes it over.
    bool SetPending(std::vector<Purchase> pending);

    /// None while the store is off.
    std::optional<std::vector<std::string>> productIds_;
    std::vector<Purchase> pending_;
    Ref<TestPurchaseBox> box_;
};

}  // namespace Game
