#pragma once

#include <concepts>
#include <memory>
#include <utility>

#include "engine/base/Object.h"
#include "engine/base/PerRun.h"

namespace Engine {

/// The base of the narrow interfaces to the world outside. Each interface class is itself the service that is "off":
/// it contacts nobody, pretends nothing, and answers with a refusal where an answer is due. A platform or a test
/// derives from it and installs that before start-up. Answers come in a later frame, and no call throws.
class OutsideService : public Object {};

namespace Detail {
template <class Interface>
struct ServiceSlot {
    std::unique_ptr<Interface> service = std::make_unique<Interface>();
    bool isInstalled = false;
};
}  // namespace Detail

/// The service of this run: `Service<Analytics>().LogEvent("game_init", {})`.
template <std::derived_from<OutsideService> Interface>
Interface& Service() {
    return *PerRun<Detail::ServiceSlot<Interface>>().service;
}

/// Puts an implementation in place for the rest of the run. Handlers of the one before are not taken over.
template <std::derived_from<OutsideService> Interface, std::derived_from<Interface> Implementation, class... Args>
Implementation& InstallService(Args&&... args) {
    auto& slot = PerRun<Detail::ServiceSlot<Interface>>();
    slot.service = std::make_unique<Implementation>(std::forward<Args>(args)...);
    slot.isInstalled = true;
    return static_cast<Implementation&>(*slot.service);
}

/// False while the interface itself answers for the service.
template <std::derived_from<OutsideService> Interface>
bool IsServiceInstalled() {
    return PerRun<Detail::ServiceSlot<Interface>>().isInstalled;
}

}  // namespace Engine
