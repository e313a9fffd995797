#pragma once

#include <cstdint>

#include "engine/base/PerRun.h"

namespace Engine {

/// An id for a scene object or an asset: not 0, and never given twice in a run.
inline std::int32_t NewInstanceId() {
    struct Counter {
        std::int32_t last = 0;
    };
    return ++PerRun<Counter>().last;
}

}  // namespace Engine
