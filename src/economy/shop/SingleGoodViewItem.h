#pragma once

#include <memory>
#include <vector>

#include "core/types/ADType.h"
#include "core/types/RewardItem.h"
#include "core/ui/FairyItemBase.h"
#include "engine/ui/Button.h"
#include "engine/ui/List.h"
#include "services/AdOffer.h"

namespace Game {

struct IAPConfig;
struct ShopConfig;

/// One card of the shop: a good for gold, a good for money, or the ad that gives gold. A click anywhere on it asks to
/// buy. Its page owns it.
class SingleGoodViewItem final : public FairyItemBase {
public:
    using Cards = std::vector<Own<SingleGoodViewItem>>;

    static constexpr ADType ADId = ADType::RewardGold;

    /// Adds a row to the list, and its card to the others.
    static SingleGoodViewItem& Add(Cards& cards, UI::List& list);

    // A package lists what it holds, for which only the large card has room.
    void SetData(std::shared_ptr<const ShopConfig> row, bool isBigPackage);
    void SetData(std::shared_ptr<const IAPConfig> row, bool isBigPackage);
    void SetData(AdOffer ad);

    /// The id of its row; 0 for the ad.
    int ItemId() const { return _itemId; }
    void Redraw() { SetDataComplete(); }

    void GetUIElement() override;
    void InitComplete() override;

private:
    enum class GoodsInfoType { PropGoods = 0, ChargeGoods = 1, ADGoods = 2 };

    void ShowPropGoods();
    void ShowChargeGoods();
    void ShowAd();
    void ShowAmount(ResourceType resource, const std::string& text);
    void ShowContents(const std::vector<RewardItem>& entries);
    void SetAvailable(bool isAvailable);
    void OnClick();

    Ref<UI::Button> card_, price_;
    GoodsInfoType _currentType = GoodsInfoType::PropGoods;
    int _itemId = 0;
    bool _isBigPackage = false;
    std::shared_ptr<const ShopConfig> _shopCfg;
    std::shared_ptr<const IAPConfig> _iapCfg;
    AdOffer _adItem;
};

}  // namespace Game
