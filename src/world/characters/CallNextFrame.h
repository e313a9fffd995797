#pragma once

#include "core/Prelude.h"
#include "engine/base/Delegate.h"
#include "engine/base/Task.h"

namespace Game {

/// Unless the host has gone by then; being hidden does not stop it.
inline void CallNextFrame(const Ref<Object>& host, Delegate<> callback) {
    const auto later = [](Delegate<> call) -> Task {
        co_await NextFrame();
        call();
    };
    if (host && callback) StartTask(host, later(std::move(callback)));
}

}  // namespace Game
