#pragma once

#include <string>
#include <string_view>

#include "core/ui/popups/ClosedWindows.h"
#include "engine/ui/Controller.h"
#include "engine/ui/TextInput.h"
#include "services/popups/FormWindow.h"

namespace Game {

/// Attaches a mobile number to the profile. No code is sent or checked: asking for one only starts a countdown, which
/// goes on when the window is closed and opened again.
class BindPhoneWindow final : public FormWindow {
public:
    static constexpr const char* NAME = ClosedWindows::BindPhone;
    static constexpr int GETCODE_CD = 30;

    /// A mobile number of mainland China, with or without white space around it.
    static bool PhoneNbrIsLegal(std::string_view text);

    BindPhoneWindow();

    void SetData();

private:
    void OnHide() override;
    void OnConfirmButtonClick() override;
    void OnGetCodeButtonClick();
    void ResumeFromRecord();
    void StartCountdown(int seconds);
    void OnTick();
    std::string TypedNumber() const;

    Ref<UI::TextInput> _phoneNbrTxt, _verificationCode;
    Ref<UI::Text> _countDownTip, _statusTxt;
    Ref<UI::Controller> _stateCtrl;
    int leftTime = 0;
};

}  // namespace Game
