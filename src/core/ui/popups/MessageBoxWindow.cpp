/*
 * Fills one authored view with the texts, buttons and good of a request, and turns a click into at
 * most one callback. SetData stores the request first, because the helpers that place the buttons,
 * show the good and write the texts read the stored fields. All three buttons end in Answer, which
 * drops the callbacks, runs the chosen one and hides the window; the closing event follows once
 * the hide animation is over.
 */
#include "core/ui/popups/MessageBoxWindow.h"

#include "config/EconomyTables.h"
#include "core/defines/SysPathDefine.h"
#include "core/events/EventCenter.h"
#include "core/types/RewardItem.h"
#include "core/types/RoomStoreTypes.h"
#include "core/ui/ButtonTexts.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "engine/ui/FinalPress.h"
#include "engine/ui/Ui.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/RoomStoreInfo.h"

namespace Game {
namespace {

constexpr int ItemLineTextId = 7010242;

}  // namespace

MessageBoxWindow::MessageBoxWindow(bool pays) {
    const Ref<UI::Component> view = UIManager::Instance().CreateUIPanel(NAME, PACKAGE_NAME);
    if (!view) return;
    SetContent(view);
    _titleLabel = RequireChild<UI::Text>(view, "titleLabel");
    _content = RequireChild<UI::Text>(view, "contentLabel");
    _confirmButton = RequireChild<UI::Button>(view, "btn_confirm");
    UI::SetFinal(*_confirmButton, pays);
    _cancelButton = RequireChild<UI::Button>(view, "btn_abort");
    _closeButton = RequireChild<UI::Button>(view, "closeButton");
    _itemGroup = RequireChild<UI::Group>(view, "ShowItemGroup");
    _itemIcon = RequireChild<UI::Loader>(view, "Icon");
    _botTxt = RequireChild<UI::Text>(view, "txt_BottomDecs");
    _panelControl = view->GetController("BtnGropus");
    itemControl_ = view->GetController("item");
}

void MessageBoxWindow::SetData(int title, const std::string& content, bool hasCancel, Delegate<> confirmAc,
                               Delegate<> cancelAc, const std::string& confrimTxt, const std::string& cancleTxt,
                               const std::shared_ptr<const RoomstoreConfig>& ItemData) {
    _panelControl->SetPage(0);
    _panelTitleId = title;
    _boxContent = content;
    _hasCancel = hasCancel;
    _confirmAc = std::move(confirmAc);
    _cancelAc = std::move(cancelAc);
    // Only an exact match is swapped for the localized text. Anything else, an empty string
    // included, goes on the button as it was passed.
    ConfirmTxt = confrimTxt == "确定" ? CommonMethods::ClientString(ConfirmTextId) : confrimTxt;
    CancelTex = cancleTxt == "取消" ? CommonMethods::ClientString(CancelTextId) : cancleTxt;
    PlaceButtons();
    // The good is only read during this call; the window keeps no pointer to it.
    ShowItem(ItemData.get());
    ShowTexts();

    _confirmButton->OnClick().Set(Bind(this, &MessageBoxWindow::OnClickConfirmButton));
    _cancelButton->OnClick().Set(Bind(this, &MessageBoxWindow::OnClickCancelButton));
    _closeButton->OnClick().Set(Bind(this, &MessageBoxWindow::OnClickCloseButton));
}

void MessageBoxWindow::PlaceButtons() {
    _cancelButton->SetVisible(_hasCancel);
    if (_hasCancel) {
        _cancelButton->SetX(LEFT_MARGIN_COMMON);
        // Leaves the same margin on the right, given buttons of equal width: in a window 1000 wide
        // with a cancel button of 200, the confirm button starts at 1000 - 200 - 235 = 565.
        _confirmButton->SetX(Width() - _cancelButton->Width() - LEFT_MARGIN_COMMON);
    } else {
        _confirmButton->SetX((Width() - _confirmButton->Width()) * 0.5f);
    }
}

void MessageBoxWindow::ShowItem(const RoomstoreConfig* item) {
    _itemGroup->SetVisible(item != nullptr);
    itemControl_->SetPage(item && !_boxContent.empty() ? "beside" : "plain");
    if (!item) return;
    _itemIcon->SetAddress(RewardItem(*item, 1).ItemIcon);
    _botTxt->SetText(CommonMethods::ClientString(ItemLineTextId) + item->name);

    const bool costsAds = RoomStorePrice{item->buyType} == RoomStorePrice::Ads;
    Content()->GetController("currency")->SetPage(costsAds ? "ads" : "diamonds");
    RequireChild<UI::Text>(Content(), "price")->Format(item->buyNum);
    // For ads this is what remains to be watched: with a buyNum of 5 and 2 ads watched, "price"
    // shows 5 and "left" shows 3. For diamonds it is the player's balance.
    RequireChild<UI::Text>(Content(), "left")
        ->Format(costsAds ? item->buyNum - RoomStoreInfo::AdsWatchedFor(item->id)
                          : PlayerResourceInfo::GetResource(ResourceType::Diamond));
    const std::string icon = costsAds ? SysPathDefine::MAIN_RES_PATH + std::string("ad_icon")
                                      : FairyItemBase::GetCommonResIcon(ResourceType::Diamond);
    for (const char* name : {"priceIcon", "leftIcon"}) RequireChild<UI::Loader>(Content(), name)->SetAddress(icon);
}

void MessageBoxWindow::ShowTexts() {
    _titleLabel->SetText(CommonMethods::ClientString(_panelTitleId));
    _content->SetText(_boxContent);
    _confirmButton->SetTitle(ConfirmTxt);
    if (_hasCancel) _cancelButton->SetTitle(CancelTex);
}

// Takes the delegate by value, because OnDestroy clears the members it was copied from. Clearing
// comes before the call, so a further click during the callback or the hide animation finds
// nothing to run. The callback may itself dispose the window, hence the check before hiding.
void MessageBoxWindow::Answer(Delegate<> callback) {
    OnDestroy();
    Guard(callback);
    if (IsAlive()) Hide();
}

void MessageBoxWindow::OnDestroy() {
    _confirmAc = _cancelAc = nullptr;
}

// Runs after the window has been disposed, so listeners can open the next one at once. They must
// compare with the view's name, which differs from the class name.
void MessageBoxWindow::OnGone() {
    Raise(GameEventType::UICommon_CloseWindowPanel, NAME);
}

}  // namespace Game
