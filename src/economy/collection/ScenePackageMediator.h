#pragma once

#include <vector>

#include "core/ui/FairyBase.h"
#include "engine/ui/List.h"

namespace Game::inline Module::inline ScenePackage {

/// The garden collection: a card for each special building, which leads to its place and the style panel. It takes the
/// main view's place on the back stack. `ScenePackageFacade` registers and removes it.
class ScenePackageMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "ScenePackageMediator";

    ScenePackageMediator() : FairyBase(NAME, /*reverseChange=*/true) {}

    std::string SetPackageName() const override { return "Panel_ScenePackage"; }
    std::string GetViewComponentName() const override { return NAME; }
    void GetMediatorData() override { SetDataComplete(); }
    void GetUIElement() override;
    void InitComplete() override;

private:
    void OnShowTypeChange();
    void BuildingItemRender(int index, UI::List::Row item);
    void OnClickBuildingItem(UI::List::Row item);
    void OnClickMask();

    Ref<UI::List> list_;
    std::vector<int> shown_;
    bool isClosing_ = false;
};

}  // namespace Game::inline Module::inline ScenePackage
