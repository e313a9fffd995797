#pragma once

#include <list>
#include <memory>

#include "core/SceneSingleton.h"
#include "core/events/Subscriptions.h"
#include "engine/base/Hold.h"
#include "engine/tween/Tween.h"

namespace Game {

class CameraHand;
class CameraRig;

/// The home world's camera, on whose object it stands and with whose scene it goes. The player drags and zooms it
/// unless it is locked; stories, clouds and panels fly, zoom and shake it. It keeps its place in `PlayerCameraInfo`.
class CameraController final : public SceneSingleton<CameraController> {
public:
    CameraController();
    ~CameraController() override;

    /// Keeps the player's hands off the world until the token is ended, or its owner or the scene goes. Outside the
    /// home world the token holds nothing.
    static Hold::Token Lock(const Ref<Object>& owner);
    bool IsLockCamera() const { return lock_.IsOn(); }

    /// Whether the player may restyle the group: its task is finished. Takes a group's id or its short number.
    static bool CheckOpenFacilityChangeView(int groupId);

    /// Without a shake's swings.
    Vec3 Position() const;

    // Each of these calls back once, also when another of its kind cuts it short. Flights and zooms lock the camera
    // while they last. No z is used.

    /// A later flight takes over the steering; the earlier one still ends at its own time.
    void OnMoveToPositionInTime(Vec3 target, double duration, Delegate<> callback = {});
    /// The size is half the visible height. A zoom under way ends at once, at the usual size.
    void OnSetCameraSizeInTime(float targetSize, double duration, Delegate<> callback = {});
    void OnShakeCameraScreen(double duration, float strength, int vibrato, float randomness, Delegate<> callback = {});
    /// Ends every flight under way inside the call.
    void OnMoveCameraTeleport(Vec3 position);
    /// Forgets a pinch, eases back to the usual size, and keeps the place that the story has left it in.
    void OnStoryFinsied();
    /// Flies to where the group is seen above the panel of styles, if that would cover it.
    void MakeRoomForStyles(int groupId);

    /// The back key, when nothing lies over the garden.
    void OnBackKey();

    /// Off while the style panel is open.
    bool LongPressUsable = true;

private:
    /// A flight or a zoom under way.
    struct Motion {
        Tween tween;
        Hold::Token lock;
        Delegate<> callback;

        void End() const;
    };

    void OnCreated() override;
    void OnDestroyed() override;
    void OnFrame() override;
    void OnAfterUpdate() override;

    void FlyToGroup(int groupId, Vec3 isoPosition);
    void OnMoveToModelPosition(int groupId, Vec3 modelPosition, int taskId);
    void StorePosition() const;

    Hold lock_;
    std::unique_ptr<CameraRig> rig_;
    Own<CameraHand> hand_;
    std::list<Motion> flights_;
    /// Counts the flights: only the latest steers.
    int latestFlight_ = 0;
    Motion zoom_;
    Subscriptions subscriptions_;
};

}  // namespace Game
