#pragma once

#include <string>
#include <string_view>

#include "core/types/ResourceType.h"
#include "core/ui/IResourceEffectInterface.h"
#include "core/ui/RequireChild.h"

namespace Game {

/// Drives a part of a panel or window: a list row, a frame, a badge. Its owner holds it in an `Own`, binds a component
/// and hands it data in either order, and ends it with `OnDestoryComponent`. The component is not its own.
class FairyItemBase : public Object, public IResourceEffectInterface {
public:
    /// `AddEventListener`, `GetUIElement`, and `InitComplete` if the data is ready. With a missing component only the
    /// first, and a console line.
    void SetComponent(const Ref<UI::Component>& component, std::string viewName = {});
    /// `RemoveEventListener`, then `OnDestory`.
    void OnDestoryComponent();
    void SetActive(bool active);

    virtual void AddEventListener() {}
    virtual void RemoveEventListener() {}
    /// Find the widgets of `_viewItem` and bind their clicks here.
    virtual void GetUIElement() {}
    /// Fill the view here. Runs once view and data are ready, and again at every later `SetDataComplete`.
    virtual void InitComplete() {}
    virtual void OnDestory() { RemoveFromResourcesLocationDic(); }
    void AddToResourcesLocationDic() override {}
    /// Forgets the flight targets of the location that the view name names, if any.
    void RemoveFromResourcesLocationDic() override;

    /// The icon's address; empty for an id that is none of the four resources.
    static std::string GetCommonResIcon(ResourceType resType, bool bigIcon = false);

protected:
    void SetDataComplete();
    void CheckUIAndDataComplete();

    template <class T = UI::Widget>
    Ref<T> Child(std::string_view name) const {
        return RequireChild<T>(_viewItem, name);
    }

    Ref<UI::Component> _viewItem;
    std::string _viewName;

private:
    bool _setUIComplete = false;
    bool _setDataComplete = false;
};

}  // namespace Game
