#pragma once

#include "core/SceneSingleton.h"
#include "core/types/WorldEntry.h"

namespace Game {

/// The player's hand on the home world's camera, on whose object it stands. It does not move the camera yet.
class CameraController final : public SceneSingleton<CameraController> {
public:
    /// While set, touches leave the camera where it is.
    bool IsLockCamera = false;

private:
    void OnCreated() override {
        SceneSingleton::OnCreated();
        WorldEntry::Instance().unlockCamera = Bind(this, [this] { IsLockCamera = false; });
    }
};

}  // namespace Game
