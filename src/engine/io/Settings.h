#pragma once

#include <string>

/// What differs between installations and must not be in the repository: service keys and the server's address.
/// docs/settings.md lists the keys. The game only reads them, and never writes a value to the console.
namespace Engine::Settings {

/// Reads a JSON object of texts from `file`, which need not exist. From then on an environment variable overrules the
/// file: with the prefix "GAME_", GAME_SERVER_ADDRESS stands for "server.address". A run that never calls this, as
/// in the tests, sees nothing of the machine.
void Load(const std::string& file, const std::string& environmentPrefix);

/// Empty when the setting is absent.
std::string Get(const std::string& key);
/// Overrules file and environment for this run.
void Set(const std::string& key, const std::string& value);

}  // namespace Engine::Settings
