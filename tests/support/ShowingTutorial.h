#pragma once

#include "core/module/Mediator.h"
#include "core/types/TutorialSource.h"

namespace Game {

/// Stands in for a tutorial that shows and lets no touch through. It counts once it is registered.
struct ShowingTutorial final : Mediator, TutorialOverlay {
    ShowingTutorial() : Mediator("BeginnerTutorialMediator") {}
    bool IsShowingTutorial() const override { return true; }
    GestureType CurrentGestureType() const override { return {}; }
    int GetTypeParam() const override { return 0; }
    bool IsClickOnWorldObject() const override { return false; }
    bool CheckClickHighlightLoader(int, int) override { return false; }
    bool CheckSlideHighlightLoader(int, int, int, int) override { return false; }
};

}  // namespace Game
