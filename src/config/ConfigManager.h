#pragma once

#include <string>

namespace Game {

/// What concerns the design tables as a whole. Each table has its own manager (see `CfgManager`) and loads itself.
struct ConfigManager {
    /// The bytes of a table file. Throws `TableError` when there is none.
    static std::string LoadConfigData(const std::string& path);

    /// The tables' step of the start-up. It reads nothing: each table loads at its first use.
    static void LoadAllConfig(const std::string& /*bytesFileDir*/) {}

    /// Reads the translated tables that are in use again, in the current language. One that cannot be read keeps its
    /// rows and writes a console line; the others are switched all the same.
    static void ReloadLanguageTables();
};

}  // namespace Game
