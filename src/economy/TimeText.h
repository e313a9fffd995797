#pragma once

#include <cstdint>
#include <string>

#include "engine/text/Format.h"

namespace Game {

/// "02:05". Hours stay minutes: "120:00".
inline std::string MinutesAndSeconds(std::int64_t seconds) {
    return Engine::Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60);
}

}  // namespace Game
