/*
 * Keeps the beginner tutorial out of a run or lets it in, and plays its steps by imitating the
 * finger on screen. The choice lives in the current sandbox, while the fact that the game has
 * started is kept per run; together they decide whether the Guide table is emptied or read again.
 * Following a chain is a loop of waiting for a step, imitating its gesture and checking that the
 * step has moved on.
 */
#include "support/driver/Tutorial.h"

#include <stdexcept>

#include "config/SystemTables.h"
#include "core/events/EventCenter.h"
#include "core/types/TutorialSource.h"
#include "core/ui/FairyBase.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/base/Scope.h"
#include "engine/ui/Root.h"
#include "support/driver/Play.h"
#include "support/driver/Sandbox.h"

namespace Game::Tutorial {
namespace {

/// For the step to fade in, a remark to take presses, and a popup to wake its buttons.
constexpr double Glance = 0.6;

// The scope ends with the run and takes the language listener with it.
struct Run {
    bool hasStarted = false;
    Scope scope;
};

void EmptyTable() {
    if (Sandbox::Current().hasTutorial) return;
    // The manager hands its rows out as const, hence the cast. With no rows left, there is no step
    // to show.
    const_cast<GuideCfgManager::RowMap&>(GuideCfgManager::Instance().TableDataDict()).clear();
}

/// None unless a step is on screen.
Ref<UI::Component> ShownOverlay() {
    const auto overlay = Facade::Instance().RetrieveMediator("BeginnerTutorialMediator").As<FairyBase>();
    if (!overlay || !TutorialOverlay::IsShowing()) return {};
    return overlay->PanelView->Child("m_gestrueHolder")->IsOnScreen() ? overlay->PanelView : nullptr;
}

/// Watches one slide, whose trail ends where the finger lifts, and does the same unless the step has ended meanwhile.
void ImitateSlide(const Ref<UI::Widget>& holder) {
    // Read before the finger moves, as this is where the drag has to begin.
    const Vec2 tip = holder->LocalToGlobal({});
    const Ref<SceneObject> finger = &holder->Node()->FindBelow<SkeletonPlayer>()->Owner();
    const Ref<SceneObject> trail = finger->Child("DragParticle");
    // A missing trail, also one that vanishes with its step, lets both waits pass and leaves out
    // the drag.
    Play::WaitUntil("the finger to slide", [&] { return !trail || trail->IsActive(); });
    Play::WaitUntil("the finger to lift", [&] { return !trail || !trail->IsActive(); });
    // The finger's y grows upwards and the widget's downwards, so a finger at (40, 30) means the
    // point (40, -30) in the holder.
    if (trail) Play::Drag(tip, holder->LocalToGlobal({finger->LocalPosition().x, -finger->LocalPosition().y}));
}

}  // namespace

void SwitchOn() {
    // Before the start the flag is enough, because EmptyTable then leaves the rows alone. After it
    // the rows are already gone and have to be read again. A second call does nothing.
    if (std::exchange(Sandbox::Current().hasTutorial, true) || !PerRun<Run>().hasStarted) return;
    GuideCfgManager::Instance().Deserialize(SysPathDefine::TableConfigPath);
}

void Begin(int guideId) {
    SwitchOn();
    Raise(GameEventType::BeginnerTutorial_BuildBeginnerTutorialMediator, guideId);
}

void OnGameStarted() {
    Run& run = PerRun<Run>();
    run.hasStarted = true;
    EmptyTable();
    // Switching the language can bring the rows back, so they are cleared again. EmptyTable asks
    // the flag each time, so this does no harm after SwitchOn.
    EventCenter::Instance().AddEventListener(GameEventType::UICommon_SwitchingLanguage,
                                             Bind(run.scope, [](int) { EmptyTable(); }));
}

int Step() {
    return TutorialSource::GetCurrentTutorialID();
}

bool IsShown() {
    return static_cast<bool>(ShownOverlay());
}

// Call it only while a step is shown, since the overlay is used without a test.
void Imitate() {
    const Ref<UI::Component> overlay = ShownOverlay();
    const Ref<UI::Widget> holder = overlay->Child("m_gestrueHolder");
    const Vec2 tip = holder->LocalToGlobal({});
    switch (TutorialOverlay::Find()->CurrentGestureType()) {
        case GestureType::None: return Play::Tap(overlay->LocalToGlobal(overlay->Size() / 2));
        case GestureType::SingleClick: return Play::Tap(tip);
        case GestureType::DoubleClick: return Play::DoubleTap(tip);
        case GestureType::FingerSlide: return ImitateSlide(holder);
        case GestureType::ClickSolidArea: throw std::runtime_error("No finger shows what to tap in the garden");
    }
}

// A step may vanish during the glance, so it is looked for again afterwards. The limit applies to
// each round, not to the whole wait.
int WaitForStep(double limit) {
    do {
        Play::WaitUntil("a step of the tutorial", IsShown, limit);
        Play::Wait(Glance);
    } while (!ShownOverlay());
    return Step();
}

int FollowStep() {
    const int step = WaitForStep();
    // A step is done when the chain is at another id or when its overlay has gone, even if the id
    // is still the same.
    const auto isDone = [&] { return Step() != step || !IsShown(); };
    // A board that is still falling takes no move, so a player tries again.
    for (int attempt = 0; attempt < 5; ++attempt) {
        Imitate();
        if (isDone()) return step;
        Play::Wait(1);
        if (isDone()) return step;
    }
    throw std::runtime_error(fmt::format("Following the finger does not complete step {}", step));
}

void Follow() {
    while (Step() != 0) {
        // The chain may end without showing another step, so the wait accepts both, and the id is
        // read again before following.
        Play::WaitUntil(fmt::format("step {} to show or end", Step()), [] { return Step() == 0 || ShownOverlay(); });
        if (Step() != 0) FollowStep();
    }
}

}  // namespace Game::Tutorial
