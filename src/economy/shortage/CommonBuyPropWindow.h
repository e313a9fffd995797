#pragma once

#include <optional>
#include <string>

#include "core/ui/frames/PanelTipsBaseItem.h"
#include "engine/ui/Window.h"

namespace Game {

/// Sells a tool or helper that the player has none of. Price and prop change hands at the click; the reward window, or
/// the way to the shop, follows when it has gone. `PopupManager` opens one at a time.
class CommonBuyPropWindow final : public UI::Window {
public:
    struct Price {
        ResourceType costType = ResourceType::None;
        int amount = 0;
    };
    /// Of one piece, rounded up, by the last of the shop's props that holds it. None when the shop has it in none.
    static std::optional<Price> GetShopUnitPrice(int id);

    CommonBuyPropWindow();
    void SetWindowData(int id, int num);
    void OnDestroy() { _panelBase->OnDestoryComponent(); }

private:
    void OnInit() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;

    void OnConfirmButtonClick();
    int Total() const;
    bool ToBuy();
    void OnClosed();

    Own<PanelTipsBaseItem> _panelBase = MakeOwn<PanelTipsBaseItem>();
    int _id = 0, _num = 0;
    int _propUnipPrice = 0;
    ResourceType _costType = ResourceType::None;
    std::string _itemName;
    bool _isBtnClickExecute = false, _buySucess = false;
};

}  // namespace Game
