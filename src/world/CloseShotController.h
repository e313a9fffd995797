#pragma once

#include "core/Singleton.h"

namespace Game {

/// The keeper of the clouds over locked land, for the run; which of them are left is in `PlayerCloudInfo`. It lays none
/// yet, and so never raises `SwitchScene_LoadClouldComplete`.
class CloseShotController : public Singleton<CloseShotController> {
public:
    void InitCloud() {}
    void OnDestroy() {}
};

}  // namespace Game
