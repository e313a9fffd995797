#pragma once

#include "core/ui/popups/ClosedWindows.h"
#include "engine/base/Operation.h"
#include "engine/ui/TextInput.h"
#include "services/popups/FormWindow.h"

namespace Game {

/// The feedback form. It hands its text to the help desk, and closes only when that has taken it; the next one is
/// accepted three minutes later.
class ContactServiceWindow final : public FormWindow {
public:
    static constexpr const char* NAME = ClosedWindows::ContactService;
    static constexpr int SEND_INVERTAL = 3;
    static constexpr double SEND_INVERTAL_SEC = 60.0 * SEND_INVERTAL;

    ContactServiceWindow();

private:
    void OnInit() override;
    void OnConfirmButtonClick() override;

    Ref<UI::TextInput> _contentTxt;
    Operation<bool> handingIn_;
};

}  // namespace Game
