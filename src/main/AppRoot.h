#pragma once

#include "core/module/ModuleManager.h"

namespace Game {

/// The list of the game's modules. Start-up registers them once the save is loaded, and the quit sequence removes them
/// last of all.
class AppRoot final : public ModuleManager {
public:
    static AppRoot& Instance();

private:
    void OnRegisterModules() override { RegisterAllModule(); }
    void OnRemoveModules() override { RemoveAllModule(); }

    static void RegisterAllModule();
    static void RemoveAllModule();
};

}  // namespace Game
