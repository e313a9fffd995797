#pragma once

#include <string>
#include <vector>

#include "core/Prelude.h"
#include "engine/base/Delegate.h"
#include "engine/services/Purchases.h"

namespace Game {

/// Buys from the platform's store, and turns its answers into `Shop_AndroidPayBack`. The store is told that a purchase
/// is complete only once its goods are on the disk, and reports it again until then; the save knows which purchases
/// have been granted. So each is granted exactly once, whenever the game ends. `ShopProxy` owns it for the run.
class IAPTools final : public Object {
public:
    IAPTools();

    /// Connects first if need be. It does nothing during another purchase, or for a product that the store lacks.
    void BuyProductByID(const std::string& productId);
    /// Connects, without a word to the player, if the save says that the store may still hold a purchase.
    void ResumeOpenPurchases();
    bool IsBuying() const { return m_PurchaseInProgress; }

private:
    enum class Connection { None, Asked, Made };
    /// The ids of its title and text.
    struct Alert {
        int title, text;
    };
    static constexpr Alert NoNetwork{7010327, 7010328}, Unavailable{7010330, 7010331}, SellsNothing{7010330, 7010347};

    /// A purchase whose goods the player has, but perhaps not yet the disk.
    struct Granted {
        Purchases::Purchase purchase;
        bool isNew;  ///< granted in this run, which therefore reports its revenue
        float price;
    };

    void Connect();
    void StartPurchase();
    void EndPurchase();
    void GiveUp(const std::string& reason, Alert alert);
    /// Where there is no store at all, that is the reason, whatever else is missing.
    static void ShowAlert(Alert alert);

    void OnInitialized();
    void OnInitializeFailed(Purchases::StartFailure reason);
    void ProcessPurchase(const Purchases::Purchase& purchase);
    void OnPurchaseFailed(const std::string& productId, Purchases::Refusal reason);

    /// Completes what has been granted if the save succeeds, and otherwise tries again later.
    bool SaveAndComplete();
    void Settle();
    void ClearMarkUnlessOpen();

    Connection connection_ = Connection::None;
    std::string _currentProductId;  ///< what the player has asked for, also while connecting
    bool m_PurchaseInProgress = false;
    double startedAt_ = 0;
    std::vector<Granted> uncompleted_;
    bool leftOnePending_ = false;  ///< for a later run, whose tables may know it
    int retryTimer_ = 0;
};

}  // namespace Game
