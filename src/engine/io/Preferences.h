#pragma once

#include <string>

/// A few texts by key that outlive the save: they lie in "preferences.json" in the data folder.
namespace Engine::Preferences {

/// Empty when the key has none.
std::string Get(const std::string& key);
/// Writes at once. False when the disk refused; the value then lasts for this run.
bool Set(const std::string& key, const std::string& value);

}  // namespace Engine::Preferences
