#pragma once

#include "core/ui/idle/IdleModule.h"
#include "engine/base/Hold.h"

namespace Game {

/// Opens the task window when the garden has been left untouched with nothing in front of it. The main view's module
/// adds it to the `IdleModule` with the first main view.
class MainViewIdle : public IIdleTarget {
public:
    explicit MainViewIdle(int interval) { Interval = interval; }

    Game::CheckType CheckType() const override { return Game::CheckType::MainView; }
    bool CheckIdle() override;
    void OnIdle() override;

    /// Whatever stands in front of the main view keeps a token, which suspends the watch. Panels and windows do so by
    /// themselves. It is there before the target is.
    static Hold& SoloHold();
    static bool Solo() { return SoloHold().IsOn(); }
};

}  // namespace Game
