#pragma once

#include <vector>

#include "core/ui/popups/ClosedWindows.h"
#include "engine/ui/Graph.h"
#include "furnish/windows/FurnishWindow.h"

namespace Game {

/// Shows what a finished room has earned: a box flies in and opens, and after three seconds a tap closes the window.
/// The reward has been granted before.
class FurnishRewardWindow final : public FurnishWindow {
public:
    static constexpr const char* NAME = ClosedWindows::FurnishReward;

    FurnishRewardWindow() : FurnishWindow(NAME, Closing::Announced) {}

    void SetData(const std::vector<RewardItem>& rewards);

private:
    void DoShowAnimation() override;
    void DoHideAnimation() override;
    void ShowReward();
    void AllowClosing();

    Ref<UI::Wrapper> box_;
};

}  // namespace Game
