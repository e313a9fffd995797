#pragma once

#include "core/Prelude.h"
#include "engine/base/Task.h"
#include "engine/ui/Window.h"

namespace Game {

/// What a desktop shows in place of an ad: it fills the screen above everything, counts down on game time and then
/// hides itself. `StandInAds` shows it, and disposes it when it has left the stage.
class AdCard final : public UI::Window {
public:
    static constexpr const char* NAME = "AdCard";
    static constexpr int LengthInSeconds = 5;
    static constexpr int Order = 1000;

    /// `watched` is called when the time is up, just before the card goes; not when it is closed early.
    explicit AdCard(Delegate<> watched);

private:
    void OnShown() override;
    Task CountDown();

    Delegate<> watched_;
};

}  // namespace Game
