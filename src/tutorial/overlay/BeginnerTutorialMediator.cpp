#include "tutorial/overlay/BeginnerTutorialMediator.h"

#include <algorithm>

#include "core/time/TimeHelper.h"
#include "engine/app/Dissolve.h"
#include "engine/base/Console.h"
#include "engine/ui/Ui.h"
#include "mainview/FingerHint.h"
#include "match/MatchInput.h"
#include "match/MatchOperationController.h"
#include "tutorial/BeginnerTutorialProxy.h"
#include "tutorial/overlay/TutorialDialog.h"
#include "world/CameraController.h"

namespace Game {
namespace {

using Event = GameEventType;
using Self = BeginnerTutorialMediator;

constexpr const char* HolePackage = "ui://Panel_BeginnerTutorial/";
/// For this picture the graph "m_propMask" is the hole.
constexpr const char* BoosterHole = "YD_fuzhudaoju";
/// Long enough for a panel that is just being built or slides in.
constexpr double SecondsToWaitForTarget = 2;
/// Whoever presses sooner than this after a remark has come up was about to do something else.
constexpr double SecondsToNoticeRemark = 0.5;

void PlayNext() {
    Raise(Event::BeginnerTutorial_PlayNextBeginnerTutorial);
}

}  // namespace

BeginnerTutorialMediator::BeginnerTutorialMediator() : FairyBase(NAME) {}
BeginnerTutorialMediator::~BeginnerTutorialMediator() = default;

void BeginnerTutorialMediator::AddEventListener() {
    subscriptions_.Add(Event::BeginnerTutorial_SetCurrentUIWidgetClicked, Bind(this, &Self::OnCurrentUIWidgetClicked));
    subscriptions_.Add(Event::Plant_ClickOnFieldUIWithGuide, Bind(this, &Self::OnWorldObjectClicked));
    subscriptions_.Add(Event::BeginnerTutorial_HideBeginnerTutorialTemp, Bind(this, &Self::Conceal));
    subscriptions_.Add(Event::BeginnerTutorial_AllTutorialHaveFinished, Bind(this, &Self::OnAllTutorialHaveFinished));
}

void BeginnerTutorialMediator::GetMediatorData() {
    _beginnerTutorialProxy = MediatorFacadeHelper::GetProxy<BeginnerTutorialProxy>(BeginnerTutorialProxy::NAME);
}

void BeginnerTutorialMediator::GetUIElement() {
    dialog_ = MakeOwn<TutorialDialog>(PanelView);
}

void BeginnerTutorialMediator::OnDestoryView() {
    ForgetStep();
    isShowingTutorial_ = false;
    dialog_ = nullptr;
}

void BeginnerTutorialMediator::SetMediatorData(const GuideConfig& step) {
    const bool isHead = BeginnerTutorialType{step.premise} != BeginnerTutorialType::None;
    // A chain's last tap often opens the panel whose own chain cuts the wait short.
    if (isHead && phase_ == Phase::Done) _beginnerTutorialProxy->ReportIfComplete();
    ForgetStep();
    CurrentTutorialModule = TutorialModule::Config;
    step_ = step;
    target_ = StepTarget(step);
    if (target_._firstFieldId != -1) {
        Raise(Event::BeginnerTutorial_SetPlantBeginnerTutorialCompoundData, target_._firstFieldId);
    }
    if (isHead) {
        isShowingTutorial_ = true;
        Raise(Event::BeginnerTutorial_GetBeginnerTutorialGroupIDs, step.id);
    }
    if (!PanelView) return _beginnerTutorialProxy->EndChain();
    SetDataComplete();
}

void BeginnerTutorialMediator::SetMediatorData(Vec3 Pos) {
    ForgetStep();
    CurrentTutorialModule = TutorialModule::Parameter;
    promptPosition_ = Pos.XY();
    SetDataComplete();
}

void BeginnerTutorialMediator::ForgetStep() {
    if (waitTimer_ != 0) TimeHelper::CancelTimer(std::exchange(waitTimer_, 0));
    UI::Timers::Remove(Bind(this, &Self::FollowTarget));
    SetLocked(false);
    finger_ = nullptr;
    step_ = {};
    target_ = {};
    phase_ = Phase::Aside;
    missingSeconds_ = 0;
}

void BeginnerTutorialMediator::InitComplete() {
    if (CurrentTutorialModule == TutorialModule::Parameter) return ShowPrompt();
    Child<UI::Loader>("m_highlightLoader")->SetAddress(step_.highlight.empty() ? "" : HolePackage + step_.highlight);
    StepAside();
    UI::Timers::Every(Clock::FrameSeconds, Bind(this, &Self::FollowTarget));
    FollowTarget();
}

// The overlay never stands between the player and a window or the doors, and never waits for ever for a widget.
void BeginnerTutorialMediator::FollowTarget() {
    const StepTarget::Presence presence = target_.GetPresence();
    missingSeconds_ = presence == StepTarget::Presence::Missing ? missingSeconds_ + Clock::FrameSeconds : 0;
    if (missingSeconds_ > SecondsToWaitForTarget) {
        Console::Warning("The tutorial ends at step {}, whose target is not on the screen", step_.id);
        return _beginnerTutorialProxy->EndChain();
    }
    if (presence != StepTarget::Presence::Reachable) return StepAside();
    if (phase_ == Phase::Aside) return ShowStep();
    Aim();
}

void BeginnerTutorialMediator::StepAside() {
    phase_ = Phase::Aside;
    Conceal();
    PanelView->SetTouchable(false);
}

void BeginnerTutorialMediator::Conceal() {
    if (PanelView) PanelView->GetController("m_beginnerStateCtrl")->SetPage(1);
    finger_ = nullptr;
}

void BeginnerTutorialMediator::ShowStep() {
    phase_ = Phase::Shown;
    shownSince_ = Clock::GameTime();
    Dissolve::Ask();
    const bool isBooster = step_.highlight == BoosterHole;
    Child("m_propMask")->SetVisible(isBooster);
    Child("m_highlightLoader")->SetVisible(!isBooster);
    PanelView->SetMask(Child(isBooster ? "m_propMask" : "m_highlightLoader"));
    PanelView->SetTouchable(!IsClickOnWorldObject());  // the player may have to drag the garden to it
    const StepTarget::Aim aim = Aim();

    ShowHighLightMask();
    dialog_->Show(step_);
    PanelView->GetController("m_beginnerStateCtrl")->SetPage(0);
    UI::Play(PanelView->GetTransition("open"));

    const bool hasFinger = CurrentGestureType() != GestureType::None && !IsClickOnWorldObject();
    Child("m_nextStepImg")->SetVisible(!hasFinger);
    if (!hasFinger) return;
    finger_ = MakeOwn<FingerHint>(Child<UI::Graph>("m_gestrueHolder"));
    if (CurrentGestureType() == GestureType::FingerSlide) return finger_->StartSliding(aim.second - aim.first);
    finger_->StartTapping();
}

StepTarget::Aim BeginnerTutorialMediator::Aim() {
    const StepTarget::Aim aim = target_.GetAim(Child<UI::Loader>("m_highlightLoader")->ContentSize());
    PanelView->GetMask()->SetPosition(aim.hole.Position());
    PanelView->GetMask()->SetSize(aim.hole.Size());
    Child("m_gestrueHolder")->SetPosition(aim.first);
    return aim;
}

void BeginnerTutorialMediator::ShowHighLightMask() {
    Child("m_bgMask")->SetVisible(CurrentTutorialType() > TutorialType::UIHighLight);
    if (CurrentTutorialType() != TutorialType::UIHighLight) return;
    if (target_.panelName.empty() || target_.widgetName.empty()) return;
    Raise(Event::BeginnerTutorial_SetCurrentUIWidgetHighLight, target_.panelName, target_.widgetName);
}

void BeginnerTutorialMediator::ShowPrompt() {
    PanelView->SetTouchable(false);
    for (const char* name : {"m_bgMask", "m_nextStepImg", "m_propMask", "m_highlightLoader"}) {
        Child(name)->SetVisible(false);
    }
    dialog_->Hide();
    PanelView->GetController("m_beginnerStateCtrl")->SetPage(0);
    const auto holder = Child<UI::Graph>("m_gestrueHolder");
    holder->SetPosition(promptPosition_);
    finger_ = MakeOwn<FingerHint>(holder);
    finger_->StartTapping();
}

bool BeginnerTutorialMediator::EndsAtAnyPress() const {
    return phase_ == Phase::Shown && CurrentGestureType() == GestureType::None &&
           Clock::GameTime() - shownSince_ >= SecondsToNoticeRemark;
}

void BeginnerTutorialMediator::OnCurrentUIWidgetClicked() {
    if (PointsAtInterface(CurrentTutorialType()) && Complete() && step_.waitTime <= 0) PlayNext();
}

void BeginnerTutorialMediator::OnWorldObjectClicked() {
    if (IsClickOnWorldObject()) Complete();
}

bool BeginnerTutorialMediator::CheckClickHighlightLoader(int elementRow, int elementCol) {
    return target_.firstCell == Cell{elementRow, elementCol} && Complete();
}

// The finger shows one piece, but its neighbour makes the same swap.
bool BeginnerTutorialMediator::CheckSlideHighlightLoader(int firstElementRow, int firstElementCol, int secondElementRow,
                                                         int secondElementCol) {
    const Cell first{firstElementRow, firstElementCol}, second{secondElementRow, secondElementCol};
    const bool isSwap = std::minmax(first, second) == std::minmax(target_.firstCell, target_.secondCell);
    return isSwap && Complete();
}

// On the board even no wait lasts a frame: the move is made after this call, and a booster is free until the chain
// ends.
bool BeginnerTutorialMediator::Complete() {
    if (std::exchange(phase_, Phase::Done) == Phase::Done) return false;
    UI::Timers::Remove(Bind(this, &Self::FollowTarget));
    Conceal();
    Dissolve::Ask();
    // A mask that is hidden leaves no hole.
    Child("m_propMask")->SetVisible(false);
    Child("m_highlightLoader")->SetVisible(false);
    PanelView->SetTouchable(true);
    SetLocked(true);
    waitTimer_ = TimeHelper::AddTimer(Bind(this, [] { PlayNext(); }), step_.waitTime, TimeUnit::Second, 1);
    return true;
}

void BeginnerTutorialMediator::SetLocked(bool locked) {
    cameraLock_.End();
    if (locked) cameraLock_ = CameraController::Lock(this);
    if (MatchInput::Instance()) MatchOperationController::Instance().SetLockPlayerInputState(this, locked);
}

}  // namespace Game
