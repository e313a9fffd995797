#include "assets/checks/Checks.h"
#include "config/MatchTables.h"
#include "engine/json/Json.h"
#include "formats/LevelData.h"

namespace ContentBuild {

// The game runs the same check when it loads a level, and then builds no board.
void CheckLevels(const Inspection& inspection) {
    const auto elements = inspection.Rows<Game::ElementCfgManager>();
    const auto isTargetKind = [&](int id) {
        return elements.contains(id) && Game::IsTargetLayer(elements.at(id).layer);
    };

    for (const Output* file : inspection.Below(Game::LEVEL_ROOT_PATH)) {
        const auto text = Engine::Json::Parse(file->data.View());
        if (!text) continue;  // its builder has said so
        const auto level = Engine::Json::Map<Game::LevelData>(*text);
        if (!level) {
            inspection.Problem(*file, level.line, level.error);
            continue;
        }
        for (const Game::LevelFault& fault : Game::CheckLevel(*level, isTargetKind)) {
            inspection.Problem(*file, fault.LineIn(*text), fault.Text());
        }
    }
}

}  // namespace ContentBuild
