/*
 * Answers questions about cells and pieces on the match board, and dresses moving pieces and bombs
 * with trails and effects. Most piece predicates start from Real, which drops missing and
 * placeholder pieces, then refuse claimed and doomed ones and add conditions of their own. They
 * only read flags, so an answer holds just for the moment of asking. Effect objects come from
 * MatchController, play once and destroy themselves. The last part computes curve points and
 * starts skeleton animations.
 */
#include "match/MatchUtils.h"

#include <cmath>

#include "engine/anim/ParticleEmitter.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/base/Console.h"
#include "engine/base/Random.h"
#include "engine/tween/SceneTweens.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchController.h"

namespace Game::MatchUtils {
namespace {

constexpr float ElementMoveTrailOffset = 0.4f;

// Looks at the difference, not at the number of columns: from 1 to 8 it is 7, which is odd.
// Comparing with 0 also works for a negative remainder.
bool HasOddColumnSpan() {
    const MatchContext& board = MatchContext::Instance();
    return (board.ViewMaxCol - board.ViewMinCol) % 2 != 0;
}

/// The piece itself, unless it is none or a placeholder.
const ElementComponent* Real(const Piece& piece) {
    const ElementComponent* found = piece.Get();
    return found && found->ElementType != ElementType::Empty ? found : nullptr;
}

/// Some rule has claimed it. Every predicate refuses these flags; they differ in what else they refuse.
bool IsClaimed(const ElementComponent& piece) {
    return piece.IsSwapping || piece.IsCombining || piece.IsDestroying || piece.IsCollecting ||
           piece.IsInProtectedTime || piece.IsLockedByColorBomb || piece.IsLockedBySmartBomb;
}

// Marked to go, but not yet being destroyed. CanBeMatched does not use this, because it refuses
// only one of the two marks.
bool IsDoomed(const ElementComponent& piece) {
    return piece.IsPreBombing || piece.IsPreDestroying;
}

void PlayOnceAndDestroy(const Ref<ParticleEmitter>& emitter) {
    if (!emitter) return;
    // A looping emitter would not reach its end, and so would not get to the stop action that
    // destroys it.
    emitter->SetLoop(false);
    emitter->SetStopAction(StopAction::Destroy);
}

int Sign(int number) {
    return (number > 0) - (number < 0);
}

}  // namespace

Vec3 AdjustTilePosition(int column, int row) {
    const float shift = HasOddColumnSpan() ? 0.5f : CellPitch;
    // Rows are counted downwards while y grows upwards, so the row is subtracted.
    return {static_cast<float>(column) * CellPitch - 5.34f + shift, 3.56f - static_cast<float>(row) * CellPitch, 0};
}

int GetCurrentColByPosition(Vec3 position) {
    const float x = HasOddColumnSpan() ? position.x - 0.5f : position.x;
    return static_cast<int>(std::floor((x + 5.4f) / HeightOfGrid));
}

int GetCurrentRowByPosition(Vec3 position) {
    return static_cast<int>(std::ceil((4.05f - position.y) / HeightOfGrid));
}

bool AreNeighbours(Cell first, Cell second) {
    // Exactly one step along a row or a column. Diagonal cells give 2 and the same cell gives 0,
    // so neither counts.
    return std::abs(first.row - second.row) + std::abs(first.col - second.col) == 1;
}

// Gives the way from current to center. Only the signs of the differences count, not the distance:
// from row 5, column 2 to row 3, column 4 they are -1 and 1, which picks MoveRightUp. The same
// cell gives MoveLeft.
MoveDirection GetElementMoveDrection(Cell current, Cell center) {
    using enum MoveDirection;
    constexpr MoveDirection Towards[3][3] = {
        {MoveLeftUp, MoveUp, MoveRightUp}, {MoveLeft, MoveLeft, MoveRight}, {MoveLeftDown, MoveDown, MoveRightDown}};
    return Towards[Sign(center.row - current.row) + 1][Sign(center.col - current.col) + 1];
}

bool IsFree(const Piece& piece) {
    const auto* it = Real(piece);
    return it && !IsClaimed(*it) && !IsDoomed(*it) && !it->IsDropping;
}

bool IsSettled(const Piece& piece) {
    // Does not go through Real, so a placeholder can be settled; only a missing piece is refused
    // outright.
    return piece && !piece->IsBePushed && !piece->IsSpring && !piece->IsInBornTime;
}

bool CanBeSwapped(const Piece& piece) {
    // IsFree has to stand first, as it refuses a missing piece before the flags are read.
    return IsFree(piece) && !piece->IsBePushed && piece->CanSwap;
}

bool CanBeSelected(const Piece& piece) {
    // A dropping piece can be picked only while IsSpring is set.
    return StaysSelected(piece) && (!piece->IsDropping || piece->IsSpring);
}

// Weaker than CanBeSelected: a piece that starts to drop after it was picked keeps its selection.
bool StaysSelected(const Piece& piece) {
    const auto* it = Real(piece);
    return it && !IsClaimed(*it) && !IsDoomed(*it);
}

bool CanBeMatched(const Piece& piece) {
    const auto* it = Real(piece);
    // IsPreBombing is not asked about, so a piece with that mark can still be part of a match.
    return it && it->IsNormalElement && !IsClaimed(*it) && !it->IsPreDestroying && !it->IsDropping && IsSettled(piece);
}

bool CanBeBlasted(const Piece& piece) {
    const auto* it = Real(piece);
    // Dropping and pushed pieces are not refused here, so a blast reaches them as well.
    return it && it->CanBeBombExploded && !IsClaimed(*it) && !IsDoomed(*it) && !it->IsInBornTime &&
           !it->IsInBornedAnimation;
}

bool IsIdle(const Piece& piece) {
    // A missing piece or a placeholder counts as idle, since nothing there has to be waited for.
    return !Real(piece) || (IsFree(piece) && !piece->IsBePushed);
}

bool CanFall(const Piece& piece) {
    const auto* it = Real(piece);
    // IsDropping is not asked about. What counts is that the piece has arrived at its target
    // position.
    return it && it->HasMovedToTargetPosition && it->CanDropDown && !IsClaimed(*it) && !IsDoomed(*it) &&
           !it->IsBePushed && !it->IsInBornTime;
}

bool CanBeShuffled(const Piece& piece) {
    // Reads only the two abilities of the piece; claims, marks and movement are not looked at.
    return piece && piece->CanDropDown && piece->CanSwap;
}

ElementType GetRandomElementTypeByWeight(const FillWeights& fillElementWeightDict) {
    if (fillElementWeightDict.empty()) Console::Warning("There is no element in the weight element cache!");
    int total = 0;
    for (const auto& [type, weight] : fillElementWeightDict) total += weight;
    int drawn = Random::Rules().Range(0, total);
    // Each weight cuts its share off the drawn number. With weights 3, 5 and 2 a draw of 4 is not
    // below 3, becomes 1, and falls into the second share. Blue is the answer when no share takes
    // the number, as with an empty dictionary.
    for (const auto& [type, weight] : fillElementWeightDict) {
        if (drawn < weight) return type;
        drawn -= weight;
    }
    return ElementType::Blue;
}

void FixSortingLayer(const Piece& selected, const Piece& entered) {
    if (!selected || !entered) return;
    const Ref<Renderer>&above = selected->GetRenderer(), &below = entered->GetRenderer();
    // Nothing to do if the selected piece is already in front. Equal orders are not enough and are
    // set anew.
    if (!above || !below || below->SortingOrder() < above->SortingOrder()) return;
    above->SetSortingOrder(1);
    below->SetSortingOrder(0);
}

void FixSortingLayerByZAxis(const Piece& piece, bool bIncrease) {
    if (piece) piece->Owner().SetPosition(piece->Position() + Vec3{0, 0, bIncrease ? -1.0f : 1.0f});
}

// Returns how long the effect plays, so that a caller can wait for it, or 0 when there is no
// effect or no emitter in it.
float ShowBombEffect(std::string_view effectPath, Vec3 position, const Ref<SceneObject>& parentNode) {
    const Ref<SceneObject> effect = MatchController::GetSceneObject(effectPath);
    if (!effect) return 0;
    effect->SetPosition({position.x, position.y, -2});
    effect->SetParent(parentNode ? parentNode : MatchContext::Instance().EffectNode);
    const Ref<ParticleEmitter> emitter = effect->FindBelow<ParticleEmitter>();
    PlayOnceAndDestroy(emitter);
    return emitter ? emitter->Duration() : 0;
}

void SetEffectColour(const Ref<SceneObject>& effect, ElementType colour, int childCount) {
    // The smaller of the two counts is the limit, so asking for more children than there are does
    // no harm.
    for (int index = 0; effect && index < std::min(childCount, effect->ChildCount()); ++index) {
        // Tiles are counted from 0 and the colours used here from 1, so the colour with value 3
        // shows tile 2.
        if (const auto renderer = effect->ChildAt(index)->Find<Renderer>())
            renderer->SetTile(static_cast<int>(colour) - 1);
    }
}

// Picks the trail by the direction towards center. When gathering, the piece is also squashed or
// tilted along that line, and its trail is mounted but left inactive.
void ChangeElementScaleAndMountParticle(const Piece& current, Cell center, bool bGathering) {
    if (!current) return;
    const Ref<SceneObject> object = current->GetObject();
    constexpr double Squash = 0.05;
    std::string_view name;
    switch (GetElementMoveDrection(current->GetCell(), center)) {
        using enum MoveDirection;
        case MoveUp:
        case MoveDown:
            name = "MoveBombCol";
            if (bGathering) TweenScale(object, Axis::X, 0.5f, Squash);
            break;
        case MoveLeftUp:
        case MoveRightDown:
            name = "MoveBombSlantLeft";
            if (bGathering) TweenRotation(object, {35, -35, 0}, Squash);
            break;
        case MoveLeftDown:
        case MoveRightUp:
            name = "MoveBombSlantRight";
            if (bGathering) TweenRotation(object, {35, 35, 0}, Squash);
            break;
        default:
            name = "MoveBombRow";
            if (bGathering) TweenScale(object, Axis::Y, 0.5f, Squash);
    }

    // The trail is found again by its name, which is set below. The earlier one goes at once, so a
    // piece never carries two of them.
    if (const auto earlier = object->Child(TrailName)) earlier->DestroyNow();
    const Ref<SceneObject> trail = MatchController::GetSceneObject(ElementParticlePath(name), object);
    if (!trail) return;
    trail->SetName(std::string(TrailName));
    trail->SetActive(!bGathering);
    PlayOnceAndDestroy(trail->Find<ParticleEmitter>());
    // Points away from center, so the trail lies behind the piece. At column 2 with the center in
    // column 4 x is -1, and the trail moves 0.4 to the left. The row difference is turned round
    // because y grows upwards.
    const Vec3 behind{static_cast<float>(Sign(current->SquareColumn - center.col)),
                      static_cast<float>(Sign(center.row - current->SquareRow)), 0};
    trail->SetPosition(trail->Position() + behind * ElementMoveTrailOffset);
}

}  // namespace Game::MatchUtils

namespace Game::MatchAnimUtils {

std::vector<Vec3> GetThreePowerBezierPoint(Vec3 startPoint, Vec3 controlPoint1, Vec3 controlPoint2, Vec3 endPoint,
                                           int segment) {
    std::vector<Vec3> points;
    // Starts at 1, so the start point is left out and the last point is the end point. Four
    // segments give t of 0.25, 0.5, 0.75 and 1; at 0.5 the four points weigh 0.125, 0.375, 0.375
    // and 0.125. No segments give no points.
    for (int index = 1; index <= segment; ++index) {
        const float t = static_cast<float>(index) / static_cast<float>(segment), u = 1 - t;
        points.push_back(startPoint * (u * u * u) + controlPoint1 * (3 * u * u * t) + controlPoint2 * (3 * u * t * t) +
                         endPoint * (t * t * t));
    }
    return points;
}

bool PlaySkeletonAnimationWithObject(const Ref<SceneObject>& object, std::string_view animationName) {
    const Ref<SkeletonPlayer> skeleton = object ? object->FindBelow<SkeletonPlayer>() : nullptr;
    // Checked before the reset, so a skeleton without this animation keeps what it is playing, and
    // the caller gets false.
    if (!skeleton || !skeleton->HasAnimation(animationName)) return false;
    skeleton->Reset();
    skeleton->Play(0, animationName, false);
    return true;
}

}  // namespace Game::MatchAnimUtils
