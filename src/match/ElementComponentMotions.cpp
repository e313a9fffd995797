/*
 * Moves a piece by tweens and keeps its flags, cell and reservation in step with them. A fall is a
 * chain of single steps: Drop names and reserves the next cell, TweenDropdown moves the object,
 * EnterCell hands the cell over on the board halfway, and StopDropping ends the chain with a
 * spring. A portal replaces one step with a sink, a jump and a short fall. The main motion lives
 * in motion_; killing it skips its completion, so whoever interrupts must settle the flags that
 * the completion would have cleared.
 */
#include <algorithm>
#include <cmath>

#include "config/SystemTables.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysStuffIdDefine.h"
#include "engine/base/Clock.h"
#include "engine/tween/SceneTweens.h"
#include "engine/tween/Sequence.h"
#include "match/ElementComponent.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchCombineController.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchDropController.h"

// How a piece moves: swaps, falls, portals, pushes and bounces.
namespace Game {
namespace {

/// One stretch of a swing about a resting place.
struct Swing {
    // Measured from the resting place along the swing's direction, not from the previous stretch.
    float offset;
    double seconds;
};
// Landing goes 0.08 below the centre, 0.03 above, 0.01 below and back, in 0.57 s. Each table ends
// with offset 0, so the swing finishes exactly at rest, which IsAtRest tests with plain equality.
constexpr Swing LandingSpring[] = {{0.08f, 0.12}, {-0.03f, 0.15}, {0.01f, 0.15}, {0, 0.15}};
constexpr Swing KnockBack[] = {{0.09f, 0.18}, {-0.04f, 0.2}, {0.015f, 0.2}, {0, 0.2}};
constexpr Swing Rebound[] = {{0.1f, 0.15}, {-0.05f, 0.15}, {0, 0.1}};

Sequence SwingAbout(const Ref<SceneObject>& object, Vec3 rest, Vec3 direction, std::span<const Swing> swings,
                    Ease ease) {
    const Sequence sequence(PlacementOf(object));
    for (const Swing& swing : swings) {
        sequence.Append(TweenPosition(object, rest + direction * swing.offset, swing.seconds).WithEase(ease));
    }
    return sequence;
}

/// The next step of a fall begins with the next frame. One that ended within a frame would be seen as a hitch.
float InWholeFrames(float seconds) {
    // Rounds to the nearest frame: at 60 frames per second, 0.11 s is 6.6 frames and becomes 7,
    // about 0.117 s. Negative times become 0.
    return std::round(std::max(seconds, 0.0f) * Clock::FramesPerSecond) / Clock::FramesPerSecond;
}

// Each cell already fallen shortens the next step. With a base of 0.1 and a decrease of 0.01, the
// third cell takes 0.08 s before rounding; a long fall can reach 0 but not go below.
float SecondsForCell(int cellsFallen) {
    const float _dropdownNeedTime = MatchController::Tuning(SysStuffIdDefine::MATCH_BASE).config6,
                _dropdownDecreaseTime = MatchController::Tuning(SysStuffIdDefine::MATCH_BASE4).config8;
    return InWholeFrames(_dropdownNeedTime - _dropdownDecreaseTime * static_cast<float>(cellsFallen));
}

}  // namespace

void ElementComponent::ReleaseSequencesAndTweens() {
    motion_.Kill();
    // Fades and other tweens started outside motion_ are tied to the object's placement and need
    // ending too.
    KillTweens(PlacementOf(GetObject()));
}

// The position is left alone so that the next motion starts from where the piece is seen. Flags
// are left as well.
void ElementComponent::Interrupt() {
    ReleaseSequencesAndTweens();
    ResetElementTransform(false);
}

void ElementComponent::Swap(int newRow, int newColumn, float durationTime, bool bAboveElement, Delegate<> callBack) {
    // A refused swap returns without calling callBack.
    if (!CanSwap) return;
    Interrupt();
    IsSwapping = true;
    // The board itself is not changed here, so BoardCell keeps answering the cell that the board
    // has for the piece.
    SetCell({newRow, newColumn});
    Reserve(GetCell());

    const Ref<SceneObject> object = GetObject();
    const double half = durationTime / 2;
    // Both scale halves lie within the move: over 0.2 s the upper piece grows to 1.1 by 0.1 s and
    // is back to size at 0.2 s, while the lower one shrinks to 0.8 instead. isPartner is captured
    // now because callBack is moved away below.
    motion_ = Sequence(PlacementOf(object))
                  .Append(TweenPosition(object, Centre(), durationTime))
                  .Insert(0, TweenScale(object, _elementScale * (bAboveElement ? 1.1f : 0.8f), half))
                  .Insert(half, TweenScale(object, _elementScale, half))
                  .OnComplete(Bind(this, [this, isPartner = callBack.IsEmpty()] {
                      if (isPartner && IsNormalElement && renderer_) renderer_->SetSortingOrder(0);
                      ReleaseReservation();
                      IsSwapping = false;
                  }));
    // On a clock of its own, which runs out right after the motion and outlives the piece.
    if (callBack) Sequence(LevelScope::Get()).AppendPause(durationTime).OnComplete(std::move(callBack));
}

void ElementComponent::Drop(int newRow, int newCol, bool isNewElement) {
    if (!CanDropDown && !isNewElement) return;  // even a stone from the fill has to get onto the board
    const bool isFromRest = DropdownGridAmount == 0 && !isNewElement;
    if (isFromRest) Interrupt();
    // Must be read before BeginStep, which changes the cell that Centre refers to. A new piece
    // measures its halfway point from height 0 instead.
    const float startY = isNewElement ? 0 : Centre().y;
    BeginStep({newRow, newCol});

    if (isNewElement) {
        IsInBornTime = true;
        if (renderer_) renderer_->SetAlpha(0);
        TweenAlpha(renderer_, 1, 0.2);
    }
    // Only the first step from rest waits; later steps follow on without a pause.
    const float hold = isFromRest ? InWholeFrames(MatchController::Tuning(SysStuffIdDefine::MATCH_BASE4).config7) : 0;
    // The count is raised after its use, so the first step runs at the full time for a cell.
    TweenDropdown(startY, hold, SecondsForCell(DropdownGridAmount++));
}

// The piece names its new cell at once, but the board learns of it only in EnterCell. Until then
// the reservation marks the cell as taken.
void ElementComponent::BeginStep(Cell to) {
    SetCell(to);
    Reserve(to);
    IsDropping = true;
    HasEnteredNewGrid = HasMovedToTargetPosition = false;
}

// The cell changes hands once the piece is past the middle: from height 3 to 2, as soon as it is
// below 2.5. The completion calls EnterCell again for a step so short that no update fell in its
// second half.
void ElementComponent::TweenDropdown(float startY, float hold, float duration) {
    const Vec3 target = Centre();
    motion_ = Sequence(PlacementOf(GetObject()))
                  .AppendPause(hold)
                  .Append(TweenPosition(GetObject(), target, duration).WithEase(Ease::Linear))
                  .OnUpdate(Bind(this,
                                 [this, halfway = (startY + target.y) / 2] {
                                     if (Position().y < halfway) EnterCell();
                                 }))
                  .OnComplete(Bind(this, [this] {
                      EnterCell();
                      IsInBornTime = false;
                      HasMovedToTargetPosition = true;
                  }));
}

void ElementComponent::EnterCell() {
    // Lets the handover happen once per step, however many updates follow.
    if (std::exchange(HasEnteredNewGrid, true)) return;
    MatchContext& board = MatchContext::Instance();
    if (const auto grid = board.GridContext(SquareRow, SquareColumn)) grid->ShowPortalGetoutParticle();
    // The board takes the piece before the reservation goes, so the cell does not look free in
    // between.
    board.UpdateElementPosition(this);
    ReleaseReservation();
    SetElementLayer(SquareRow);
}

// IsDropping stays set through the spring. EndSpring clears both flags before the match check,
// which therefore sees a piece that has landed.
void ElementComponent::StopDropping() {
    if (!IsDropping || IsSpring) return;
    IsInBornTime = false;
    IsSpring = true;
    DropdownGridAmount = 0;
    motion_ =
        SwingAbout(GetObject(), Centre(), {0, -1, 0}, LandingSpring, Ease::QuadInOut).OnComplete(Bind(this, [this] {
            EndSpring();
            MatchCombineController::Instance().GetMovedElementsCombine(this);
        }));
}

// Killing the motion skips its completion, so EndSpring is called by hand. The match check of a
// normal landing does not take place.
void ElementComponent::TryKillSpring() {
    if (!IsSpring) return;
    motion_.Kill();
    EndSpring();
}

void ElementComponent::EndSpring() {
    IsSpring = IsDropping = false;
    MatchDropController::Instance().CheckRemoveFromMoveElementList(this);
}

void ElementComponent::PauseDropping() {
    // A passage through a portal is not halted, since its completion has to carry the piece to the
    // exit. IsDropping stays set on a paused piece, and ContinueDropping relies on it.
    if (!IsDropping || inPortal_) return;
    motion_.Kill();
    IsSpring = false;
}

void ElementComponent::ContinueDropping() {
    if (!IsDropping || motion_.IsRunning()) return;
    if (HasMovedToTargetPosition && Position() == Centre()) return;  // the drop gives it its next step
    HasMovedToTargetPosition = false;
    // Starts from the present height and does not raise the count again, as Drop has already
    // counted this cell. A piece halted in its spring also gets here and returns to its centre.
    TweenDropdown(Position().y, 0, SecondsForCell(DropdownGridAmount));
}

// First sinks towards the cell below the entrance while fading out, then AfterTransfer lets it
// fall into the exit. The new cell is named and reserved from the start, so both the entrance and
// the halfway height must be worked out before BeginStep.
void ElementComponent::OnElementTransferToNewPosition(int newRow, int newCol) {
    if (!CanDropDown) return;
    Interrupt();
    const Cell enter = GetCell();
    const Vec3 below = MatchUtils::CentreOf(enter + Cell{1, 0});
    const float halfway = (Centre().y + below.y) / 2;
    BeginStep({newRow, newCol});
    IsInProtectedTime = inPortal_ = true;
    FadeInAndFadeOut(true, 0.06f);

    const auto leaveEntrance = [this, enter, halfway] {
        if (HasEnteredNewGrid || Position().y >= halfway) return;
        // Marks the entrance as left, so it is cleared on the board only once; the exit is not
        // entered yet.
        HasEnteredNewGrid = true;
        MatchContext& board = MatchContext::Instance();
        board.GridContext(enter.row, enter.col)->ShowPortalEnterParticle();
        board.UpdateChessboardElementsData(enter.row, enter.col, nullptr);
    };
    motion_ = TweenPosition(GetObject(), below, 0.1)
                  .OnUpdate(Bind(this, leaveEntrance))
                  .OnComplete(Bind(this, &ElementComponent::AfterTransfer));
}

void ElementComponent::AfterTransfer() {
    // Puts the piece one cell above the exit, so that it falls in from there.
    Owner().SetPosition(MatchUtils::CentreOf(GetCell() + Cell{-1, 0}));
    // HasEnteredNewGrid has served for the entrance and must be cleared, or EnterCell would skip
    // the exit and its reservation would remain.
    IsInProtectedTime = inPortal_ = HasEnteredNewGrid = false;
    IsInBornTime = true;
    DropdownGridAmount = 0;
    FadeInAndFadeOut(false, 0.2f);
    TweenDropdown(Position().y, 0, 0.2f);
}

Vec3 ElementComponent::AwayFrom(Cell centre) const {
    const Vec2 way = (Position() - MatchUtils::CentreOf(centre)).XY();
    const float length = way.Length();
    // A piece on the centre itself has no direction and gets a zero vector, which avoids a
    // division by zero. An offset of (3, 4) has length 5 and gives (0.6, 0.8).
    return length > 0 ? Vec3{way.x / length, way.y / length, 0} : Vec3{};
}

void ElementComponent::OnElementBePushedTween1(int centerRow, int centerCol, int rotator, bool bDestroy,
                                               Delegate<> tweenCallback) {
    Interrupt();
    IsBePushed = true;
    IsSpring = false;
    IsPreBombing |= bDestroy;
    const bool isUpLeft = SquareRow < centerRow && SquareColumn < centerCol;
    const bool isDownRight = SquareRow > centerRow && SquareColumn > centerCol;
    // With rotator 10, pieces up-left or down-right of the blast tilt by 10 and the rest by -10.
    // With -10, only those down-right keep the negative angle.
    const auto tilt = static_cast<float>((rotator > 0 && isUpLeft) || isDownRight ? rotator : -rotator);

    const Ref<SceneObject> object = GetObject();
    // A piece caught between two cells swings about the point where it is, not about a centre it
    // has not reached.
    const Vec3 rest = HasMovedToTargetPosition ? Centre() : Position();
    motion_ = SwingAbout(object, rest, AwayFrom({centerRow, centerCol}), KnockBack, Ease::QuadInOut)
                  .Insert(0, TweenRotation(object, {0, 0, tilt}, 0.18))
                  .Insert(0.18, TweenRotation(object, _elementRotation, 0.2))
                  .OnComplete(Bind(this, [this, bDestroy, tweenCallback] {
                      IsBePushed = false;
                      // CutLife ignores a piece that is IsPreBombing, so a lantern loses the flag
                      // before the callback runs.
                      if (bDestroy && IsLanternElement) IsPreBombing = false;
                      tweenCallback();
                  }));
}

void ElementComponent::OnElementBePushedTween2(int centerRow, int centerCol, Delegate<> tweenCallback) {
    // Has to precede setting IsBePushed, which it clears. Only the first stretch of KnockBack is
    // used, 0.09 outwards, with no way back.
    OnElementBombed();
    IsBePushed = true;
    const Swing push = KnockBack[0];
    motion_ = TweenPosition(GetObject(), Position() + AwayFrom({centerRow, centerCol}) * push.offset, push.seconds)
                  .WithEase(Ease::QuadInOut)
                  .OnComplete(Bind(this, [this, tweenCallback] {
                      IsBePushed = false;
                      tweenCallback();
                  }));
}

void ElementComponent::OnElementBombed() {
    ReleaseSequencesAndTweens();
    IsPreDestroying = true;
    IsSpring = IsDropping = IsBePushed = false;
}

void ElementComponent::RecoverFromHit() {
    if (IsLeaving() || IsPreBombing || IsSwapping || IsBePushed) return;  // these end by themselves
    if (const auto trail = Owner().Child(MatchUtils::TrailName)) trail->DestroyNow();

    // The drop controller still counts it as moving, so its fall resumes. IsDropping is set again
    // because OnElementBombed cleared it and ContinueDropping does nothing without it.
    if (MatchDropController::Instance().IsMoving(this)) {
        if (!motion_.IsRunning()) Interrupt();
        IsDropping = true;
        return ContinueDropping();
    }
    if (IsAtRest()) return;

    Interrupt();
    // Keeps the piece busy for the 0.12 s of its return; the game's progress is checked once it
    // has arrived.
    IsBePushed = true;
    motion_ = TweenPosition(GetObject(), Centre(), 0.12).OnComplete(Bind(this, [this] {
        IsBePushed = false;
        MatchOperationController::Instance().OnCallCheckGameProgress();
    }));
}

bool ElementComponent::IsAtRest() const {
    return Position() == Centre() && Owner().LocalScale() == _elementScale && Owner().LocalAngles() == _elementRotation;
}

void ElementComponent::OnElementBorderSpring(int direction, bool bUpDown) {
    if (!MatchUtils::IsIdle(this)) return;  // it was claimed while the finger lay on it
    AudioManager::Instance().Play(AudioRes::MatchExchangeFail);
    // Or one more tap would set a special off.
    MatchOperationController& flow = MatchOperationController::Instance();
    if (flow.SelectedElement == this) flow.ReleaseSelectedElement();
    Interrupt();
    // Makes the centre the resting place of the bounce, since Position() is read for it below.
    Owner().SetPosition(Centre());
    MatchUtils::FixSortingLayerByZAxis(this, false);
    const auto sign = static_cast<float>(direction);
    // Rows grow downwards while y grows upwards, hence the minus: direction +1 with bUpDown first
    // moves the piece 0.1 down.
    motion_ = SwingAbout(GetObject(), Position(), bUpDown ? Vec3{0, -sign, 0} : Vec3{sign, 0, 0}, Rebound, Ease::Linear)
                  .OnComplete(Bind(this, [this] { MatchUtils::FixSortingLayerByZAxis(this, true); }));
}

void ElementComponent::OnElementCombineMoveToCenter(int centerRow, int centerCol) {
    motion_.Kill();
    IsPreDestroying = true;
    if (const auto trail = Owner().Child(MatchUtils::TrailName)) trail->SetActive(true);
    const Ref<SceneObject> object = GetObject();
    // Shrinks to 0.7 of its present size during the second half of the 0.2 s. Nothing is called at
    // the end and IsPreDestroying stays set, so the caller has to time what follows.
    motion_ = Sequence(PlacementOf(object))
                  .Append(TweenPosition(object, MatchUtils::CentreOf({centerRow, centerCol}), 0.2))
                  .Insert(0.1, TweenScale(object, object->LocalScale() * 0.7f, 0.1));
}

}  // namespace Game
