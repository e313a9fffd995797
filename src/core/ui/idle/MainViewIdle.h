#pragma once

#include <algorithm>

#include "core/ui/idle/IdleModule.h"

namespace Game {

/// The main view's idle target. It counts the panels and windows in front of the main view, which suspend the watch.
/// The main view's module adds it to the `IdleModule`.
class MainViewIdle : public IIdleTarget {
public:
    Game::CheckType CheckType() const override { return Game::CheckType::MainView; }

    bool Solo() const { return _soloCount > 0; }
    /// One more is open, or one fewer.
    void SetSolo(bool solo) { _soloCount = std::max(0, _soloCount + (solo ? 1 : -1)); }

    static void SetSoloIfRegistered(bool solo) {
        const auto target = IdleModule::Instance().GetIdleTarget(Game::CheckType::MainView).As<MainViewIdle>();
        if (target) target->SetSolo(solo);
    }

private:
    int _soloCount = 0;
};

}  // namespace Game
