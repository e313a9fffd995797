/*
 * Waits on a quiet board, looks for a move and shows it, or has the board dealt anew when there is
 * none. `StartCheckPotentialMatches` starts one waiting task, which ends by showing a hint, by
 * calling for a reshuffle or by giving up if the board is no longer quiet. A shown hint outlives
 * that task and blocks a new search until `StopCheckPotentialMatches` clears it. That method
 * undoes the wait, the animation, the mark and the piece states together, so whatever `Show` adds
 * has to be taken away there.
 */
#include "match/specials/hints/MatchHintController.h"

#include <algorithm>

#include "config/SystemTables.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/events/GameEventType.h"
#include "core/ui/CommonMethods.h"
#include "engine/tween/SceneTweens.h"
#include "engine/tween/Sequence.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchContext.h"
#include "match/specials/boosters/MatchPropController.h"
#include "match/specials/hints/Hinters.h"
#include "match/specials/hints/Reshuffle.h"

namespace Game {
namespace {

constexpr int NoMoveTip = 7010273;

/// Whatever stands in the way now arms the search again when it ends.
bool IsTimeForAHint() {
    const MatchOperationController& flow = MatchOperationController::Instance();
    return flow.IsBoardQuiet() && !flow.HasInstanceCompleted && !MatchPropController::CheckIsUseMatchProp();
}

void CastSpell(ImmortalAnimState spell) {
    Raise(GameEventType::Match_ShowImmortalMagicParticle);
    Raise(GameEventType::Match_PlayYurbelImmortalAnim, spell);
}

Ref<SceneObject> ShowMark(std::string_view name, Vec3 position, float degrees) {
    const Ref<SceneObject> mark = MatchController::PlayParticleLoop(ElementParticlePath(name), position);
    if (mark) mark->SetLocalAngles({0, 0, degrees});
    return mark;
}

}  // namespace

void MatchHintController::InitController() {
    subscriptions_.Add(GameEventType::BeginnerTutorial_CloseBeginnerTutorialMediator,
                       Bind(this, &MatchHintController::StartCheckPotentialMatches));
}

// Counterpart of `InitController`, whose subscription is bound to this object and should not be
// left behind when the controller goes.
void MatchHintController::DestroyController() {
    subscriptions_.RemoveAll();
}

void MatchHintController::StartCheckPotentialMatches() {
    // The task has already ended once a hint is on show, so the stored group is what prevents a
    // second search then.
    if (_suggestedMatchWaitingTask.IsRunning() || _potentialMatchGroup) return;
    if (MatchOperationController::Instance().IsOpenBeginnerTutorial) return;
    if (!MatchContext::Instance().AreAllElementsIdle()) return;
    _suggestedMatchWaitingTask = LevelScope::Start(HighlightPotentialMatches());
}

// May be called at any stage, with or without a hint. The task is stopped first, so that it cannot
// show a hint after the rest is cleared, and the endless animation is killed before the pieces go
// back to idle.
void MatchHintController::StopCheckPotentialMatches() {
    _suggestedMatchWaitingTask.Stop();
    _matchHintSequence.Kill();
    MatchController::ReturnParticleLoop(std::exchange(hintParticle_, nullptr));
    if (const auto hint = std::exchange(_potentialMatchGroup, std::nullopt)) {
        for (const Piece& piece : hint->MatchedElementList) {
            if (piece) piece->SetElementState(ElementState::Idle);
        }
    }
}

void MatchHintController::RewashCurrentInstance() {
    CastSpell(ImmortalAnimState::Reset);
    // The hint has to go before the deal, because its animation keeps pulling a piece back to the
    // cell it had when the hint was shown. The call may come from the waiting task itself, through
    // `OnNoMove`; that is its last step, and the reshuffle runs as a task of its own.
    StopCheckPotentialMatches();
    LevelScope::Start(RewashCurrentInstanceAsync());
}

Task MatchHintController::HighlightPotentialMatches() {
    const float _startPotentialThreshold = MatchController::Tuning(SysStuffIdDefine::MATCH_BASE3).config10;
    const float _executePotentialThreshold = MatchController::Tuning(SysStuffIdDefine::MATCH_BASE).config8;
    co_await Seconds{_startPotentialThreshold};
    if (!IsTimeForAHint()) co_return;
    const std::optional<MatchGroup> move = FindBestMove();
    // A board without a move does not wait for the second delay.
    if (!move) co_return OnNoMove();

    co_await Seconds{_executePotentialThreshold};
    const auto isThere = [](const Piece& piece) { return MatchUtils::IsFree(piece); };
    // The board may have changed during the second wait, so both its quiet and the pieces of the
    // move found earlier are checked again. If either fails, the task ends without a hint.
    if (IsTimeForAHint() && std::ranges::all_of(move->MatchedElementList, isThere)) Show(*move);
}

void MatchHintController::OnNoMove() {
    // Reached only after all four searches failed, the one for a single special included. An
    // amount above zero still holds the reshuffle back.
    if (MatchOperationController::Instance().GetInstanceBombAmount() > 0) return;
    CommonMethods::ShowMiddleTips(NoMoveTip);
    AudioManager::Instance().Play(AudioRes::MatchReorganize);
    RewashCurrentInstance();
}

void MatchHintController::Show(const MatchGroup& hint) {
    // Stored first, since `StopCheckPotentialMatches` takes from here the pieces that it sets back
    // to idle.
    _potentialMatchGroup = hint;
    AudioManager::Instance().Play(AudioRes::MatchTips);
    CastSpell(ImmortalAnimState::Hint);

    const std::vector<Piece>& pieces = hint.MatchedElementList;
    if (hint.MatchGroupType == MatchGroupType::SingleBomb) {
        hintParticle_ = ShowMark("SingleHint", pieces[0]->Position(), 0);
        // A tap has no direction, so the special gets only its mark, with no hint state and no
        // nudge.
        return;
    }
    if (hint.MatchGroupType == MatchGroupType::DoubleCombine) {
        const Vec3 between = (pieces[0]->Position() + pieces[1]->Position()) / 2;
        // A step without a column part joins two specials that stand one above the other, so the
        // mark is turned upright. From here a pair goes on like any other swap.
        hintParticle_ = ShowMark("CombineHint", between, hint.ElementMoveDirection.col == 0 ? 90 : 0);
    }
    for (const Piece& piece : pieces) piece->SetElementState(ElementState::Hint);
    ShowElementMoveHintAnimation(pieces[0], hint.ElementMoveDirection);
}

void MatchHintController::ShowElementMoveHintAnimation(const Piece& piece, Cell direction) {
    constexpr float Nudge = 0.027f;
    const Ref<SceneObject> object = piece->GetObject();
    const Vec3 scale = object->LocalScale(), rest = MatchUtils::CentreOf(piece->GetCell());
    // Rows grow downwards but y grows upwards, hence the minus: a step of one row up, {-1, 0},
    // moves the piece by +0.027 in y.
    const Vec3 nudged = rest + Vec3{static_cast<float>(direction.col), static_cast<float>(-direction.row)} * Nudge;
    // One round lasts 2.0: four moves of 0.4, 0.2, 0.2 and 0.4, then a pause of 0.8. The piece
    // swells during the first 0.4 and shrinks from 0.8 to 1.2, together with the last move back.
    // Place and scale thus end as they began and the loop has no jump; changing one duration means
    // adjusting the insert times too.
    _matchHintSequence = Sequence(PlacementOf(object))
                             .Append(TweenPosition(object, nudged, 0.4).WithEase(Ease::Linear))
                             .Append(TweenPosition(object, rest, 0.2).WithEase(Ease::Linear))
                             .Append(TweenPosition(object, nudged, 0.2).WithEase(Ease::Linear))
                             .Append(TweenPosition(object, rest, 0.4).WithEase(Ease::Linear))
                             .AppendPause(0.8)
                             .Insert(0, TweenScale(object, scale * 1.1f, 0.4).WithEase(Ease::Linear))
                             .Insert(0.8, TweenScale(object, scale, 0.4).WithEase(Ease::Linear))
                             .WithLoops(ForEver);
}

}  // namespace Game
