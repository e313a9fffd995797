/*
 * Judges idleness from input: a pointer press or a hold zeroes the time, and otherwise the target
 * is idle once the counted seconds reach the interval.
 */
#include "core/ui/idle/MainViewIdle.h"

#include "core/events/EventCenter.h"
#include "core/types/TutorialSource.h"
#include "engine/input/Input.h"

namespace Game {
namespace {

struct InFrontOfMainView {
    Hold hold;
};

}  // namespace

Hold& MainViewIdle::SoloHold() {
    return PerRun<InFrontOfMainView>().hold;
}

bool MainViewIdle::CheckIdle() {
    if (TutorialOverlay::IsShowing()) {
        // Idle is left alone here, so a press after the tutorial still raises the event.
        LastTime = 0;
        return false;
    }
    if (Input::PointerWentDown() || Solo()) {
        LastTime = 0;
        if (std::exchange(Idle, false)) {
            Raise(GameEventType::MainView_UpdateMouseClickDown);
        }
        return false;
    }
    return LastTime >= Interval;
}

void MainViewIdle::OnIdle() {
    Raise(GameEventType::Task_BuildTaskMediator);
}

}  // namespace Game
