#pragma once

#include <vector>

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"
#include "core/ui/frames/PanelCommonBase.h"
#include "economy/backpack/PackageItemView.h"
#include "engine/ui/List.h"

namespace Game {

/// The backpack's panel: the items of one kind in piles, the chosen one beside them, and a button for those that can be
/// used. It borrows the resource bar. `BackpackFacade` registers and removes it.
class BackpackMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "BackpackMediator";

    BackpackMediator() : FairyBase(NAME) {}

    /// Opens the keepsakes, with nothing chosen.
    void SetData() { SetDataComplete(); }

    std::string SetPackageName() const override { return "Panel_Backpack"; }
    std::string GetViewComponentName() const override { return NAME; }
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

private:
    void ShowList();
    void AddCells(const std::shared_ptr<const ItemsConfig>& item, int count);
    void OnRowClick(const UI::List::Row& row);
    void ShowSelected();
    void OnUse();
    void OnClose();

    Own<PanelCommonBase> frame_;
    Ref<UI::Controller> itemType_;  ///< its page is the `PackageItemType` shown
    Ref<UI::List> list_;
    std::vector<Own<PackageItemView>> _curShowViewList;
    Ref<PackageItemView> selected_;
    Subscriptions subscriptions_;
};

}  // namespace Game
