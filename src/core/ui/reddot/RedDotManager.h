#pragma once

#include <map>
#include <vector>

#include "core/Singleton.h"
#include "core/ui/reddot/RedDotType.h"
#include "engine/base/Ref.h"

namespace Game {

class RedDotItem;

/// The flag of one kind of red dot.
class RedDotBase {
public:
    void SetRedDotState(bool state) { _redDotVisible = state; }
    bool ShowRedDot() const { return _redDotVisible; }

private:
    bool _redDotVisible = false;
};

/// Keeps a flag for each kind of red dot and refreshes the badges that watch it. There is no tree of kinds: the badge
/// of a menu lists the kinds of all its entries. It lasts for the run, and the flags are not saved.
class RedDotManager : public Singleton<RedDotManager> {
public:
    /// Turns every kind off, without telling the badges. Until then there are no flags to set.
    void Init();

    /// Refreshes the kind's badges, also when the flag stays as it was.
    void SetRedDotData(RedDotType type, bool state);
    void NotifyAll(RedDotType redDotType);
    /// Whether any of the kinds is on.
    bool Check(const std::vector<RedDotType>& types) const;

    void RegisterRedDot(const std::vector<RedDotType>& typs, const Ref<RedDotItem>& item);
    void UnregisterRedDot(const Ref<RedDotItem>& item);

private:
    void RegisterRedDotItem(RedDotType type, const Ref<RedDotItem>& item);
    bool CheckRedDot(RedDotType type) const;

    std::map<RedDotType, RedDotBase> _redDotDataDic;
    std::map<RedDotType, std::vector<Ref<RedDotItem>>> _redDotViewDic;
};

}  // namespace Game
