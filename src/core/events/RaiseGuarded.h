#pragma once

#include "core/events/EventCenter.h"
#include "engine/base/Guard.h"

namespace Game {

/// For a sequence that must reach its end: a listener's exception is a console line, and the raiser goes on.
template <class... Args>
void RaiseGuarded(GameEvent<Args...> event, const std::type_identity_t<Args>&... args) {
    Guard([&] { Raise(event, args...); });
}

}  // namespace Game
