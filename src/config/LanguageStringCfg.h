#pragma once

#include <string>

namespace Game {

/// Chooses between a table and its English twin. At its first use in a run it takes the language from the device,
/// unless one has been set already.
struct LanguageStringCfg {
    /// The file to read in place of the table file `language` ("Task.bytes" may become "Task_En.bytes"). Also selects
    /// the language's branch of the UI packages.
    static std::string SetLanguageString(std::string language);
    /// Selects the language's branch of the UI packages.
    static void SelectBranch();
};

}  // namespace Game
