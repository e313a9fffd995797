/*
 * Keeps the modules in a registry that belongs to the run, and calls their hooks under a guard.
 */
#include "core/module/ModuleManager.h"

#include "engine/base/Guard.h"

namespace Game {
namespace {

struct Modules {
    void OnRunEnding() { _moduleFacadeDic.Clear(); }
    Registry<ModuleFacade> _moduleFacadeDic;
};

}  // namespace

void ModuleManager::RegisterModule(Own<ModuleFacade> module) {
    if (!module || RetriveModule(module->ModuleName())) return;
    const std::string& name = module->ModuleName();
    // Stored before its hook runs, so the hook can already find the module by name. It stays
    // registered even if the hook throws.
    const Ref<ModuleFacade> registered = PerRun<Modules>()._moduleFacadeDic.Put(name, std::move(module));
    Guard([&] { registered->OnRegister(); });
}

Ref<ModuleFacade> ModuleManager::RetriveModule(std::string_view name) {
    return PerRun<Modules>()._moduleFacadeDic.Find(name);
}

void ModuleManager::RemoveModule(std::string_view name) {
    // From here on lookups miss the module; it is destroyed when this function returns.
    const Own<ModuleFacade> module = PerRun<Modules>()._moduleFacadeDic.Take(name);
    if (!module) return;
    Guard([&] { module->OnRemove(); });
    module->OnDestroy();
}

}  // namespace Game
