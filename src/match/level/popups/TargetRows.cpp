/*
 * Builds one row for each target with a positive count, after taking back the rows shown before.
 */
#include "match/level/popups/TargetRows.h"

#include "core/ui/CommonMethods.h"
#include "engine/ui/List.h"

namespace Game {

void TargetRows::Show(const Ref<UI::List>& list, const MatchProxy::Targets& targets, bool bShowTickImg) {
    // Comes before _targetList changes, because the old rows must go back to the old list.
    Clear();
    _targetList = list;
    for (const auto& [id, count] : targets) {
        if (count <= 0) continue;
        MatchTargetViewItem& row = *_targetViewItems.emplace_back(MakeOwn<MatchTargetViewItem>());
        row.SetComponent(list->AddRow());
        row.SetData(id, count, bShowTickImg);
    }
    list->LayOutNow();
}

void TargetRows::Clear() {
    CommonMethods::ClearViewList(_targetViewItems);
    if (_targetList) _targetList->ReturnAllRows();
}

}  // namespace Game
