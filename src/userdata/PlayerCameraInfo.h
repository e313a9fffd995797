#pragma once

#include <vector>

#include "engine/base/Math.h"
#include "engine/base/PerRun.h"

namespace Game {

/// Where the camera of the home world last stood. It lasts for the run, also while another scene is shown.
class PlayerCameraInfo {
public:
    static Engine::Vec3 CameraPosition() { return Data().cameraPosition; }
    static Engine::Vec3 GetCameraLastPosition() { return CameraPosition(); }

    /// Takes x, y and z; a shorter list is ignored.
    static void SetCameraPosition(const std::vector<float>& cameraPosList) {
        if (cameraPosList.size() >= 3) Data().cameraPosition = {cameraPosList[0], cameraPosList[1], cameraPosList[2]};
    }

private:
    struct State {
        Engine::Vec3 cameraPosition{-32.3f, -10.65f, -30.0f};
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game
