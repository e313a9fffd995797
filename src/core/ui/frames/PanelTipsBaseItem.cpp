/*
 * Runs the title and buttons of a small window in one of two layouts, a confirm with an optional
 * cancel or a single buy button with a price. Both ways of setting data only store values and the
 * layout; `InitComplete` then turns the controller's page, places and captions the buttons and
 * attaches the clicks. The callbacks are read from the fields at the moment of a click.
 * `OnDestory` detaches the clicks and drops the callbacks.
 */
#include "core/ui/frames/PanelTipsBaseItem.h"

#include "core/ui/ButtonTexts.h"
#include "core/ui/CommonMethods.h"

namespace Game {
namespace {

constexpr int BuyText = 7010100;

}  // namespace

void PanelTipsBaseItem::GetUIElement() {
    // The order is confirm, then cancel, as `SetBtnsTitle` reads them by index.
    btnx = {CommonMethods::ClientString(ConfirmTextId), CommonMethods::ClientString(CancelTextId)};
    _panelControl = _viewItem->GetController("BtnGropus");
    _titleLabel = Child<UI::Text>("titleLabel");
    _closeButton = Child<UI::Button>("closeButton");
    _abortButton = Child<UI::Button>("btn_abort");
    _confirmButton = Child<UI::Button>("btn_confirm");
    _cancelButton = Child<UI::Button>("btn_cancel");
    _buyBigButton = Child<UI::Button>("btn_buyConfirm");
    _buySingleButton = Child<UI::Button>("btn_BuySingle");
}

void PanelTipsBaseItem::SetData(int title, std::vector<std::string> btnText, Delegate<> confirmAc, bool useCancle,
                                Delegate<> cancelAc, Delegate<> closeAc) {
    layout_ = Layout::Confirm;
    _panelTitleId = title;
    _btnTitles = std::move(btnText);
    _confirmAc = std::move(confirmAc);
    _cancelAc = std::move(cancelAc);
    _closeAc = std::move(closeAc);
    _hasCancel = useCancle;
    SetDataComplete();
}

void PanelTipsBaseItem::SetPrice(int title, int num, ResourceType costType, bool showBtn) {
    layout_ = Layout::SingleBuy;
    _panelTitleId = title;
    _payNum = num;
    costType_ = costType;
    showsBuyButton_ = showBtn;
    // An earlier confirm layout may have left this set.
    _hasCancel = false;
    SetDataComplete();
}

void PanelTipsBaseItem::InitComplete() {
    // The enum's values are the page numbers, so the buy layout turns to page 2.
    if (_panelControl) _panelControl->SetPage(static_cast<int>(layout_));
    if (layout_ == Layout::Confirm) {
        LayOutConfirm();
        SetBtnsTitle();
    } else {
        LayOutSingleBuy();
    }
    _titleLabel->SetText(CommonMethods::ClientString(_panelTitleId));
    AddEventListener();
}

void PanelTipsBaseItem::LayOutConfirm() {
    _abortButton->SetVisible(_hasCancel);
    if (!_hasCancel) return Centre(*_confirmButton);
    // The abort button is the one shown as cancel, while the cancel button only lends its height
    // on the frame and its width. In a view 1000 wide with a cancel button of 180, abort sits at
    // 235 and confirm at 1000 - 180 - 235 = 585.
    _abortButton->SetPosition({LEFT_MARGIN_COMMON, _cancelButton->Y()});
    _confirmButton->SetX(_viewItem->Width() - _cancelButton->Width() - LEFT_MARGIN_COMMON);
}

void PanelTipsBaseItem::LayOutSingleBuy() {
    Centre(*_buySingleButton);
    _buySingleButton->Format(_payNum);
    _buySingleButton->SetIcon(GetCommonResIcon(costType_, true));
    RequireChild<UI::Text>(_buySingleButton, "btn_txt")->Format(CommonMethods::ClientString(BuyText));
    _buySingleButton->SetVisible(showsBuyButton_);
}

void PanelTipsBaseItem::Centre(UI::Button& button) const {
    // A button 200 wide in a view of 1000 goes to 400. Its height on the frame stays as it was.
    button.SetX((_viewItem->Width() - button.Width()) * 0.5f);
}

void PanelTipsBaseItem::SetBtnsTitle() {
    const std::vector<std::string>& titles = _btnTitles.empty() ? btnx : _btnTitles;
    // There is a first caption in either case, as an empty list has been replaced by the defaults.
    // With a single caption, the cancel buttons keep the text they had.
    _confirmButton->SetTitle(titles[0]);
    if (!_hasCancel || titles.size() < 2) return;
    _cancelButton->SetTitle(titles[1]);
    _abortButton->SetTitle(titles[1]);
}

Ref<UI::Button> PanelTipsBaseItem::ConfirmActionButton() const {
    return layout_ == Layout::Confirm ? _confirmButton : _buySingleButton;
}

Ref<UI::Button> PanelTipsBaseItem::CancelActionButton() const {
    if (layout_ == Layout::SingleBuy) return _cancelButton;
    // Null tells the window that this layout has no cancel button, so callers must check.
    return _hasCancel ? _abortButton : nullptr;
}

std::vector<std::pair<Ref<UI::Button>, Delegate<>>> PanelTipsBaseItem::Clicks() {
    // Binding `Run` to a member, not to the callback it holds now, lets a click run whatever was
    // set last. It also means that pairs built later name the same targets, which
    // `RemoveEventListener` relies on.
    const Delegate<> confirm = Bind(this, &PanelTipsBaseItem::Run, &PanelTipsBaseItem::_confirmAc);
    const Delegate<> cancel = Bind(this, &PanelTipsBaseItem::Run, &PanelTipsBaseItem::_cancelAc);
    const Delegate<> close = Bind(this, &PanelTipsBaseItem::Run, &PanelTipsBaseItem::_closeAc);
    return {{_confirmButton, confirm}, {_cancelButton, cancel},  {_abortButton, cancel},
            {_closeButton, close},     {_buyBigButton, confirm}, {_buySingleButton, confirm}};
}

void PanelTipsBaseItem::AddEventListener() {
    for (const auto& [button, handler] : Clicks()) {
        if (button) button->OnClick().AddOnce(handler);
    }
}

void PanelTipsBaseItem::RemoveEventListener() {
    for (const auto& [button, handler] : Clicks()) {
        if (button) button->OnClick().Remove(handler);
    }
}

void PanelTipsBaseItem::OnDestory() {
    RemoveEventListener();
    // Clearing the callbacks also lets go of whatever they captured.
    _confirmAc = _cancelAc = _closeAc = nullptr;
}

}  // namespace Game
