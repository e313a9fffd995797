#pragma once

#include "core/types/LanguageType.h"

namespace Game {

/// The language that the player reads. The tables need it and the player's stores need the tables, so it is kept
/// here, below both; `PlayerSettingInfo` passes it on and saves it. It lasts for the run and starts as `None`.
struct LanguageSetting {
    static LanguageType Current();
    /// Only stores the value: `ConfigManager::ReloadLanguageTables` brings the loaded texts in line with it.
    static void Set(LanguageType language);
};

}  // namespace Game
