#pragma once

#include "core/module/ModuleFacade.h"

namespace Game {

/// Owns the modules by name. A subclass lists them: it registers them at start-up and removes them at quit. A module
/// whose hook throws is reported and does not hold up the others.
class ModuleManager {
public:
    virtual ~ModuleManager() = default;

    void Start() { OnRegisterModules(); }
    void Quit() { OnRemoveModules(); }

    /// A second module of a name is dropped without any hook.
    static void RegisterModule(Own<ModuleFacade> module);
    static Ref<ModuleFacade> RetriveModule(std::string_view name);
    static void RemoveModule(std::string_view name);

protected:
    virtual void OnRegisterModules() {}
    virtual void OnRemoveModules() {}
};

}  // namespace Game
