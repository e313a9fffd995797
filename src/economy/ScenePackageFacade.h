#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game::inline Module::inline ScenePackage {

/// The module of the additional styles that facilities can be given.
class ScenePackageFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "ScenePackageFacade";

    ScenePackageFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        HearWithoutAnswer(GameEventType::UI_ShowScenePackageView, GameEventType::UI_CloseScenePackageView);
    }
};

}  // namespace Game::inline Module::inline ScenePackage
