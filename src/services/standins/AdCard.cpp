/*
 * Once shown, the card runs a coroutine that advances by one frame at a time. When the last frame
 * has passed it calls the delegate and then hides the window, so the listener hears of the full
 * view before the card leaves the stage.
 */
#include "services/standins/AdCard.h"

#include "core/ui/RequireChild.h"
#include "core/ui/UIManager.h"
#include "engine/base/Clock.h"
#include "engine/ui/BackKey.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"

namespace Game {

AdCard::AdCard(Delegate<> watched) : watched_(std::move(watched)) {
    SetContent(UIManager::Instance().CreateUIPanel(NAME, "Item_Component"));
    SetCloseButton(RequireChild(Content(), "closeButton"));
    UI::SetLeadsBack(*CloseButton(), false);  // it would give the reward up
    SetSortingOrder(Order);
    OrphanFlag = true;
}

void AdCard::OnShown() {
    StartTask(this, CountDown());
}

Task AdCard::CountDown() {
    const auto bar = RequireChild<UI::ProgressBar>(Content(), "progress");
    const auto seconds = RequireChild<UI::Text>(Content(), "seconds");
    constexpr int Frames = LengthInSeconds * Clock::FramesPerSecond;
    bar->SetMaximum(Frames);
    for (int frame = 0; frame < Frames; ++frame) {
        bar->SetValue(frame);
        // The text changes once in `FramesPerSecond` frames and reads 5, 4, 3, 2, 1; it never
        // shows 0.
        if (frame % Clock::FramesPerSecond == 0) seconds->Format(LengthInSeconds - frame / Clock::FramesPerSecond);
        co_await NextFrame();
    }
    watched_();
    Hide();
}

}  // namespace Game
