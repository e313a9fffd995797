#pragma once

#include <cstdint>
#include <string>

#include "engine/text/Format.h"

namespace Game {

constexpr std::int64_t SecondsPerDay = 86400;

/// What a long countdown shows of so many seconds. Each panel words it in its own way.
struct TimeLeft {
    explicit TimeLeft(std::int64_t total)
        : days(total / SecondsPerDay), hours(total / 3600 % 24), minutes(total / 60 % 60), seconds(total % 60) {}

    std::int64_t days, hours, minutes, seconds;
};

/// "02:05". Hours stay minutes: "120:00".
inline std::string MinutesAndSeconds(std::int64_t seconds) {
    return Engine::Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60);
}

}  // namespace Game
