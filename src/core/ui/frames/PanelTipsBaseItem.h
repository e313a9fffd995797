#pragma once

#include <concepts>
#include <string>
#include <vector>

#include "core/ui/FairyItemBase.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Game {

/// The frame of a small confirm or buy window ("TipsFrame"): its title and buttons. The window owns it, and may set its
/// data again at any time.
class PanelTipsBaseItem : public FairyItemBase {
public:
    static constexpr int LEFT_MARGIN_COMMON = 235;

    /// A confirm button, with a cancel button beside it if asked for. `title` is the id of a client string; `btnText`
    /// has the captions of confirm and cancel, "OK" and "Cancel" when it is empty.
    void SetData(int title, std::vector<std::string> btnText, Delegate<> confirmAc = {}, bool useCancle = false,
                 Delegate<> cancelAc = {}, Delegate<> closeAc = {});
    /// One buy button with its price. The window binds it through `ConfirmActionButton`.
    /// `num` is deduced, as a plain int would also take the `{}` that is meant for the captions.
    void SetData(int title, std::same_as<int> auto num, ResourceType costType, bool showBtn = true) {
        SetPrice(title, num, costType, showBtn);
    }

    /// The buttons that confirm and cancel in the present layout.
    Ref<UI::Button> ConfirmActionButton() const;
    Ref<UI::Button> CancelActionButton() const;
    Ref<UI::Button> CloseButton() const { return _closeButton; }

    void GetUIElement() override;
    void InitComplete() override;
    void AddEventListener() override;
    void RemoveEventListener() override;
    void OnDestory() override;

private:
    /// The pages of the controller "BtnGropus".
    enum class Layout { Confirm = 0, SingleBuy = 2 };
    using Action = Delegate<> PanelTipsBaseItem::*;

    void SetPrice(int title, int num, ResourceType costType, bool showBtn);
    void LayOutConfirm();
    void LayOutSingleBuy();
    void Centre(UI::Button& button) const;
    void SetBtnsTitle();
    std::vector<std::pair<Ref<UI::Button>, Delegate<>>> Clicks();
    void Run(Action action) { (this->*action)(); }

    Ref<UI::Text> _titleLabel;
    Ref<UI::Button> _confirmButton, _abortButton, _closeButton;
    Ref<UI::Controller> _panelControl;
    Ref<UI::Button> _cancelButton, _buyBigButton, _buySingleButton;
    Delegate<> _confirmAc, _cancelAc, _closeAc;
    std::vector<std::string> _btnTitles, btnx;
    bool _hasCancel = false;
    int _panelTitleId = 0;
    int _payNum = 0;
    Layout layout_ = Layout::Confirm;
    ResourceType costType_ = ResourceType::None;
    bool showsBuyButton_ = true;
};

}  // namespace Game
