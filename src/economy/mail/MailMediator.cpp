/*
 * Lets the mail list and the window of a single mail take turns on the screen. Each click on a row
 * or a closing control goes through HideThen, which plays the hide transition and only then takes
 * the next step: raising the close event or opening the window. When that window leaves the stage
 * it is disposed of, and InitComplete brings the list back with new rows.
 */
#include "economy/mail/MailMediator.h"

#include "core/ui/CommonMethods.h"
#include "core/ui/MakeWindow.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Ui.h"

namespace Game {
namespace {

constexpr int TitleText = 7010073, DeleteText = 7010102, ReadAllText = 7010103, EmptyText = 7010104;

}  // namespace

void MailMediator::GetUIElement() {
    UIManager::Instance().LoadPackageAsset(MailItemView::PicturePackage);
    view_ = Child<UI::Component>("m_viewCom");
    RequireChild<UI::Text>(view_, "title_txt")->SetText(CommonMethods::ClientString(TitleText));
    RequireChild<UI::Text>(view_, "none_txt")->SetText(CommonMethods::ClientString(EmptyText));
    RequireChild<UI::Button>(view_, "btn_delall")->SetTitle(CommonMethods::ClientString(DeleteText));
    RequireChild<UI::Button>(view_, "btn_redall")->SetTitle(CommonMethods::ClientString(ReadAllText));

    const Delegate<> close = Bind(this, [] { Raise(GameEventType::Mail_CloseMailMediator); });
    for (const char* way : {"m_clickMask", "closeButton", "btn_delall", "btn_redall"}) {
        RequireChild(view_, way)->OnClick().Set(Bind(this, &MailMediator::HideThen, close));
    }
    list_ = RequireChild<UI::List>(RequireChild<UI::Component>(view_, "mailListc"), "m_mailList");
    list_->OnRowClick().Set(Bind(this, &MailMediator::OnMailListItemClick));
}

void MailMediator::InitComplete() {
    if (_mailInfoW) return;  // the list comes back when the window goes
    isHidden_ = false;
    PanelView->GetTransition("hide")->Stop();
    const auto mask = RequireChild(view_, "m_clickMask");
    // The mask takes clicks only once the show transition is over, so a click during it cannot
    // close the panel through the mask.
    mask->SetVisible(false);
    UI::Play(PanelView->GetTransition("show"), Bind(mask, &UI::Widget::SetVisible, true));
    ShowMailList();
}

void MailMediator::OnDestoryView() {
    CommonMethods::ClearViewList(_mailItemViewList);
    // The member is emptied first, so if disposing takes the window off the stage,
    // CloseMailInfoWindow finds null and does not bring back a list that is being torn down.
    if (const auto window = std::exchange(_mailInfoW, nullptr)) window->Dispose();
    UIManager::Instance().RemovePackageAssets(MailItemView::PicturePackage);
}

void MailMediator::ShowMailList() {
    const std::vector<MailInfo>& mails = MailProxy::Find()->MailItemList;
    view_->GetController("state")->SetPage(mails.empty() ? 0 : 1);
    CommonMethods::ClearViewList(_mailItemViewList);
    list_->ReturnAllRows();
    for (const MailInfo& mail : mails) {
        const auto& row = _mailItemViewList.emplace_back(MakeOwn<MailItemView>());
        row->SetComponent(list_->AddRow());
        row->SetData(mail);
    }
}

void MailMediator::HideThen(Delegate<> next) {
    // Only the first click counts while the list is going; a second one would start another step.
    // InitComplete opens the way again.
    if (std::exchange(isHidden_, true)) return;
    PanelView->GetTransition("show")->Stop();
    UI::Play(PanelView->GetTransition("hide"), Bind(this, [this, next] {
                 // InitComplete may have shown the list again in the meantime, and then the step
                 // is dropped.
                 if (isHidden_) next();
             }));
}

void MailMediator::OnMailListItemClick(UI::List::Row row) {
    HideThen(Bind(this, &MailMediator::ShowMailInfoWindow, static_cast<std::size_t>(list_->ItemOf(row))));
}

void MailMediator::ShowMailInfoWindow(std::size_t index) {
    std::vector<MailInfo>& mails = MailProxy::Find()->MailItemList;
    // The index dates from the click, and the proxy's list may have changed during the transition.
    // With three mails left, index 3 makes no window, and the list comes back.
    if (index < mails.size()) _mailInfoW = MakeWindow<MailInfoWindow>();
    if (!_mailInfoW) return InitComplete();
    // This marks the proxy's own entry, not a copy, so the rebuilt list shows the mail as read.
    mails[index].State = MailState::readed;
    _mailInfoW->SetModal(true);
    _mailInfoW->RemovedFromStage().Add(Bind(this, &MailMediator::CloseMailInfoWindow));
    _mailInfoW->Show();
    _mailInfoW->CentreOnRoot();
    _mailInfoW->SetWindowData(mails[index]);
}

void MailMediator::CloseMailInfoWindow() {
    // InitComplete returns at once while _mailInfoW is set, so it has to be null before the list
    // can return.
    if (const auto window = std::exchange(_mailInfoW, nullptr)) {
        window->Dispose();
        InitComplete();
    }
}

}  // namespace Game
