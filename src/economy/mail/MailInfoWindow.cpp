/*
 * Fills the window of one mail and reports when it has gone. The constructor builds the panel,
 * OnInit wires its controls once, and SetWindowData can then be called with one mail after
 * another. A click on the button or on a reward row hides the window, and OnGone raises the
 * closing event under this window's name.
 */
#include "economy/mail/MailInfoWindow.h"

#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "engine/ui/List.h"
#include "engine/ui/Ui.h"

namespace Game {
namespace {

constexpr int DeleteText = 7010102;

}  // namespace

MailInfoWindow::MailInfoWindow() {
    SetContent(UIManager::Instance().CreateUIPanel(NAME, "Panel_Mail"));
}

void MailInfoWindow::OnInit() {
    SetCloseButton(RequireChild(Content(), "closeButton"));
    const auto remove = RequireChild<UI::Button>(Content(), "btn_delMail");
    remove->SetTitle(CommonMethods::ClientString(DeleteText));
    remove->OnClick().Set(Bind(this, [this] { Hide(); }));
    RequireChild<UI::List>(Content(), "m_items")->OnRowClick().Set(Bind(this, [this](UI::List::Row) { Hide(); }));
}

void MailInfoWindow::SetWindowData(const MailInfo& mail) {
    RequireChild<UI::Text>(Content(), "info_txt")->SetText(CommonMethods::ClientString(mail.Title));
    RequireChild<UI::Text>(Content(), "main_content")->SetText(CommonMethods::ClientString(mail.Content));
    const auto list = RequireChild<UI::List>(Content(), "m_items");
    // The list keeps its rows between calls, so without this the rewards of an earlier mail would
    // stay above the new ones.
    list->ReturnAllRows();
    for (const auto& [id, count] : mail.Items) {
        const auto row = list->AddRow().As<UI::Label>();
        row->SetIcon(RewardItem(id, count).ItemIcon);
        // A count of 500 reads "x500".
        row->SetTitle(Format("x{0}", count));
    }
}

void MailInfoWindow::OnGone() {
    Raise(GameEventType::UICommon_CloseWindowPanel, NAME);
}

}  // namespace Game
