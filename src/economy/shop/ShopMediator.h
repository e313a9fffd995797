#pragma once

#include "core/ui/frames/PanelCommonBase.h"
#include "economy/shop/ShopChargeGoodsView.h"
#include "economy/shop/ShopPanel.h"

namespace Game {

/// The shop: a page of tools for gold, and one of gold for money. It borrows the resource bar. `ShopFacade` registers
/// and removes it.
class ShopMediator final : public ShopPanel {
public:
    static constexpr const char* NAME = "ShopMediator";

    ShopMediator() : ShopPanel(NAME) {}

    void ShowMediator(GoodsType page);

    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

private:
    void FillPropsPage();
    void OnPageClicked();
    void OnHideComplete() override;

    GoodsType _currentShowGoodsType = GoodsType::None;
    Own<PanelCommonBase> frame_ = MakeOwn<PanelCommonBase>();
    Own<ShopChargeGoodsView> _chargeView;
    SingleGoodViewItem::Cards propCards_;
};

}  // namespace Game
