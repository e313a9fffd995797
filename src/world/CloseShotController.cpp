/*
 * Keeps the cloud masks of the scene in step with the saved record of which are visible. On entry
 * the mask root is found or loaded, its children are indexed by area id, and the record is applied
 * to them. Later changes, from a finished main task or a direct call, go through
 * `SetCloudVisible`, which records the choice first and then switches the mask at once or sends
 * the camera there and plays a fade. Each mask's `change` scope ties the delayed steps to the
 * latest change.
 */
#include "world/CloseShotController.h"

#include <fmt/core.h>

#include "config/WorldTables.h"
#include "core/defines/SysPathDefine.h"
#include "core/resources/ObjectManager.h"
#include "core/resources/ResourceManager.h"
#include "core/time/TimeHelper.h"
#include "engine/anim/AnimationClip.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/scene/Scenes.h"
#include "engine/text/ParseInteger.h"
#include "userdata/PlayerCloudInfo.h"
#include "world/CameraController.h"

namespace Game {
namespace {

constexpr double FlightSeconds = 0.5;

}  // namespace

CloseShotController::CloseShotController() {
    subscriptions_.Add(GameEventType::Task_TaskMainComplete, Bind(this, &CloseShotController::OnMainTaskComplete));
}

void CloseShotController::OnDestroy() {
    subscriptions_.RemoveAll();
    _cloudTranformDict.clear();
}

void CloseShotController::InitCloud() {
    const Ref<SceneObject> group = Scenes::Find("Map/CloseShot");
    if (!group) return;
    const auto adopt = [this, group](const Ref<SceneObject>& maskRoot) {
        // A missing root skips the setup but not the event below, so a failed load still reports
        // completion.
        if (maskRoot) {
            maskRoot->SetParent(group, Keep::Local);
            InitCloudData(maskRoot);
        }
        Raise(GameEventType::SwitchScene_LoadClouldComplete);
    };
    if (const auto authored = group->Child(SCENE_MASK_PREFEB)) return adopt(authored);
    ObjectManager::Instance().InstantiateObjectAsync(SysPathDefine::CLOUDROOT_HIDE_MIDDLE_PATH, AsyncPriority::HIGHT,
                                                     Bind(group, adopt));
}

void CloseShotController::InitCloudData(const Ref<SceneObject>& maskRoot) {
    _cloudTranformDict.clear();
    for (const Ref<SceneObject>& mask : maskRoot->Children()) {
        // A child named 12 becomes the mask of area 12; children whose names are not integers are
        // left out.
        if (const auto areaId = ParseInteger(mask->Name())) _cloudTranformDict[*areaId].object = mask;
    }
    ChangeCloudVisibleOnCloudRootOrCloudCache();
}

void CloseShotController::ChangeCloudVisibleOnCloudRootOrCloudCache() {
    std::optional<CloudVisibleMap>& saved = PlayerCloudInfo::CloudVisibleDic();
    // With no record yet, the authored states become the record. Afterwards the record decides,
    // and an area that it lacks keeps its authored state.
    const bool isFirstTime = !saved || saved->empty();
    if (isFirstTime) saved.emplace();
    for (const auto& [areaId, mask] : _cloudTranformDict) {
        const std::string key = std::to_string(areaId);
        if (isFirstTime) (*saved)[key] = mask.object->IsActive();
        if (const bool* visible = saved->TryGet(key)) mask.object->SetActive(*visible);
    }
}

void CloseShotController::OnMainTaskComplete(int taskId) {
    // Without this, a row whose `unlockId` is 0 would match a task id of 0.
    if (taskId == 0) return;
    for (const auto& [id, shade] : ShadeCfgManager::Instance().TableDataDict()) {
        if (shade->unlockId != taskId) continue;
        // The first row with the task decides, even if it names no area; later rows are not looked
        // at.
        if (shade->areaId != 0) SetCloudVisible(shade->areaId, false, true);
        return;
    }
}

void CloseShotController::SetCloudVisible(int areaId, bool visible, bool useAnima) {
    const auto found = _cloudTranformDict.find(areaId);
    if (found == _cloudTranformDict.end() || !found->second.object) return;
    Mask& mask = found->second;
    // Hiding a mask that is already gone must not send the camera there. During a fade the mask is
    // still active, so hiding it again starts over.
    if (!visible && !mask.object->IsActive()) return;

    std::optional<CloudVisibleMap>& saved = PlayerCloudInfo::CloudVisibleDic();
    // Recorded before any animation, so if the scene is left during the flight or the fade, the
    // next entry finds the cloud already lifted.
    if (!saved) saved.emplace();
    (*saved)[std::to_string(areaId)] = visible;

    mask.change.End();
    mask.change.Begin();
    // Ending the scope silences callbacks only; a clip that is playing has to be stopped by
    // itself.
    if (const auto player = mask.object->Find<ClipPlayer>()) player->Stop();
    if (visible || !useAnima) return mask.object->SetActive(visible);
    // The reference stays good because `std::map` does not move its elements. A teleport that cuts
    // the flight short still calls back, so the mask goes then too.
    CameraController::Instance()->OnMoveToPositionInTime(mask.object->Position(), FlightSeconds,
                                                         Bind(mask.change, [&mask] { ShowMaskHideEffect(mask); }));
}

void CloseShotController::ShowMaskHideEffect(Mask& mask) {
    const Ref<SceneObject> object = mask.object;
    const auto clip = ResourceManager::Instance().LoadResource<AnimationClip>(
        fmt::format(SysPathDefine::ANIMATION_ROOT_PATH, "DisappearDirectly"));
    // Without the clip the mask is hidden at once, so that the scene agrees with the record.
    if (!clip) return object->SetActive(false);

    const Ref<ClipPlayer> player = object->Find<ClipPlayer>() ? object->Find<ClipPlayer>() : object->Add<ClipPlayer>();
    player->SetClip(clip);
    player->Play();
    const auto hide = [object] {
        if (object) object->SetActive(false);
    };
    // The mask is switched off once the clip has run its length. If the area is shown again before
    // that, the scope has ended and the timer no longer hides it.
    TimeHelper::AddTimer(Bind(mask.change, hide), clip->Length(), TimeUnit::Second, 1);
    // Given back, it stays in the cache for far longer than it plays.
    ResourceManager::Instance().ReleaseResource(clip);
}

Vec3 CloseShotController::GetAreaPos(int areaId) const {
    const auto found = _cloudTranformDict.find(areaId);
    return found != _cloudTranformDict.end() && found->second.object ? found->second.object->Position() : Vec3();
}

int CloseShotController::UnlockTaskOf(const Ref<SceneObject>& lock) const {
    for (const auto& [id, shade] : ShadeCfgManager::Instance().TableDataDict()) {
        const auto cloud = _cloudTranformDict.find(shade->areaId);
        // The null check matters: a mask without a "Lock" child would otherwise equal a null
        // `lock` and yield its task.
        if (!lock || cloud == _cloudTranformDict.end() || !cloud->second.object) continue;
        if (cloud->second.object->Child("Lock") == lock) return shade->unlockId;
    }
    return 0;
}

}  // namespace Game
