/*
 * Declares the panel that lists the player's memories. It holds no records itself: it refers to
 * the proxy for them and owns only the frame and the row views.
 */
#pragma once

#include <vector>

#include "core/ui/FairyBase.h"
#include "core/ui/frames/PanelCommonBase.h"
#include "engine/ui/List.h"
#include "story/memories/MemoryItemView.h"

namespace Game {

/// The gallery of memories. `MemoriesFacade` registers and removes it.
class MemoriesMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "MemoriesMediator";

    MemoriesMediator() : FairyBase(NAME) {}

    // Takes nothing, since the records come from the proxy.
    void SetData() { SetDataComplete(); }

    std::string SetPackageName() const override { return "Panel_Memories"; }
    std::string GetViewComponentName() const override { return NAME; }
    void GetMediatorData() override;
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

private:
    // The index is a place in the proxy's MemoryDatas, not a memory's id.
    void RenderMemory(int index, const UI::List::Row& row);

    Ref<MemoriesProxy> proxy_;
    Own<PanelCommonBase> frame_;
    Ref<UI::List> list_;
    // In the order of rendering; emptied before each filling and when the view is destroyed.
    std::vector<Own<MemoryItemView>> items_;
};

}  // namespace Game
