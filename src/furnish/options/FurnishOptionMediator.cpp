/*
 * Carries the choice of a look from the list to the room. Rendering a row adds a view for it; a
 * click makes that view current and raises the preview event. Submitting then acts on the current
 * view: it raises the placing and closing events for an owned look, or the purchase event for one
 * that is not. A completed purchase comes back as an event that refreshes rows and price, so the
 * next submit can place the look.
 */
#include "furnish/options/FurnishOptionMediator.h"

#include "config/FurnishTables.h"
#include "core/time/TimeHelper.h"
#include "core/ui/CommonMethods.h"
#include "engine/ui/Window.h"

namespace Game {
namespace {

using Event = GameEventType;
using Self = FurnishOptionMediator;

constexpr double CancelDelay = 0.25;

}  // namespace

void FurnishOptionMediator::SetData(int roomId, int furnishId, FurnishOpType opType) {
    _roomId = roomId;
    _furnishId = furnishId;
    _curOPType = opType;
    _config = RoomFurnitureCfgManager::Instance().GetConfigByID(furnishId);
    SetDataComplete();
}

void FurnishOptionMediator::AddEventListener() {
    subscriptions_.Add(Event::Furnish_FurnishBuyComplete, Bind(this, &Self::OnFurnishBuyComplete));

    // A look that can't be paid leads to the shop, which lies below this panel.
    subscriptions_.Add(Event::Shop_BuildShopWithOutMain, Bind(this, [this](GoodsType) { ChangeVisible(false); }));
    for (const auto closed : {Event::Shop_CloseShopMediatorWithOutMain, Event::Shop_CloseShopMediator}) {
        subscriptions_.Add(closed, Bind(this, &Self::ChangeVisible, true));
    }
}

void FurnishOptionMediator::GetUIElement() {
    PanelView->SetSortingOrder(UI::Window::DefaultSortingOrder);
    m_btnSubmit = Child<UI::Button>("m_btnSubmit");
    m_btnSubmit->OnClick().Set(Bind(this, &Self::OnSubmitClick));
    m_btnCancel = Child<UI::Button>("m_btnCancel");
    m_btnCancel->OnClick().Set(Bind(this, &Self::OnCancelClick));
    m_optionList = Child<UI::List>("m_optionList");
    m_optionList->SetRenderer(Bind(this, &Self::RenderOption));
    m_optionList->OnRowClick().Set(Bind(this, &Self::OnOptionClick));
}

void FurnishOptionMediator::InitComplete() {
    // The submit button stays hidden until a look is clicked, which is how OnSubmitClick can count
    // on a current item.
    m_btnSubmit->SetVisible(false);
    m_btnCancel->SetVisible(false);
    UI::Play(PanelView->GetTransition("m_show"), Bind(this, &Self::OnOpened));

    m_optionList->SetSelectedIndex(-1);
    // Old rows and their views go before the new count is set, so a panel that starts over renders
    // into an empty view list.
    m_optionList->ReturnAllRows();
    CommonMethods::ClearViewList(_opViewList);
    // Without a config the list is simply empty.
    m_optionList->SetItemCount(_config ? static_cast<int>(_config->resId.size()) : 0);
    m_optionList->LayOutNow();
}

void FurnishOptionMediator::OnDestoryView() {
    TimeHelper::CancelTimer(_showTimer);
    CommonMethods::ClearViewList(_opViewList);
}

void FurnishOptionMediator::RenderOption(int index, const UI::List::Row& row) {
    // Views are appended, while OnOptionClick finds them by item index. Rows must therefore be
    // rendered once each and in order: the third row has to become view 2.
    const auto& view = _opViewList.emplace_back(MakeOwn<FurnishOptionItemView>());
    view->SetComponent(row);
    view->SetData(_config->resId[index]);
}

void FurnishOptionMediator::OnOpened() {
    // A panel that starts over plays its opening again, so a timer left from the first opening is
    // dropped.
    TimeHelper::CancelTimer(_showTimer);
    _showTimer = TimeHelper::AddTimer(Bind(this, &Self::ShowCancelButton), CancelDelay, TimeUnit::Second, 1);
}

void FurnishOptionMediator::ShowCancelButton() {
    // A new piece (Create) gets no cancel button; only Change goes on to show it.
    if (_curOPType != FurnishOpType::Change) return;
    m_btnCancel->SetVisible(true);
    UI::Play(PanelView->GetTransition("m_cancelShow"));
}

void FurnishOptionMediator::OnOptionClick(const UI::List::Row& row) {
    _currentItem = _opViewList.at(m_optionList->ItemOf(row));
    if (!m_btnSubmit->IsVisible()) {
        m_btnSubmit->SetVisible(true);
        UI::Play(PanelView->GetTransition("m_submitShow"));
    }
    Raise(Event::Furnish_SwitchFurnishOptionShow, _roomId, _furnishId, _currentItem->ItmeId());
    ShowPrice();
}

void FurnishOptionMediator::ShowPrice() {
    if (!_currentItem) return;
    // An ad look has no price, and a Gold look loses its price once it is bought.
    const bool hasPrice = _currentItem->ItemType == FurnitureItemType::Gold && !_currentItem->IsOwned();
    m_btnSubmit->GetController("m_price")->SetPage(hasPrice ? "shown" : "none");
    m_btnSubmit->SetIcon(FairyItemBase::GetCommonResIcon(_currentItem->CostType, true));
    m_btnSubmit->SetTitle(Format("x{0}", _currentItem->CostNum));
}

void FurnishOptionMediator::OnSubmitClick() {
    const int id = _currentItem->ItmeId();
    if (!_currentItem->IsOwned()) {
        const bool isAd = _currentItem->ItemType == FurnitureItemType::AD;
        // The panel stays open behind the purchase, with the same look still selected.
        return Raise(Event::Furnish_ShowBuyFurnishWindow, id, isAd ? FurnitureGetType::Ad : FurnitureGetType::Voucher);
    }
    // Placing goes first: it takes the piece's marker away before closing lets the room show its
    // markers again.
    Raise(Event::Furnish_StartPlaceFurniture, _roomId, _furnishId, id);
    Raise(Event::Furnish_CloseFurnishOptionMediator);
}

void FurnishOptionMediator::OnCancelClick() {
    Raise(Event::Furnish_CancelOptionFurniture, _furnishId);
    Raise(Event::Furnish_CloseFurnishOptionMediator);
}

void FurnishOptionMediator::OnFurnishBuyComplete(int id) {
    for (const auto& view : _opViewList) {
        if (view->ItmeId() == id) view->UpdateState();
    }
    // Needed because the look just bought may be the selected one; with nothing selected it does
    // nothing.
    ShowPrice();
}

}  // namespace Game
