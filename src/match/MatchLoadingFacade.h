#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

/// The module of the doors that hide the way into a level and out of it.
class MatchLoadingFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "MatchLoadingFacade";

    MatchLoadingFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

private:
    void OnBuildMatchLoadingMeditor(LoadingPanelType loadPanelType);
    void OnCloseMatchLoadingMediator();

    Subscriptions subscriptions_;
};

}  // namespace Game
