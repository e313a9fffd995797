/*
 * Raises the tutorial event for the first Guide row that matches a panel not yet marked as opened.
 */
#include "core/ui/FirstOpenTutorial.h"

#include "config/SystemTables.h"
#include "core/events/EventCenter.h"
#include "userdata/BeginnerTutorialDataInfo.h"

namespace Game {

void CheckOpenBeginnerTutorial(const std::string& panelName) {
    constexpr int OpensWithPanel = 5;
    if (panelName.empty() || BeginnerTutorialDataInfo::HadShowBeginnerTutorial(panelName)) return;
    // Marked before the search, so a panel without a matching row is not searched for again.
    BeginnerTutorialDataInfo::Add2OpenedList(panelName);
    for (const auto& [id, step] : GuideCfgManager::Instance().TableDataDict()) {
        if (step->premise != OpensWithPanel || step->uiName != panelName) continue;
        return Raise(GameEventType::BeginnerTutorial_BuildBeginnerTutorialMediator, id);
    }
}

}  // namespace Game
