#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game::inline Module::inline ScenePackage {

/// The module of the special buildings: the additional styles that facilities can be given.
class ScenePackageFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "ScenePackageFacade";

    ScenePackageFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    void ShowScenePackage();

    Subscriptions subscriptions_;
};

}  // namespace Game::inline Module::inline ScenePackage
