#include "engine/app/Frame.h"

#include <algorithm>

#include "engine/anim/Animator.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/anim/ParticleEmitter.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/anim/StepList.h"
#include "engine/app/Lifecycle.h"
#include "engine/audio/Mixer.h"
#include "engine/base/Clock.h"
#include "engine/base/Inbox.h"
#include "engine/base/PerRun.h"
#include "engine/base/Task.h"
#include "engine/input/Input.h"
#include "engine/scene/ComponentSteps.h"
#include "engine/scene/Scenes.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Toolkit.h"
#include "engine/video/VideoPlayer.h"

namespace Engine {
namespace {

struct EndHandlers {
    HandlerList<> list;
};

struct Pace {
    int scale = 1;
};

/// Steps of 0.02 s fall into five of every six frames.
bool IsFixedStepDue() {
    return Clock::Frame() % 6 != 1;
}

}  // namespace

void Frame::Run() {
    if (Lifecycle::IsPaused() || Lifecycle::HasQuit()) return;
    Clock::BeginFrame();
    Inbox::Instance().Collect();
    Lifecycle::AnnounceResume();

    // 1. Input, and the touches that the UI makes of it.
    Input::Read();
    UI::Toolkit::RouteTouches();

    // 2. Fixed step.
    if (IsFixedStepDue()) ComponentSteps::Instance().RunFixedSteps();

    // 3. Frame steps.
    ComponentSteps::Instance().RunFrameSteps();

    // 4. Answers from outside, then waiting tasks.
    Inbox::Instance().Deliver();
    Tasks::Step();

    // 5. Scene tweens, then UI tweens, transitions and the toolkit's timers.
    Clock::BeginTweenStep();
    Tweens::Step(TweenKind::Scene);
    Tweens::Step(TweenKind::UI);
    UI::Toolkit::Step();

    // 6. Skeletons, animators, clips, particles and videos.
    StepList<SkeletonPlayer>::Run();
    StepList<Animator>::Run();
    StepList<ClipPlayer>::Run();
    StepList<ParticleEmitter>::Run();
    StepList<VideoPlayer>::Run();

    // 7. After-update steps, then the layout of lists.
    ComponentSteps::Instance().RunAfterUpdates();
    UI::Toolkit::LayOut();

    // 8. The end: destruction, a loaded scene, a quit.
    Graveyard::DestroyMarked();
    Scenes::TakeOver();
    AtEnd().Call();
    Mixer::Step();
    Lifecycle::AnnounceQuit();
    Graveyard::FreeMemory();
}

void Frame::RunDue() {
    for (int left = TimeScale(); left > 0; --left) Run();
}

int Frame::TimeScale() {
    return PerRun<Pace>().scale;
}

void Frame::SetTimeScale(int scale) {
    PerRun<Pace>().scale = std::max(scale, 1);
}

HandlerList<>& Frame::AtEnd() {
    return PerRun<EndHandlers>().list;
}

}  // namespace Engine
