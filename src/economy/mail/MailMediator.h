#pragma once

#include <vector>

#include "core/ui/FairyBase.h"
#include "economy/mail/MailInfoWindow.h"
#include "economy/mail/MailItemView.h"
#include "engine/ui/List.h"

namespace Game {

/// The list of mails, which makes way for the window of the one that is chosen. `MailFacade` registers and removes it.
class MailMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "MailMediator";

    MailMediator() : FairyBase(NAME) {}

    std::string SetPackageName() const override { return "Panel_Mail"; }
    std::string GetViewComponentName() const override { return NAME; }
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

    /// Shows the proxy's mails.
    void SetData() { SetDataComplete(); }

private:
    void ShowMailList();
    void HideThen(Delegate<> next);
    void OnMailListItemClick(UI::List::Row row);
    void ShowMailInfoWindow(std::size_t index);
    void CloseMailInfoWindow();

    Ref<UI::Component> view_;
    Ref<UI::List> list_;
    std::vector<Own<MailItemView>> _mailItemViewList;
    Ref<MailInfoWindow> _mailInfoW;
    bool isHidden_ = false;  ///< or on its way there
};

}  // namespace Game
