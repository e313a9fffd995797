#pragma once

#include <string>

#include "core/Singleton.h"

namespace Engine {
class Component;
}

namespace Game {

/// The entry points of the native pay plug-in, which only an iPhone build has.
struct ApplePay {
    static void AppleStoreInit(const std::string& /*objectName*/, const std::string& /*methodName*/) {}
};

/// Connects the game to the native side at start-up and lasts for the run. The store itself is the business of
/// `IAPTools`.
class IAPayManager : public Singleton<IAPayManager> {
public:
    /// Puts an `ApplePayReceiver` on the entry component's object, unless it has one.
    void Init(Component& gameLoop);
};

}  // namespace Game
