/*
 * Sends the typed text to the help desk and waits for the answer before it closes. A click passes
 * three checks in turn: no hand-in is still running, the last accepted one is long enough ago, and
 * the text is not blank. The time of the last success is kept with the `PopupManager`, so the
 * waiting time also holds for a newly opened window.
 */
#include "services/popups/ContactServiceWindow.h"

#include "core/ui/CommonMethods.h"
#include "core/ui/PopupManager.h"
#include "engine/base/Clock.h"
#include "engine/text/Characters.h"
#include "services/HelpShiftTools.h"

namespace Game {
namespace {

constexpr int TitleText = 7010017;
constexpr int SendText = 7010018;
constexpr int PromptText = 7010135;
constexpr int ThanksTip = 7010019;
constexpr int TooSoonTip = 7010020;
constexpr int EmptyTip = 7010021;
constexpr int NotTakenTip = 7010392;

bool IsTooSoon() {
    const auto record = PopupManager::Instance().GetUITimer(ContactServiceWindow::NAME);
    // The limit is 60 * 3 = 180 seconds, and exactly 180 is still too soon. Without a record there
    // is nothing to wait for.
    return record &&
           Clock::GameTime() - std::get<double>(record->at("recordTime")) <= ContactServiceWindow::SEND_INVERTAL_SEC;
}

/// The player may have closed the window by now, and is told all the same.
void OnAnswered(const Ref<UI::Window>& window, bool taken) {
    // A refusal leaves before the record is written, so the player can try again at once with the
    // text still in place.
    if (!taken) return CommonMethods::ShowMiddleTips(NotTakenTip);
    if (window) window->Hide();
    const ParameterTable record{{"recordTime", Clock::GameTime()}};
    PopupManager::Instance().UIRecord(ContactServiceWindow::NAME, std::make_shared<ParameterTable>(record));
    CommonMethods::ShowMiddleTips(ThanksTip);
}

}  // namespace

ContactServiceWindow::ContactServiceWindow() : FormWindow(NAME, TitleText, SendText) {}

void ContactServiceWindow::OnInit() {
    _contentTxt = RequireChild<UI::TextInput>(Content(), "m_content");
    _contentTxt->SetPrompt(CommonMethods::ClientString(PromptText));
}

void ContactServiceWindow::OnConfirmButtonClick() {
    // A second click during a hand-in is ignored, which keeps the same text from being sent twice.
    if (!handingIn_.HasEnded()) return;
    if (IsTooSoon()) {
        return PopupManager::Instance().ShowMiddleAlertTip(
            Format(CommonMethods::ClientString(TooSoonTip), SEND_INVERTAL));
    }
    const std::string text = Characters::Trimmed(_contentTxt->GetText());
    if (text.empty()) return CommonMethods::ShowMiddleTips(EmptyTip);
    handingIn_ = HelpShiftTools::Instance().HandIn(text);
    handingIn_.Then(Bind(&OnAnswered, Ref<UI::Window>(this)));
}

}  // namespace Game
