#pragma once

#include "core/Prelude.h"
#include "engine/services/PlatformServices.h"

namespace Game {

/// Asks through which campaign a new player came. It keeps no state: the answer goes to the `ApplePayReceiver`.
class PlayInstallReferrer {
public:
    static PlayInstallReferrer& Instance() { return PerRun<PlayInstallReferrer>(); }

    void GetPlayInstallReferrer() { Service<InstallReferrer>().Ask(); }
};

}  // namespace Game
