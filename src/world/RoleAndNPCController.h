#pragma once

#include <map>
#include <memory>
#include <vector>

#include "core/Singleton.h"
#include "engine/scene/SceneObject.h"
#include "userdata/records/WorldRecords.h"

namespace Game {

class RoleComponent;

enum class CharacterSceneType { None, World, Plant };

/// Shared by all characters. They choose acts of their own only in `None`; a story's moves advance only in
/// `InScenarioMode` and `InPlantMode`.
enum class CharacterMode { None, InScenarioMode, InArtiIntelliMode, InPlantMode };

/// The keeper of the home world's characters, for the run. On every entry into the scene it lays out their ways and
/// creates them from the player's records; stories create and hide them through it.
class RoleAndNPCController : public Singleton<RoleAndNPCController> {
public:
    /// Makes the characters' components and the nodes of their trees known to templates.
    static void RegisterKinds();

    void InitController(CharacterSceneType sceneType);
    /// Leaves the controller as a new one is.
    void DestroyController();

    CharacterSceneType SceneType() const { return sceneType_; }

    /// Places and resets the role's object, which is made if there is none. Unless the record is from disk it becomes
    /// the saved one. A missing template is a console line.
    void CreateCharacter(const std::shared_ptr<CharacterData>& characterData, bool bFromDisk);
    /// It carries a `RoleComponent`.
    Ref<SceneObject> GetRoleObj(int roleId) const;
    Ref<RoleComponent> GetRole(int roleId) const;
    /// All who are in the scene, without those whom a story has hidden.
    std::vector<Ref<RoleComponent>> Everybody() const;
    /// The object stays in the scene, inactive and unknown, until the story ends. False for a role that has none.
    bool DuringStoryHideRoleObj(int roleId);

    void SetCurrentCharactersState(CharacterMode mode) { CurrentCharacterMode = mode; }
    /// Hands everybody back to their own life.
    void ReleaseTheStoryOnRoles();

    /// From the moment that the player has left the login panel for the world.
    bool IsInCharacterScene = false;
    CharacterMode CurrentCharacterMode = CharacterMode::None;

private:
    static void InitAStarPathFinding();
    static void HideAllAStartPoints(const SceneObject& AIPathRootNode);
    static Ref<SceneObject> GetRoleGroupNode();
    void CreateWorldCharacter();
    Ref<SceneObject> MakeRoleObj(const CharacterData& characterData);

    CharacterSceneType sceneType_ = CharacterSceneType::None;
    std::map<int, Ref<SceneObject>> _roleCacheDict;
    std::vector<Ref<SceneObject>> hidden_;
};

}  // namespace Game
