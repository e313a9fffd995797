#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

/// The module of the stories: it keeps their proxy, and builds and removes the panel when `StoryManager` asks.
class StoryFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "StoryFacade";

    StoryFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    void OnBuildStoryMediator();
    void OnCloseStoryMediator();

    Subscriptions subscriptions_;
};

}  // namespace Game
