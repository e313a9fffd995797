#pragma once

#include <map>

#include "core/Singleton.h"
#include "core/events/Subscriptions.h"
#include "engine/scene/SceneObject.h"

namespace Game {

/// The keeper of the clouds over locked land, for the run: one mask for each area, which lifts when the area's task is
/// complete or a story says so. Which of them are left is in `PlayerCloudInfo`.
class CloseShotController : public Singleton<CloseShotController> {
public:
    static constexpr const char* SCENE_MASK_PREFEB = "SceneMask";

    CloseShotController();

    /// On every entry into the scene. Raises `SwitchScene_LoadClouldComplete` when the masks are there.
    void InitCloud();
    /// Does nothing for an area without a mask, as outside the home world. With `useAnima`, the camera flies to a mask
    /// that is to go, and then it fades. The choice is recorded at once.
    void SetCloudVisible(int areaId, bool visible, bool useAnima);
    /// Of the area's mask, in the world; zero without one.
    Vec3 GetAreaPos(int areaId) const;
    /// The task that lifts the cloud on which this lock hangs; 0 for any other object.
    int UnlockTaskOf(const Ref<SceneObject>& lock) const;
    void OnDestroy();

private:
    struct Mask {
        Ref<SceneObject> object;
        /// Ends with each change, and silences the flight or the fade that an earlier one has left under way.
        Scope change;
    };

    void InitCloudData(const Ref<SceneObject>& maskRoot);
    void ChangeCloudVisibleOnCloudRootOrCloudCache();
    void OnMainTaskComplete(int taskId);
    static void ShowMaskHideEffect(Mask& mask);

    /// By area id.
    std::map<int, Mask> _cloudTranformDict;
    Subscriptions subscriptions_;
};

}  // namespace Game
