/*
 * Shows the prompt that ends an outdated client. The constructor fills the texts and ties both
 * buttons to handlers; confirming opens the download address if it passes a strict check, and then
 * takes the same way out as cancelling. The address is read at the click, not when the window is
 * built.
 */
#include "net/login/UpdateTipWindow.h"

#include <algorithm>

#include "core/services/JumpAppstore.h"
#include "core/ui/ButtonTexts.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/RequireChild.h"
#include "core/ui/UIManager.h"
#include "engine/app/Lifecycle.h"
#include "net/VersionManager.h"

namespace Game::inline Module::inline User {
namespace {

constexpr int TitleTextId = 7010126;
constexpr int TipsTextId = 7010203;

// Accepts ASCII letters, digits, the underscore and the given signs. An empty text passes, so an
// address may end with its host.
bool HasOnlyWordsAnd(std::string_view signs, std::string_view text) {
    return std::ranges::all_of(text, [signs](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' ||
               signs.find(c) != signs.npos;
    });
}

}  // namespace

UpdateTipWindow::UpdateTipWindow() {
    const Ref<UI::Component> view = UIManager::Instance().CreateUIPanel(WINDOW_NAME, PACKAGE_NAME);
    // Without a view the buttons stay null, which is why clearing them later checks each one.
    if (!view) return;
    SetContent(view);
    _titleTxt = RequireChild<UI::Text>(view, "m_titleTxt");
    _tipsTxt = RequireChild<UI::Text>(view, "m_tipsTxt");
    _confimButton = RequireChild<UI::Button>(view, "btn_submit");
    _cancelButton = RequireChild<UI::Button>(view, "btn_cancel");

    _titleTxt->SetText(CommonMethods::ClientString(TitleTextId));
    _tipsTxt->SetText(CommonMethods::ClientString(TipsTextId));
    _confimButton->SetTitle(CommonMethods::ClientString(ConfirmTextId));
    _cancelButton->SetTitle(CommonMethods::ClientString(CancelTextId));
    _confimButton->OnClick().Set(Bind(this, &UpdateTipWindow::OnConfirmButtonClick));
    _cancelButton->OnClick().Set(Bind(this, &UpdateTipWindow::OnCancelButtonClick));
}

void UpdateTipWindow::OnDestroy() {
    for (const Ref<UI::Button>& button : {_confimButton, _cancelButton}) {
        if (button) button->OnClick().Clear();
    }
}

// By hand: the text is the server's and of any length, and the standard matcher needs stack for each character.
bool UpdateTipWindow::IsUrl(std::string_view str) {
    // The scheme must be in lower case.
    if (!str.starts_with("http://") && !str.starts_with("https://")) return false;
    str.remove_prefix(str.find("//") + 2);
    const std::string_view host = str.substr(0, str.find('/'));
    // The search for a dot comes first: it fails for an empty host, for which front and back would
    // be undefined.
    const bool isDotted =
        host.find('.') != host.npos && host.front() != '.' && host.back() != '.' && host.find("..") == host.npos;
    // A colon is in neither set, so "a.com:80" fails. So does "a.com?x=1", because without a slash
    // the question mark counts as part of the host.
    return isDotted && HasOnlyWordsAnd("-.", host) && HasOnlyWordsAnd("- ./?%&=", str.substr(host.size()));
}

void UpdateTipWindow::OnConfirmButtonClick() {
    // Only now: the version check stores the address after it has opened this window.
    _downLoadUrl = VersionManager::Instance().AndroidDownLoadUrl();
    // With an unusable address the game just quits.
    if (IsUrl(_downLoadUrl)) JumpAppstore::JumpAppstoreScenes(_downLoadUrl);
    OnCancelButtonClick();
}

void UpdateTipWindow::OnCancelButtonClick() {
    Hide();
    Lifecycle::RequestQuit();
}

}  // namespace Game::inline Module::inline User
