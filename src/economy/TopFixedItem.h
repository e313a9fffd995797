#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"
#include "core/ui/FairyItemBase.h"
#include "engine/ui/Graph.h"

namespace Engine::UI {
class Label;
class Text;
}  // namespace Engine::UI

namespace Game {

/// A panel's claim to the resource bar.
struct TopFixedItemRecord {
    /// A child of the panel's view that marks the bar's top left corner. The bar measures 1260 × 64.
    Ref<UI::Graph> PosCom;
    Ref<FairyBase> View;
    /// Runs when the bar comes back because a panel above has closed.
    Delegate<> OnBack = {};
};

/// The strip of the four counters. There is one for the run, which panels borrow: it shows in the one that attached
/// last, and goes back to the one before when that lets go. Its icons are the targets of flying rewards.
class TopFixedItem final : public FairyItemBase {
public:
    static TopFixedItem& Instance() { return PerRun<TopFixedItem>(); }
    TopFixedItem();

    /// Replaces an earlier record of the same panel.
    void AttachToView(TopFixedItemRecord record);
    /// For a panel that closes; harmless for one that never attached.
    void RemoveFormView(const Ref<FairyBase>& view);
    /// The plus buttons of power, gold and Yurbel. That of the diamonds is always there.
    void ShowAddBtn(bool res, bool gold, bool yurbel);
    /// The top left corner of a counter's icon, on the root.
    Vec3 GetResourceItemPosition(ResourceType resourceType) const;

    void AddEventListener() override;
    void GetUIElement() override;
    void AddToResourcesLocationDic() override;

private:
    struct Counter {
        Ref<UI::Label> label;
        Ref<UI::Widget> icon, plus;
    };

    const Counter& CounterOf(ResourceType type) const;
    void OnCounterClicked(ResourceType type);
    void OnUpdatePlayerResourceInfo(int power, int gold, int diamond, int yurbel);
    void OnUpdateSingleResource(ResourceType type, int amount);
    void OnUpdatePowerTime(std::int64_t seconds);
    void OnUnLimitPowerStateChange();
    void ShowUnLimitPowerTime();
    void SetTo(const TopFixedItemRecord& record);

    std::array<Counter, 4> counters_;  ///< in the order of the resource ids
    Ref<UI::Text> _resPowerNum;
    std::vector<TopFixedItemRecord> _attachViews;  ///< the last one shows the bar
    int _powerNum = 0;
    bool initComplete = false;
    int unlimitPowerTimerId = 0;
    Subscriptions subscriptions_;
};

}  // namespace Game
