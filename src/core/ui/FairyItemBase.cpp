/*
 * Brings a component and its data together in either order: each arrival sets its flag and runs
 * the same check, which fills the view once both are there. Teardown unsubscribes first, then
 * `OnDestory` by default drops the flight targets.
 */
#include "core/ui/FairyItemBase.h"

#include "core/defines/SysPathDefine.h"
#include "core/ui/ResourceEffectManager.h"

namespace Game {

void FairyItemBase::SetComponent(const Ref<UI::Component>& component, std::string viewName) {
    _viewItem = component;
    _viewName = std::move(viewName);
    // Runs before the component is checked, so it pairs with `RemoveEventListener`, which teardown
    // calls in either case.
    AddEventListener();
    if (!_viewItem) return Console::Error("The item view \"{}\" has no component", _viewName);
    GetUIElement();
    _setUIComplete = true;
    CheckUIAndDataComplete();
}

void FairyItemBase::SetDataComplete() {
    _setDataComplete = true;
    CheckUIAndDataComplete();
}

void FairyItemBase::CheckUIAndDataComplete() {
    if (_setUIComplete && _setDataComplete && _viewItem) InitComplete();
}

void FairyItemBase::OnDestoryComponent() {
    RemoveEventListener();
    OnDestory();
}

void FairyItemBase::SetActive(bool active) {
    if (_viewItem) _viewItem->SetVisible(active);
}

void FairyItemBase::RemoveFromResourcesLocationDic() {
    // A view name that stands for no location has no targets to forget.
    const auto location = ParseResourcesLocationType(_viewName);
    if (!location) return;
    ResourceEffectManager::Instance().RemoveResouceDicFromResourceLocationDic(*location);
    Console::Log("RemoveFromResourcesLocationDic {}", _viewName);
}

std::string FairyItemBase::GetCommonResIcon(ResourceType resType, bool bigIcon) {
    const auto icon = [&](const char* name) {
        // Gold with `bigIcon` gives the path followed by res_gold_big, without it res_gold.
        return fmt::format("{}res_{}{}", SysPathDefine::MAIN_RES_PATH, name, bigIcon ? "_big" : "");
    };
    switch (resType) {
        case ResourceType::Diamond: return icon("diamond");
        case ResourceType::Gold: return icon("gold");
        case ResourceType::Power: return icon("power");
        case ResourceType::Yurbel: return icon("yurbel");
        default: return {};
    }
}

}  // namespace Game
