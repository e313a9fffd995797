/*
 * Scans the Guide table on each call and answers the first row that matches both premise and
 * level, else none.
 */
#include "core/ui/LevelTutorial.h"

#include "config/SystemTables.h"

namespace Game {

std::optional<int> TutorialOfLevel(BeginnerTutorialType premise, int levelId) {
    for (const auto& [id, step] : GuideCfgManager::Instance().TableDataDict()) {
        if (BeginnerTutorialType{step->premise} == premise && step->levelId == levelId) return id;
    }
    return std::nullopt;
}

}  // namespace Game
