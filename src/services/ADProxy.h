#pragma once

#include <map>
#include <memory>
#include <vector>

#include "core/events/Subscriptions.h"
#include "core/module/Proxy.h"
#include "services/ADItem.h"

namespace Game {

/// Keeps the daily quotas of the rewarded ads, plays an ad on `Ad_StartToWatchADs`, and pays, counts and announces the
/// view that earned its reward. It refuses no request: panels offer an ad only while its item has views left. It has
/// items from `Ad_InitAdData` on.
class ADProxy final : public Proxy {
public:
    static constexpr const char* NAME = "ADProxy";

    ADProxy() : Proxy(NAME) {}

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

    /// None for a place without a sound row.
    std::shared_ptr<ADItem> GetADInfo(ADType type) const;
    /// 0 without an item.
    int GetLeftTimes(ADType type) const;

    /// The views used today in all places.
    int AdAllUerOrder() const;

private:
    /// An ad that was asked for. Its reward may come late, and after midnight.
    struct Request {
        ADItem view;   ///< as it was offered
        int argument;  ///< what the requester wants back with `Ad_OnADPlayComplete`
        bool isOfToday = true;
    };

    void OnInitAdData();
    void OnServerTime();
    void OnStartToWatch(ADType type, int argument);
    void OnRewardEarned();
    void OnResetTimes(ADType type);

    std::vector<std::shared_ptr<ADItem>> _adList;
    std::map<int, Request> requests_;  ///< by number; those that never earned their reward stay
    int lastRequest_ = 0;
    Subscriptions subscriptions_;
};

}  // namespace Game
