#pragma once

#include "core/ui/popups/ZoomingWindow.h"
#include "economy/MailProxy.h"

namespace Game {

/// One mail: its title, its text and its rewards, which are only shown. The mail panel opens it.
class MailInfoWindow final : public ZoomingWindow {
public:
    static constexpr const char* NAME = "MainInfoWindow";

    MailInfoWindow();

    void SetWindowData(const MailInfo& mail);

private:
    void OnInit() override;
    void OnGone() override;
};

}  // namespace Game
