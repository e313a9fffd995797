#pragma once

#include <memory>
#include <vector>

#include "core/types/ADType.h"
#include "engine/base/HandlerList.h"

namespace Game {

struct AdvConfig;

/// One place that offers a rewarded ad: its row of the Adv table and the views left today. The `ADProxy` makes the
/// items anew at each initialisation, and only for rows that can be paid; panels share them and read them.
struct ADItem {
    ADItem(std::shared_ptr<const AdvConfig> config, int times);

    /// The value of its `ADType`.
    int Id() const;
    ADType Type() const { return static_cast<ADType>(Id()); }
    /// Views left today; it says nothing where they are unlimited.
    int Times() const { return _times; }
    void SetTimes(int times) { _times = times; }
    int MaxTimes() const;
    /// A new day: all views are back.
    void Renew();
    /// Calls once, when that happens: for what is on the screen then.
    void OnRenewed(Engine::Delegate<> redraw) { shownBy_.AddOnce(std::move(redraw)); }
    bool bUnlimitedTime() const { return MaxTimes() == 0; }
    /// Whether a panel should offer the ad.
    bool HasViewsLeft() const { return bUnlimitedTime() || _times > 0; }
    /// Views used today.
    int SuccessOrder() const;

    /// What the coming view grants: a resource or an item, 0 for nothing.
    int AdParamId() const;
    /// How much of it. A row with one reward and a pool of amounts draws anew at every call.
    int AdValues() const;
    const std::vector<int>& ADCfgParamNum() const;
    /// A number whose meaning the offering panel knows.
    int AdPremise() const;

    /// Grants the reward of the coming view, a resource with the reward window. It does not count the view.
    void ReceiveReward() const;

private:
    /// The entry for the coming view, of a list that has one for each view of the day; else the first.
    int EntryOfView(const std::vector<int>& list) const;

    std::shared_ptr<const AdvConfig> _config;
    int _times;
    Engine::HandlerList<> shownBy_;
};

}  // namespace Game
