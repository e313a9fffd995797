#pragma once

#include <optional>
#include <string>

namespace Engine {

enum class Platform { Linux, Windows, MacOS, Android, IPhone, Other };
enum class SystemLanguage { Chinese, ChineseSimplified, ChineseTraditional, English, Other };

/// What the machine says about itself.
namespace Device {

Platform GetPlatform();
std::string Model();
/// The operating system and its version.
std::string SystemDescription();
SystemLanguage Language();
/// Whether there is any network connection. It says nothing about who can be reached.
bool HasNetwork();

/// Answers that take the place of the machine's for this run, so that tests and tools are alike everywhere.
struct Overrides {
    std::optional<Platform> platform;
    std::optional<SystemLanguage> language;
    /// With false, every HTTP request also ends as a connection error without leaving the process.
    std::optional<bool> network;
};
Overrides& Override();

/// 128 bits from the system, as lower-case hexadecimal digits in groups of 8, 4, 4, 4 and 12.
std::string RandomIdentifier();

}  // namespace Device
}  // namespace Engine
