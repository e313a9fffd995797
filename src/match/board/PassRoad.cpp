/*
 * Runs the end of a passed level in stretches, driven by repeated calls of PassInstanceHandler.
 * The animation state and three flags decide what a call does: start the cheer, start the stars,
 * set off the specials, or end. The tasks count moves and stars as they go, so that Skip can stop
 * them at any point and still pay for the rest. Both ways finish in End, after which further calls
 * of the handler take no new stretch.
 */
#include "match/board/PassRoad.h"

#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/events/EventCenter.h"
#include "engine/base/Random.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "match/board/Enchantment.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchDestroyController.h"
#include "match/level/MatchMediator.h"
#include "match/specials/boosters/MatchPropController.h"

namespace Game {

void PassRoad::PassInstanceHandler() {
    MatchOperationController& flow = MatchOperationController::Instance();
    flow.StopChessboardHinting();
    if (MatchPropController::CheckIsUseMatchProp()) {
        Raise(GameEventType::Match_CloseMatchPropMediator);
    }

    switch (flow.PassInstanceAnimationState) {
        case PassAnimationState::DontPlayAnimation:
            // The exchange yields the old value, so only the first call cheers.
            if (!std::exchange(_hasSettledAccounts, true)) Cheer();
            break;
        case PassAnimationState::PlayingAnimation:
            if (!std::exchange(_isChangeStepIntoBombFinished, true)) {
                StartTask(this, ChangeLeftSteps());
            } else if (_isAllBombFinished) {
                // Reached again and again while specials are left. Calls that come while the stars
                // are still on their way do nothing.
                flow.GetInstanceBombAmount() > 0 ? CheckBombsAutoExplodes() : End(0);
            }
            break;
        case PassAnimationState::FinishedAnimation: break;
    }
}

void PassRoad::Cheer() {
    // Taken before the animation starts, so that a skip during the cheer already counts these
    // moves.
    _leftStepAfterPass = MatchContext::Instance().Level()->CurrentLeftSteps();
    if (const Ref<MatchMediator> screen = MatchMediator::Find()) {
        StartTask(this, screen->PlayPassCurrentInstanceAnimation());
    } else {
        MatchOperationController::Instance().PlayPassInstanceAnimation();
    }
}

Task PassRoad::ChangeLeftSteps() {
    _stepChangeElementList = MatchContext::Instance().UncoveredColourPieces();
    // With 5 moves and 3 pieces 3 stars start and 2 moves remain; the check below then ends the
    // task with _isAllBombFinished still false.
    const int stars = std::min(_leftStepAfterPass, static_cast<int>(_stepChangeElementList.size()));
    for (int star = 0; star < stars; ++star) {
        co_await Seconds{MatchController::Tuning(SysStuffIdDefine::MATCH_PASS).config7};
        StartTask(this, ChangeLeftStepsTick());
    }
    if (_leftStepAfterPass > 0) co_return;

    while (HasStarsInFlight()) co_await NextFrame();
    // Gives the last special the time that InitBombInPosition reported for it.
    if (stars > 0) co_await Seconds{lastBirthSeconds_};
    _isAllBombFinished = true;
    // The specials are set off by the next call of the handler, so a new check is asked for here.
    MatchOperationController::Instance().OnCallCheckGameProgress();
}

// One move flies to the board as a star.
Task PassRoad::ChangeLeftStepsTick() {
    // Spent even if no piece is found. No wait lies between this and the count of flying stars, so
    // Skip can't miss a move that has just started.
    --_leftStepAfterPass;
    Raise(GameEventType::Match_DeleteStepsLimit);
    Piece piece = DrawToEnchant(_stepChangeElementList);
    if (!piece) co_return;
    const Ref<MatchMediator> screen = MatchMediator::Find();
    ++_flyingStepStartNum;
    co_await FlyToPiece("StepLight", screen ? screen->GetLeftStepsPosition() : Vec3{}, piece, 1);
    --_flyingStepStartNum;

    // The piece may have changed during the flight. Another is drawn then, and without one the
    // move makes no special.
    if (!CanBeEnchanted(piece)) piece = DrawToEnchant(_stepChangeElementList);
    if (!piece) co_return;
    // Read before the piece is released.
    const Cell cell = piece->GetCell();
    MatchDestroyController::Instance().ReleaseElement(piece);
    const bool isRow = Random::Rules().Range(0, 2) == 0;
    MatchContext::Instance().InitBombInPosition(
        cell.row, cell.col, isRow ? ElementType::CombineWholeRow : ElementType::CombineWholeColumn, &lastBirthSeconds_);
}

void PassRoad::CheckBombsAutoExplodes() const {
    for (const Piece& piece : MatchContext::Instance().Pieces()) {
        if (!piece || !piece->IsCombineElement || piece->IsPreBombing) continue;
        // Taken before the blast, since the coin starts from where the piece was.
        const Vec3 place = piece->Position();
        MatchOperationController::Instance().CombineElementBomb(piece);
        MatchPropController::Instance().CreateCoinFlying(place);
    }
}

void PassRoad::Skip() {
    MatchOperationController& flow = MatchOperationController::Instance();
    // Keeps a late skip from paying a second time.
    if (flow.PassInstanceAnimationState == PassAnimationState::FinishedAnimation) return;
    flow.IsSkippedPassAnimation = true;
    StopTasks(this);
    MatchPropController& props = MatchPropController::Instance();
    // The stopped tasks can't lower their star count any more, so it is set to 0 here. With 4
    // moves, 1 star, 2 specials and 3 coins in flight 10 are unpaid; a config5 of 2 makes that 20.
    // The coins are counted before they are cancelled.
    const int unpaid =
        _leftStepAfterPass + std::exchange(_flyingStepStartNum, 0) + flow.GetInstanceBombAmount() + props.FlyingCoinNum;
    props.CancelCoinFlyToCollectionBall();
    End(unpaid * MatchController::Tuning(SysStuffIdDefine::MATCH_BASE).config5);
}

void PassRoad::End(int coins) {
    // Set before the events are raised, so a handler call that they cause finds the road finished.
    MatchOperationController::Instance().PassInstanceAnimationState = PassAnimationState::FinishedAnimation;
    MatchContext::Instance().HideAllNodeExceptBackground();
    if (coins > 0) Raise(GameEventType::Match_AddInstanceCoin, coins);
    Raise(GameEventType::Match_PlayPassMatchAnimFinish);
}

}  // namespace Game
