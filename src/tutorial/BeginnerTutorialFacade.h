#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

class BeginnerTutorialMediator;

/// The module of the tutorial. Whoever has a Guide row to show asks for it by event; the overlay stays for the chain.
class BeginnerTutorialFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "BeginnerTutorialFacade";

    BeginnerTutorialFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    void OnBuildBeginnerTutorialMediator(int beginnerTutorialID);
    void OnBuildOperateionPrompt(Vec3 postion);
    void OnCloseBeginnerTutorialMediator();
    static Ref<BeginnerTutorialMediator> OpenOverlay();

    Subscriptions subscriptions_;
};

}  // namespace Game
