#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/module/Mediator.h"
#include "core/ui/IResourceEffectInterface.h"
#include "core/ui/PanelTypes.h"
#include "core/ui/RequireChild.h"
#include "engine/base/Hold.h"

namespace Game {

struct PanelConfig;

/// The mediator of one full-screen panel: it gets its view from the `UIManager` when it is registered, runs the
/// subclass's hooks in a fixed order, and lets the view go when it is removed. A panel whose view could not be made
/// skips the hooks that need one and can still be closed. The facade owns it.
class FairyBase : public Mediator, public IResourceEffectInterface {
public:
    explicit FairyBase(std::string mediatorname, bool reverseChange = false);

    /// `AddEventListener`, `GetMediatorData`, the view, `GetUIElement`, and `InitComplete` if the data is ready.
    void OnRegister() override;
    /// `RemoveEventListener`, `OnDestoryView` or `OnRecycleView`, `RemoveFromResourcesLocationDic`, then the view goes.
    void OnRemove() override;

    /// Subscribe to events here; there is no view yet.
    virtual void AddEventListener() {}
    virtual void RemoveEventListener() {}
    virtual void GetMediatorData() {}
    /// The id of its row in the Panel table. A panel without one names its package and component instead.
    virtual int ConfigId() const { return -1; }
    virtual std::string SetPackageName() const { return "子类必须重写包名!"; }
    /// Find the widgets of `PanelView` and bind their clicks here.
    virtual void GetUIElement() {}
    virtual std::string GetViewComponentName() const { return "子类必须重写UI组件名称！"; }
    /// Fill the view here. Runs once view and data are ready, and again at every later `SetDataComplete`.
    virtual void InitComplete() {}
    /// The view is about to be disposed.
    virtual void OnDestoryView() {}
    /// The view is about to be parked; the next mediator of the panel gets it as it is left.
    virtual void OnRecycleView() {}
    void AddToResourcesLocationDic() override {}
    void RemoveFromResourcesLocationDic() override {}
    virtual Ref<UI::Widget> GetUIWidgetByName(std::string_view widgetName) const;

    // What the show types of other panels do to this one.
    virtual void Hide() { ChangeVisible(false); }
    virtual void ReShow() { ChangeVisible(true); }
    virtual void Freeze() { ChangeVisible(false); }
    virtual void Unfreeze() { ChangeVisible(true); }

    void ChangeVisible(bool isShow);
    void SetActive(bool bactive) { ChangeVisible(bactive); }

    void SetUIBaseInfo(std::shared_ptr<const PanelConfig> config);
    int Layer() const { return layer_; }
    Game::PanelType PanelType() const { return panelType_; }
    PanelShowType ShowType() const { return showType_; }

    /// Among the children of the root; -1 when the view is not there.
    int ViewIndex() const;

    // These reach every child of the root that is drawn under this panel, windows included.
    void HideAllOtherPanels() const;
    void HideBelowAllComponetWithoutLogin() const;
    /// The one of that name is shown.
    void HideBelowAllComponetWithout(std::string_view name) const;
    /// Skips those with the `OrphanFlag`.
    void ShowBelowAllComponent() const;

    /// None before registration and after removal.
    Ref<UI::Component> PanelView;
    std::shared_ptr<const PanelConfig> Cfg;

protected:
    void SetDataComplete();

    template <class T = UI::Widget>
    Ref<T> Child(std::string_view name) const {
        return RequireChild<T>(PanelView, name);
    }

    std::string _viewName;

private:
    void InitMediatorUI();
    void CheckInit();
    std::vector<Ref<UI::Widget>> ViewsBelow() const;

    bool _activeState = false;
    bool _setUIComplete = false;
    bool _setDataComplete = false;
    bool joined_ = false;  // the UI manager has been asked for a view
    Hold::Token idleHold_;
    int layer_ = 0;
    Game::PanelType panelType_ = Game::PanelType::Normal;
    PanelShowType showType_ = PanelShowType::Normal;
};

}  // namespace Game
