/*
 * Takes a typed code, turns it into a command to add or remove an item or a resource, and raises
 * the matching event. The confirm button runs Parse, then Run, then hides the window; a code that
 * cannot be parsed shows a tip and leaves the window open.
 */
#include "economy/mail/ExchangeCodeWindow.h"

#include <optional>

#include "core/events/EventCenter.h"
#include "core/ui/ButtonTexts.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "engine/text/Characters.h"
#include "engine/text/ParseInteger.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Ui.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int TitleText = 7010115, PromptText = 7010133;
constexpr int EmptyText = 7010198, InvalidText = 7010199;

// The two views point into the typed text, so a command must not outlive that string.
struct Command {
    std::string_view operation, kind;
    int id, count;
};

bool InputCodeIsLegal(std::string_view text) {
    return !Characters::Trimmed(text).empty();
}

/// Takes the next piece off the text; empty when there is none.
std::string_view NextPiece(std::string_view& text) {
    constexpr std::string_view Separators = "_ ";
    // Leading separators are skipped as a group: "__add item" yields "add" and leaves " item".
    // Text made of separators alone becomes empty.
    text.remove_prefix(std::min(text.find_first_not_of(Separators), text.size()));
    const std::string_view piece = text.substr(0, text.find_first_of(Separators));
    text.remove_prefix(piece.size());
    return piece;
}

// Reads what stands between the first '@' and the next one, or the end: "x@add_res_5_20@y" gives
// add, res, 5 and 20. Pieces after the fourth are ignored.
std::optional<Command> Parse(std::string_view code) {
    const auto sign = code.find('@');
    if (sign == code.npos) return {};
    code.remove_prefix(sign + 1);
    code = code.substr(0, code.find('@'));
    // Each call shortens the code, so the four reads must keep this order.
    const std::string_view operation = NextPiece(code);
    const std::string_view kind = NextPiece(code);
    const auto id = ParseInteger(NextPiece(code));
    const auto count = ParseInteger(NextPiece(code));
    if (!InputCodeIsLegal(operation) || !InputCodeIsLegal(kind) || !id || !count) return {};
    return Command{operation, kind, *id, *count};
}

// The words must match exactly, capitals included. Another operation or kind raises no event.
void Run(const Command& command) {
    const bool adds = command.operation == "add";
    if (!adds && command.operation != "Red") return;
    if (command.kind == "item") {
        Raise(adds ? Event::User_AddPackageItem : Event::User_ReducePackageItem, command.id, command.count);
    } else if (command.kind == "res") {
        Raise(adds ? Event::MainView_AddUserResource : Event::MainView_ReduceUserResource, ResourceType{command.id},
              command.count);
    }
}

}  // namespace

ExchangeCodeWindow::ExchangeCodeWindow() {
    SetContent(UIManager::Instance().CreateUIPanel(NAME, "Item_Component"));
}

void ExchangeCodeWindow::OnInit() {
    RequireChild<UI::TextInput>(Content(), "m_input")->SetPrompt(CommonMethods::ClientString(PromptText));
    const auto submit = RequireChild<UI::Button>(Content(), "btn_submit");
    submit->SetTitle(CommonMethods::ClientString(ConfirmTextId));
    submit->OnClick().Set(Bind(this, &ExchangeCodeWindow::OnConfirmButtonClick));

    _windowFrame = MakeOwn<TipsWindowFrame>();
    _windowFrame->SetComponent(RequireChild<UI::Component>(Content(), "frame"));
    _windowFrame->SetData(CommonMethods::ClientString(TitleText), /*happyOrSad=*/true);
}

void ExchangeCodeWindow::OnConfirmButtonClick() {
    const std::string code = RequireChild<UI::TextInput>(Content(), "m_input")->GetText();
    const auto command = Parse(code);
    // A code of nothing but blanks gets the text for empty input, other unreadable ones the text
    // for invalid input.
    if (!command) return CommonMethods::ShowMiddleTips(InputCodeIsLegal(code) ? InvalidText : EmptyText);
    Run(*command);
    Hide();
}

void ExchangeCodeWindow::OnGone() {
    // The user panel is asked to close along with this window.
    Raise(Event::User_CloseUserMediator);
    Raise(Event::UICommon_CloseWindowPanel, NAME);
}

void ExchangeCodeWindow::OnDestroy() {
    // Moving the frame out first leaves the member empty, so a second call finds nothing to
    // destroy.
    if (const auto frame = std::move(_windowFrame)) frame->OnDestoryComponent();
}

}  // namespace Game
