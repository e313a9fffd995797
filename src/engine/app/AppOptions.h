#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/Math.h"

namespace Engine {

/// How a run is set up: from the command line, or by a test or tool.
struct AppOptions {
    std::string content;  ///< empty: looked for near the program
    std::string data;     ///< empty: the user's folder for this product
    Vec2 size;            ///< zero: fitting the desktop, and the design's without a window
    std::optional<std::uint64_t> seed;
    /// No window, the virtual clock, and frames back to back.
    bool headless = false;
    bool offline = false;
    /// A start that fails is also told in a message box, which stays until somebody has read it.
    bool explainsFailure = false;
    /// Seconds of game time after which the program quits; 0 = after the first picture.
    std::optional<double> quitAfter;
    /// Of the environment variables that overrule the settings file.
    std::string settingsPrefix;

    static constexpr const char* Usage =
        "[--content FOLDER] [--data FOLDER] [--size WxH] [--seed N] [--headless] [--offline] [--unattended] "
        "[--quit-after SECONDS]";

    /// From the arguments after the program's name. It explains its failures unless it is told to run unattended. None,
    /// with a console line, when one is not understood.
    static std::optional<AppOptions> Parse(std::span<const char* const> arguments);
};

/// "1280x720".
std::optional<Vec2> ParseSize(std::string_view text);
/// Not negative.
std::optional<double> ParseSeconds(std::string_view text);

}  // namespace Engine
