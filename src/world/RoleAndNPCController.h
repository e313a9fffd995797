#pragma once

#include "core/Singleton.h"
#include "core/types/WorldEntry.h"

namespace Game {

enum class CharacterSceneType { None, World, Plant };

/// The keeper of the home world's characters, for the run. It makes none yet: the two that stand in the garden are
/// scenery.
class RoleAndNPCController : public Singleton<RoleAndNPCController> {
public:
    void InitController(CharacterSceneType sceneType) {
        sceneType_ = sceneType;
        WorldEntry::Instance().enterCharacterScene = Bind(this, [this] { IsInCharacterScene = true; });
    }
    /// Leaves the controller as a new one is.
    void DestroyController() {
        sceneType_ = CharacterSceneType::None;
        IsInCharacterScene = false;
    }

    CharacterSceneType SceneType() const { return sceneType_; }

    /// From the moment that the player has left the login panel for the world.
    bool IsInCharacterScene = false;

private:
    CharacterSceneType sceneType_ = CharacterSceneType::None;
};

}  // namespace Game
