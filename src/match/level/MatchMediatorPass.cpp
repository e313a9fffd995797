/*
 * Plays the cheer for a passed level as one timed coroutine, hands over to the level flow, and
 * later fades the screen out for the result. The waits between the steps are fixed times, not tied
 * to the ends of the tweens, so a tween and the wait after it have to be changed together. The
 * mask shown at the start is taken away by DismissLargeMascot.
 */
#include "core/audio/AudioManager.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/tween/SceneTweens.h"
#include "engine/ui/List.h"
#include "engine/ui/Ui.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "match/MatchUtils.h"
#include "match/level/MatchMediator.h"
#include "match/level/screen/FunctionRow.h"
#include "match/level/screen/MagicMeter.h"
#include "match/level/screen/Mascot.h"
#include "match/level/screen/MatchTargetItem.h"
#include "match/level/screen/ScreenParts.h"
#include "match/level/screen/StepCounter.h"

// The in-level screen from the pass to the result.
namespace Game {

Task MatchMediator::PlayPassCurrentInstanceAnimation() {
    // Held through all the waits, which add up to 0.5 + 0.5 + 1.73 + 0.1 + 0.7 = 3.53 seconds.
    const Hold::Token inputLock = MatchOperationController::Instance().LockPlayerInput();
    functionRow_->Disable();
    SetMediatorMaskShow(true);
    mascot_->PlayYurbelImmortalFadeEffect();
    mascot_->SetYurbelImmortalVisible(false);
    AudioManager::Instance().Play(AudioRes::Match_Win);
    MatchUtils::ShowBombEffect(ScreenParts::EffectPath("YurbHuaXian_ChuXian"), {});
    const Ref<SceneObject> largeMascot = ShowLargeMascot();
    UI::Play(PanelView->GetTransition("m_passInstanceDescTrans"));
    for (const auto& target : _matchTargetItems) {
        target->DestroyTickParticleObjects();
        UI::TweenAlpha(target->View(), 0, 0.5);
    }
    // As long as the fade above, so the target rows are invisible before they are turned into
    // gold.
    co_await Seconds{0.5};

    const Ref<MatchTargetItem> gold = TurnTargetsIntoGold();
    co_await Seconds{0.5};

    gold->SetActive(true);
    UI::TweenAlpha(gold->View(), 1, 0.5);
    co_await Seconds{1.73};

    MatchUtils::ShowBombEffect(ScreenParts::EffectPath("YurbHuaXian_XiaoShiGlow"), {0, 1.2f, 0});
    co_await Seconds{0.1};

    DismissLargeMascot(largeMascot);
    UI::TweenAlpha(Child("m_getTargetImg"), 0, 0.7);
    co_await Seconds{0.7};

    // The lock ends before the level flow takes over. From here a click to continue can cut its
    // animation short.
    inputLock.End();
    ShowContinueHint(true);
    stepCounter_->OnShowStepLimitParticle(false);
    MatchOperationController::Instance().PlayPassInstanceAnimation();
}

// Grows the figure from scale 1 to the one it was made with. When the effect can't be made it
// returns none, which DismissLargeMascot accepts.
Ref<SceneObject> MatchMediator::ShowLargeMascot() {
    const auto mascot =
        ScreenParts::ShowEffect("UI_yurbhuaxian_guzhang_SP", Child<UI::Graph>("m_centerYurbelImmortalHolder"));
    if (!mascot) return {};
    const Vec3 fullSize = mascot->LocalScale();
    mascot->SetLocalScale({1, 1, 1});
    TweenScale(mascot, fullSize, 0.3);
    return mascot;
}

void MatchMediator::DismissLargeMascot(const Ref<SceneObject>& mascot) {
    const Delegate<> gone = Bind(this, [this, mascot] {
        ScreenParts::SetActive(mascot, false);
        SetMediatorMaskShow(false);
    });
    const Ref<SkeletonPlayer> figure = mascot ? mascot->FindBelow<SkeletonPlayer>() : nullptr;
    // Without a figure to animate there is no completion to wait for, so the mask is taken away at
    // once.
    if (!figure) return gone();
    figure->Play(0, "xiaoshi", false)->OnComplete().Add(gone);
}

Ref<MatchTargetItem> MatchMediator::TurnTargetsIntoGold() {
    // Rows go from the back until one is left: of three targets the third and then the second.
    // Each view is returned to the list before its item is dropped, since the item is what leads
    // to it.
    while (_matchTargetItems.size() > 1) {
        _matchTargetItems.back()->OnDestoryComponent();
        Child<UI::List>("m_targetItemList")->ReturnRow(_matchTargetItems.back()->View());
        _matchTargetItems.pop_back();
    }
    const Ref<MatchTargetItem> gold = _matchTargetItems.empty() ? AddTargetItem() : _matchTargetItems.front();
    // Kept inactive while its content changes; the cheer activates it half a second later.
    gold->SetActive(false);
    gold->SetData(static_cast<int>(ResourceType::Gold), MatchProxy::Find()->GetTotalGoldReward(), /*isCoin=*/true);
    return gold;
}

void MatchMediator::SetMediatorMaskShow(bool bShow) {
    // Hiding is the same transition played backwards.
    UI::Play(PanelView->GetTransition("m_showMask"), {}, {.reversed = !bShow});
}

void MatchMediator::ShowMatchResult() {
    Raise(GameEventType::Plant_UnlockAField);
    Raise(GameEventType::Task_UpdateTaskDailyProgress, TaskDailyType::FinishMatch, 1);
    meter_->HideButterfly();
    // The screen is closed once it has faded, and the result is built after that. The callback
    // captures nothing, so it does not touch the mediator it has just asked to close.
    UI::TweenAlpha(PanelView, 0, 0.3).OnComplete(Bind(this, [] {
        Raise(GameEventType::Match_CloseMatchMediator);
        Raise(GameEventType::Match_BuildMatchResultMediator);
    }));
}

}  // namespace Game
