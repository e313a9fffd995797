#pragma once

#include "core/ui/FairyBase.h"

namespace Game {

/// A panel of the shop or a raffle, which comes by its transition "m_show" and goes by "m_hide". It may be opened again
/// at any time, also while it goes.
class ShopPanel : public FairyBase {
public:
    using FairyBase::FairyBase;

    std::string SetPackageName() const override { return "Panel_Shop"; }
    std::string GetViewComponentName() const override { return MediatorName(); }

    /// Brings it to the front and fills it anew.
    void ShowMediator();

protected:
    /// Harmless while it goes already.
    void HideMediator();
    bool IsClosing() const { return _hadExit; }
    virtual void OnShowComplete() {}
    /// Raises the event that removes the panel.
    virtual void OnHideComplete() = 0;

private:
    bool _hadExit = false;
};

}  // namespace Game
