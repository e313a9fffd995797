/*
 * Starts a panel's tutorial at its first opening and tells the caller whether a matching Guide row
 * was found.
 */
#include "core/ui/FirstOpening.h"

#include "config/SystemTables.h"
#include "core/events/EventCenter.h"
#include "core/types/TutorialSource.h"
#include "userdata/BeginnerTutorialDataInfo.h"
#include "userdata/UserDataManager.h"

namespace Game {

bool CheckOpenBeginnerTutorial(const std::string& panelName) {
    if (BeginnerTutorialDataInfo::HadShowBeginnerTutorial(panelName)) return false;
    BeginnerTutorialDataInfo::Add2OpenedList(panelName);
    // Saved before the event goes out and whether or not a row matches, so a later opening returns
    // false at the check above.
    UserDataManager::Instance().SerializeBeginnerTutorialData();
    for (const auto& [id, step] : GuideCfgManager::Instance().TableDataDict()) {
        if (BeginnerTutorialType{step->premise} != BeginnerTutorialType::FirstOpenPanelType) continue;
        if (step->uiName != panelName) continue;
        Raise(GameEventType::BeginnerTutorial_BuildBeginnerTutorialMediator, id);
        return true;
    }
    return false;
}

}  // namespace Game
