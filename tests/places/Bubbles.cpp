/*
 * Registers two places in the fully restored garden: one with speech bubbles over six characters,
 * the other with the way points made visible. Speak places a character and gives it either a line
 * from the language table or the speaker's mark. The garden has to be entered first, as the
 * characters, the markers and the camera are looked up in it.
 */
#include "config/SystemTables.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/SpriteRenderer.h"
#include "support/driver/Garden.h"
#include "support/driver/Place.h"
#include "support/driver/Play.h"
#include "userdata/PlayerBaseInfo.h"
#include "world/CameraController.h"
#include "world/RoleAndNPCController.h"
#include "world/RoleComponent.h"

namespace Game {
namespace {

/// A line of 0 gives it the mark of a conversation's speaker.
void Speak(int roleId, Vec3 place, int line) {
    // The character is moved first, so that its bubble appears over the new spot.
    const Ref<RoleComponent> role = Garden::Role(roleId);
    role->PlaceAt(place);
    if (line == 0) return role->Show2DHeadBubble({});
    role->Show3DHeadBubble(LanguageCfgManager::Instance().GetConfigByID(line)->simpChinese, RoleComponent::AboveHead,
                           9);
}

const Place bubbles("world-bubbles", "short and long bubbles over tall and small figures, and a speaker's mark", [] {
    Garden::Enter(Garden::AllRestored);
    RoleAndNPCController::Instance().SetCurrentCharactersState(CharacterMode::InScenarioMode);
    PlayerBaseInfo::SetRoleName(Garden::Gardener, Play::IsEnglish() ? "Lily" : "莉莉");
    Speak(Garden::Gardener, {-29, 8, 0}, 5020102);
    Speak(Garden::Hazel, {-32, 15.5f, 0}, 5020505);
    Speak(Garden::Rowan, {-22, 7, 0}, 0);
    Speak(Garden::Puff, {-37, 8, 0}, 5020201);
    Speak(Garden::Coo, {-29, -0.5f, 0}, 5020304);
    Speak(Garden::Dumpling, {-35, 0, 0}, 5020403);
    Play::Wait(0.6);
});

const Place ways("world-ways", "the characters' way points, over the whole garden", [] {
    Garden::Enter(Garden::AllRestored);
    // Every marker below the root is switched on, as the place is about seeing them all at once.
    for (const auto& marker : Scenes::Find("AIPathRoot")->FindAllBelow<SpriteRenderer>()) marker->SetShown(true);
    CameraController::Instance()->OnMoveCameraTeleport({-31, -1, 0});
    // Half of 20 shows 40 units from top to bottom, around the point that the camera has just
    // jumped to.
    CameraController::Instance()->Owner().Find<Camera>()->SetHalfHeight(20);
    Play::Frames();
});

}  // namespace
}  // namespace Game
