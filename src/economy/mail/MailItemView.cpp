/*
 * Keeps its own copy of the mail, so that InitComplete can draw the row from it whenever the
 * component is ready.
 */
#include "economy/mail/MailItemView.h"

#include "core/ui/CommonMethods.h"
#include "engine/ui/Ui.h"

namespace Game {

void MailItemView::SetData(const MailInfo& mail) {
    mail_ = mail;
    SetDataComplete();
}

void MailItemView::InitComplete() {
    const char* picture = mail_.State == MailState::readed ? "mail_open" : "mail_sealed";
    Child<UI::Loader>("icon")->SetAddress(fmt::format("ui://{}/{}", PicturePackage, picture));
    Child<UI::Text>("title")->SetText(CommonMethods::ClientString(mail_.Title));
    // The enum's number is the page, so the order of MailState has to match the controller's
    // pages.
    _viewItem->GetController("readState")->SetPage(static_cast<int>(mail_.State));
}

}  // namespace Game
