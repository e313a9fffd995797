/*
 * Runs a form with a phone number, a code and a countdown, whose pages are switched by the
 * controller "bindState". `SetData` either shows the bound number or prepares the inputs and
 * resumes an earlier countdown. The remaining seconds and the typed number outlive the window in a
 * record of the `PopupManager`, which `OnHide` writes and `ResumeFromRecord` reads. Confirming
 * hands over the number once it has the right form and some code has been typed.
 */
#include "services/popups/BindPhoneWindow.h"

#include <algorithm>
#include <cmath>

#include "core/time/TimeHelper.h"
#include "core/ui/ButtonTexts.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/PopupManager.h"
#include "engine/text/Characters.h"
#include "userdata/PlayerBaseInfo.h"

namespace Game {
namespace {

constexpr int TitleText = 7010013;
constexpr int CountdownText = 7010023;
constexpr int EnterCodeText = 7010024;
constexpr int BoundNumberText = 7010025;
constexpr int BoundText = 7010026;
constexpr int NumberPrompt = 7010169;
constexpr int CodePrompt = 7010170;
constexpr int GetCodeText = 7010171;
constexpr int BadNumberTip = 7010172;

template <class... Values>
std::string TextOf(int id, const Values&... values) {
    return Format(CommonMethods::ClientString(id), values...);
}

}  // namespace

// The carriers' prefixes together are 13x to 18x, but for those that end in 4.
bool BindPhoneWindow::PhoneNbrIsLegal(std::string_view text) {
    const std::string number = Characters::Trimmed(text);
    const auto isDigit = [](char letter) { return letter >= '0' && letter <= '9'; };
    // The length is checked first, so the positions read below exist.
    if (number.size() != 11 || !std::ranges::all_of(number, isDigit)) return false;
    // A number that starts with 139 passes; one that starts with 134 or 120 does not.
    return number[0] == '1' && number[1] >= '3' && number[1] <= '8' && number[2] != '4';
}

BindPhoneWindow::BindPhoneWindow() : FormWindow(NAME, TitleText, ConfirmTextId) {
    // Without content the fields stay null, which is why `TypedNumber` tests its input.
    if (!Content()) return;
    _phoneNbrTxt = RequireChild<UI::TextInput>(Content(), "m_inputphone");
    _verificationCode = RequireChild<UI::TextInput>(Content(), "m_inputcode");
    _countDownTip = RequireChild<UI::Text>(Content(), "m_getcodecd");
    _statusTxt = RequireChild<UI::Text>(Content(), "m_tips");
    _stateCtrl = Content()->GetController("bindState");
}

void BindPhoneWindow::SetData() {
    if (PlayerBaseInfo::HadBindPhone()) {
        _stateCtrl->SetPage("bound");
        RequireChild<UI::Text>(Content(), "m_stateText")
            ->SetText(TextOf(BoundNumberText, PlayerBaseInfo::BindPhoneNumber()));
        return _statusTxt->SetText(TextOf(BoundText));
    }
    _phoneNbrTxt->SetPrompt(TextOf(NumberPrompt));
    _verificationCode->SetPrompt(TextOf(CodePrompt));
    const auto getCode = RequireChild<UI::Button>(Content(), "btn_getcode");
    getCode->SetTitle(TextOf(GetCodeText));
    getCode->OnClick().Set(Bind(this, &BindPhoneWindow::OnGetCodeButtonClick));
    ResumeFromRecord();
}

void BindPhoneWindow::ResumeFromRecord() {
    const auto record = PopupManager::Instance().GetUITimer(NAME);
    if (!record) return;
    // The number is put back before the countdown starts, because `StartCountdown` writes it into
    // the status text.
    if (record->contains("phoneNbr")) _phoneNbrTxt->SetText(std::get<std::string>(record->at("phoneNbr")));
    const double passed = Clock::GameTime() - std::get<double>(record->at("recordTime"));
    // Time goes on while the window is closed: with 20 seconds left and 5.4 passed, 14.6 is
    // rounded down to 14. The tolerance is added before rounding, so that a value just short of a
    // whole second does not lose it.
    const double left = std::floor(std::get<int64_t>(record->at("leftTime")) - passed + Clock::Tolerance);
    if (left >= 1) StartCountdown(static_cast<int>(left));
}

void BindPhoneWindow::OnHide() {
    // Only a running countdown is worth a record, and a bound number needs none.
    if (PlayerBaseInfo::HadBindPhone() || leftTime <= 0) return;
    ParameterTable record{{"leftTime", leftTime}, {"recordTime", Clock::GameTime()}};
    if (const std::string number = TypedNumber(); !number.empty()) record["phoneNbr"] = number;
    PopupManager::Instance().UIRecord(NAME, std::make_shared<ParameterTable>(std::move(record)));
}

std::string BindPhoneWindow::TypedNumber() const {
    return _phoneNbrTxt ? Characters::Trimmed(_phoneNbrTxt->GetText()) : "";
}

void BindPhoneWindow::OnGetCodeButtonClick() {
    PhoneNbrIsLegal(TypedNumber()) ? StartCountdown(GETCODE_CD) : CommonMethods::ShowMiddleTips(BadNumberTip);
}

// The button is away for as long as the timer runs, and the timer ends with the window.
void BindPhoneWindow::StartCountdown(int seconds) {
    leftTime = seconds;
    _stateCtrl->SetPage("counting");
    _statusTxt->SetText(TextOf(EnterCodeText, TypedNumber()));
    _countDownTip->SetText(TextOf(CountdownText, leftTime));
    // The timer fires once a second and as often as there are seconds, so the last tick is the one
    // that brings `leftTime` to 0.
    TimeHelper::AddRealTimer(Bind(this, &BindPhoneWindow::OnTick), 1, TimeUnit::Second, seconds);
}

void BindPhoneWindow::OnTick() {
    // At 0 the page with the button returns, and the countdown text is left alone.
    if (--leftTime <= 0) return _stateCtrl->SetPage("entering");
    _countDownTip->SetText(TextOf(CountdownText, leftTime));
}

void BindPhoneWindow::OnConfirmButtonClick() {
    const std::string number = TypedNumber();
    // With a bound number, or with the code or the number left empty, confirming just closes the
    // window. A number of the wrong form keeps it open, so that it can be corrected.
    if (!PlayerBaseInfo::HadBindPhone() && !_verificationCode->GetText().empty() && !number.empty()) {
        if (!PhoneNbrIsLegal(number)) return CommonMethods::ShowMiddleTips(BadNumberTip);
        // This comes before `Hide`, so that `OnHide` asks about the binding only after the number
        // has been handed over.
        PlayerBaseInfo::BindPhone(number);
    }
    Hide();
}

}  // namespace Game
