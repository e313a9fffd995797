#pragma once

#include <string_view>

#include "core/Prelude.h"

namespace Game {

/// Copies the console into the rolling log file: from `Init` to the end of the run it queues every message, on
/// whatever thread, and `Refrensh` writes the queue at each fixed step.
class LogHelper {
public:
    /// While the file can't be written, messages beyond this many are dropped.
    static constexpr std::size_t MaxQueued = 2000;

    static void Init();
    static void Refrensh();

    /// Development traces, which are switched off: they reach neither the console nor the file.
    static void Log(std::string_view) {}
    static void LogError(std::string_view) {}
};

}  // namespace Game
