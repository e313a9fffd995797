// The garden's characters in every state of Role.csv, as large as the usual view shows them. Study them with --strip.

#include <fmt/core.h>

#include "config/WorldTables.h"
#include "core/defines/SysPathDefine.h"
#include "core/resources/ResourceManager.h"
#include "engine/anim/Animator.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/ui/Root.h"
#include "support/driver/Place.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

// Walks through the role table and sets up one figure for each state of each role, so that all of
// them play side by side. The heading turns every figure alike, which is all that distinguishes
// the two places.
void ShowEveryState(float heading) {
    constexpr int Columns = 9;
    Play::StartGame();
    Travel::ToMain();  // or the garden would load over the lawn
    UI::Root::Instance().SetVisible(false);
    Scenes::LoadNow("GalleryLawn");

    int next = 0;
    for (const auto& [id, role] : RoleCfgManager::Instance().TableDataDict()) {
        // Only the first model of a role is shown; it is loaded once and instantiated for each of
        // the states.
        const auto model = ResourceManager::Instance().LoadResource<Template>(
            fmt::format(SysPathDefine::ROLE_AND_NPC_TEMPLATE_PATH, role->modelNames.front()));
        for (const std::string& state : role->actionNames) {
            // Fills rows of nine without a break between roles. Figure 11 gets column 2 and row 1,
            // and so stands at x -8.6 and y 2.6.
            const auto column = static_cast<float>(next % Columns), row = static_cast<float>(next / Columns);
            ++next;
            const auto figure = model->Instantiate();
            figure->SetLocalPosition({column * 4.2f - 17, 6.8f - row * 4.2f, 0});
            figure->SetLocalAngles({0, heading, 0});
            const auto animator = figure->Find<Animator>();
            // Counts as moving only in the state that the role names as its movement; this is set
            // before the state is played.
            animator->SetMoving(state == role->moveActName);
            animator->Play(state);
        }
    }
    Play::Wait(1.2);
}

const Place front("characters", "the eight characters in every state", [] { ShowEveryState(-30); });
const Place back("characters-back", "the same, facing up and to the left", [] { ShowEveryState(105); });

}  // namespace
}  // namespace Game
