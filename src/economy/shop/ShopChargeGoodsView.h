#pragma once

#include <memory>
#include <vector>

#include "core/events/Subscriptions.h"
#include "economy/shop/SingleGoodViewItem.h"

namespace Game {

/// The shop's page of goods for money, with the ad for gold. Whether it offers the gift bag, and so which of its two
/// layouts it has, is settled when it is made. `ShopMediator` owns it and ends it with `OnDestory`.
class ShopChargeGoodsView final : public Object {
public:
    explicit ShopChargeGoodsView(Ref<UI::Component> page);

    /// Replaces the cards.
    void Fill();
    void OnDestory();

private:
    Ref<UI::List> EmptiedList(std::string_view name) const;
    void ShowAdOffer();
    void OnADPlayComplete(ADType type, int param);
    void OnUpdateAGoodsInfo(const std::shared_ptr<ShopData>& limit);

    const Ref<UI::Component> page_;
    const bool _hasClothesGiftBag;
    std::vector<std::shared_ptr<const IAPConfig>> _singleGoodsList, _goodsPkgList;
    SingleGoodViewItem::Cards cards_;
    Ref<SingleGoodViewItem> _adViewItem;
    Subscriptions subscriptions_;
};

}  // namespace Game
