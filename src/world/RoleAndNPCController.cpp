/*
 * Creates the characters of the world from saved records and keeps them by role id. InitController
 * does its world work only for the World scene: it loads the path root, hides its markers and
 * creates each recorded character. CreateCharacter finds or makes the object, then resets and
 * places it. A story can take a role out of the map into a hidden list, which
 * ReleaseTheStoryOnRoles empties when it hands the others back. DestroyController releases the
 * mapped objects and resets the modes.
 */
#include "world/RoleAndNPCController.h"

#include <fmt/core.h>

#include "core/defines/SysPathDefine.h"
#include "core/resources/AssetBundleManager.h"
#include "core/resources/ObjectManager.h"
#include "core/types/WorldEntry.h"
#include "core/ui/Extension.h"
#include "engine/base/Console.h"
#include "engine/base/Guard.h"
#include "engine/scene/ComponentKinds.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/SpriteRenderer.h"
#include "userdata/PlayerRoleAndNPCInfo.h"
#include "world/RoleComponent.h"
#include "world/characters/RoleAIAction.h"
#include "world/characters/RoleAIStateComparison.h"
#include "world/characters/RoleMoveAction.h"
#include "world/characters/RoleNormalAction.h"

namespace Game {
namespace {

// Reads three elements without a check; CreateCharacter turns away shorter lists beforehand.
Vec3 ToVec3(const std::vector<float>& list) {
    return {list[0], list[1], list[2]};
}

}  // namespace

// Must run before a template that names one of these kinds is instantiated.
void RoleAndNPCController::RegisterKinds() {
    ComponentKinds::Register<RoleComponent>("RoleComponent");
    NodeKinds::Register<RoleAIAction>("RoleAIAction");
    NodeKinds::Register<RoleAIStateComparison>("RoleAIStateComparison");
    NodeKinds::Register<RoleMoveAction>("RoleMoveAction");
    NodeKinds::Register<RoleNormalAction>("RoleNormalAction");
}

void RoleAndNPCController::InitController(CharacterSceneType sceneType) {
    sceneType_ = sceneType;
    // Set for each scene type, before the return below. The flag itself turns true only when the
    // entry calls this.
    WorldEntry::Instance().enterCharacterScene = Bind(this, [this] { IsInCharacterScene = true; });
    if (sceneType != CharacterSceneType::World) return;
    InitAStarPathFinding();
    CreateWorldCharacter();
}

void RoleAndNPCController::DestroyController() {
    // The map is emptied first, so a lookup during the releases finds no object that is on its way
    // out. References already lost are skipped.
    for (const auto& [roleId, object] : std::exchange(_roleCacheDict, {})) {
        if (object) ObjectManager::Instance().ReleaseObject(object, /*destoryCache=*/true);
    }
    sceneType_ = CharacterSceneType::None;
    IsInCharacterScene = false;
    CurrentCharacterMode = CharacterMode::None;
}

void RoleAndNPCController::InitAStarPathFinding() {
    const std::string path = fmt::format(SysPathDefine::ROLE_MODULE_TEMPLATE_ROOT, "AIPathRoot");
    if (const auto root = ObjectManager::Instance().InstantiateObject(path)) HideAllAStartPoints(*root);
}

void RoleAndNPCController::HideAllAStartPoints(const SceneObject& AIPathRootNode) {
    // The markers are looked for below the root's first child, so that child must hold "Points".
    const auto points = Extension::FindChildByName(AIPathRootNode.ChildAt(0), "Points", /*showError=*/true);
    if (!points) return;
    // Not merely transparent: that would still be drawn.
    for (const auto& marker : points->FindAllBelow<SpriteRenderer>()) marker->SetShown(false);
}

Ref<SceneObject> RoleAndNPCController::GetRoleGroupNode() {
    return Scenes::Find("Map/MediumShot/CharacterNode3D");
}

void RoleAndNPCController::CreateWorldCharacter() {
    for (const auto& record : PlayerRoleAndNPCInfo::GetAllCharacterDatas()) {
        // Each record has a guard of its own, as InitCharacter throws for a template that lacks a
        // needed part.
        Guard([&] { CreateCharacter(record, /*bFromDisk=*/true); });
    }
}

void RoleAndNPCController::CreateCharacter(const std::shared_ptr<CharacterData>& characterData, bool bFromDisk) {
    if (!characterData) return;
    const CharacterData& data = *characterData;
    // Checked before anything is made, so a bad record leaves neither a new object nor a changed
    // one.
    if (data.characterPosition.size() < 3 || data.characterRotation.size() < 3) {
        return Console::Error("The character {} cannot be placed: its position or rotation is short", data.characterID);
    }
    // A role that already has an object is moved and reset, not doubled. A mapped object that has
    // since been destroyed counts as none and is replaced.
    Ref<SceneObject> object = GetRoleObj(data.characterID);
    if (!object) object = MakeRoleObj(data);
    const Ref<RoleComponent> role = object ? object->Find<RoleComponent>() : nullptr;
    if (!role) return;

    // First, because the calls after it use the bubbles and the iso component that it sets up. On
    // an object that is used again it returns at once.
    role->InitCharacter();
    role->SetRoleId(data.characterID);
    object->SetLocalAngles(ToVec3(data.characterRotation));
    object->SetName(data.prefabName);
    object->SetActive(true);
    role->StopCharacterAIBehavior();
    role->FallSilent();
    role->PlaceAt(ToVec3(data.characterPosition));
    // Records read from disk are the saved ones already; only a new one is stored, and only after
    // the character stands.
    if (!bFromDisk) PlayerRoleAndNPCInfo::SetCharacterData(characterData);
}

Ref<SceneObject> RoleAndNPCController::MakeRoleObj(const CharacterData& characterData) {
    const std::string path = fmt::format(SysPathDefine::ROLE_AND_NPC_TEMPLATE_PATH, characterData.prefabName);
    // A save may name one that an update has taken away.
    if (!AssetBundleManager::Instance().HasAsset(path)) {
        Console::Error("The character {} cannot be created: there is no {}", characterData.characterID, path);
        return {};
    }
    const Ref<SceneObject> object = ObjectManager::Instance().InstantiateObject(path);
    if (!object) return {};
    // Keep::Local keeps the template's own offset, turn and scale under the new parent instead of
    // its place in the world.
    object->SetParent(GetRoleGroupNode(), Keep::Local);
    // Entered only once the object exists, so a failed creation leaves no entry behind and can be
    // tried again.
    return _roleCacheDict[characterData.characterID] = object;
}

Ref<SceneObject> RoleAndNPCController::GetRoleObj(int roleId) const {
    // Uses find, as the index operator would add an empty entry for an unknown role.
    const auto found = _roleCacheDict.find(roleId);
    return found == _roleCacheDict.end() ? nullptr : found->second;
}

Ref<RoleComponent> RoleAndNPCController::GetRole(int roleId) const {
    const Ref<SceneObject> object = GetRoleObj(roleId);
    return object ? object->Find<RoleComponent>() : nullptr;
}

std::vector<Ref<RoleComponent>> RoleAndNPCController::Everybody() const {
    std::vector<Ref<RoleComponent>> everybody;
    for (const auto& [roleId, object] : _roleCacheDict) {
        // Objects that are gone, or that carry no RoleComponent, are left out, so callers need no
        // check for null.
        if (auto role = object ? object->Find<RoleComponent>() : nullptr) everybody.push_back(std::move(role));
    }
    return everybody;
}

bool RoleAndNPCController::DuringStoryHideRoleObj(int roleId) {
    const Ref<SceneObject> object = GetRoleObj(roleId);
    if (!object) return false;
    // With the entry gone, CreateCharacter for the same id makes a fresh object while this one
    // waits in hidden_.
    _roleCacheDict.erase(roleId);
    object->SetActive(false);
    hidden_.push_back(object);
    return true;
}

void RoleAndNPCController::ReleaseTheStoryOnRoles() {
    // Everybody reads the map alone, so the hidden ones are not handed back to their own life but
    // released below.
    for (const Ref<RoleComponent>& role : Everybody()) role->ReleaseTheStoryOfRole();
    for (const Ref<SceneObject>& object : std::exchange(hidden_, {})) {
        if (object) ObjectManager::Instance().ReleaseObject(object, /*destoryCache=*/true, /*bImmediate=*/true);
    }
    ObjectManager::Instance().ForgetLostInstances();  // their shadows
}

}  // namespace Game
