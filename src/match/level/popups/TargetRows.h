#pragma once

#include <vector>

#include "match/MatchProxy.h"
#include "match/level/screen/MatchTargetViewItem.h"

namespace Engine::UI {
class List;
}

namespace Game {

/// The row of targets in a popup, which owns it.
class TargetRows {
public:
    /// One row for each target whose count is above 0, in place of what was shown.
    void Show(const Ref<UI::List>& list, const MatchProxy::Targets& targets, bool bShowTickImg);
    void Clear();

private:
    Ref<UI::List> _targetList;
    std::vector<Own<MatchTargetViewItem>> _targetViewItems;
};

}  // namespace Game
