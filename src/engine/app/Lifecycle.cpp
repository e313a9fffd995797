#include "engine/app/Lifecycle.h"

#include "engine/base/PerRun.h"

namespace Engine {
namespace {

struct Status {
    HandlerList<bool> onPause;
    HandlerList<> onQuit;
    bool paused = false;
    bool pauseAnnounced = false;
    bool quitRequested = false;
    bool hasQuit = false;
};

}  // namespace

HandlerList<bool>& Lifecycle::OnPause() {
    return PerRun<Status>().onPause;
}

HandlerList<>& Lifecycle::OnQuit() {
    return PerRun<Status>().onQuit;
}

void Lifecycle::Pause() {
    Status& status = PerRun<Status>();
    if (status.quitRequested) return;
    status.paused = true;
    if (!std::exchange(status.pauseAnnounced, true)) status.onPause.Call(true);
}

void Lifecycle::Resume() {
    PerRun<Status>().paused = false;
}

void Lifecycle::RequestQuit() {
    PerRun<Status>().quitRequested = true;
    Resume();
}

bool Lifecycle::IsPaused() {
    return PerRun<Status>().paused;
}

bool Lifecycle::HasQuit() {
    return PerRun<Status>().hasQuit;
}

void Lifecycle::AnnounceResume() {
    Status& status = PerRun<Status>();
    if (std::exchange(status.pauseAnnounced, false)) status.onPause.Call(false);
}

void Lifecycle::AnnounceQuit() {
    Status& status = PerRun<Status>();
    if (status.quitRequested && !std::exchange(status.hasQuit, true)) status.onQuit.Call();
}

}  // namespace Engine
