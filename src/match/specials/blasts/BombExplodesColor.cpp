/*
 * Clears the pieces of one colour, or turns them into specials that go off in turn.
 * `SpawnLineThenBomb` collects and locks the targets, starts one line task for each, waits until
 * all have arrived and then hands the list to `ReleaseEachElement` as a separate blast. The
 * `Target` objects are shared between these tasks: the lines fill in marks, glow and shake, or
 * replace the piece, and the release undoes them. Pieces can vanish during any wait, so the piece
 * is tested again after each one before it is used.
 */
#include "match/specials/blasts/BombExplodesColor.h"

#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "engine/base/Random.h"
#include "engine/tween/PathTweens.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchDropController.h"
#include "match/specials/MatchBombController.h"

namespace Game {
namespace {

const StuffConfig& LineTuning() {
    return MatchController::Tuning(SysStuffIdDefine::MATCH_BASE2);
}

// Distance over cell height gives cells, and cells over velocity give seconds: 6 cells at a
// velocity of 12 take 0.5 seconds.
float LineTime(Vec3 from, Cell to) {
    const float _drawVelocity = LineTuning().config7;  // cells a second
    return (MatchUtils::CentreOf(to) - from).Length() / MatchUtils::HeightOfGrid / _drawVelocity;
}

}  // namespace

/// A piece of the colour, locked until its release, and all that is shown on it.
struct BombExplodesColor::Target {
    Piece piece;
    // Kept apart from the piece, since the line still needs its goal, and `Convert` its place,
    // when the piece is no longer there.
    Cell cell;
    TaskHandle lineTask;
    /// The line that has arrived and the mark that it left.
    std::vector<Ref<SceneObject>> marks;
    Ref<SceneObject> highGlow;
    Tween shake;

    void ClearMarks() {
        // The list is emptied before its effects are returned, so a second call finds nothing and
        // no effect is returned twice. `SpawnLineThenBomb` and `ReleaseEachElement` both call this
        // on the same targets.
        for (const Ref<SceneObject>& mark : std::exchange(marks, {})) ReturnParticleLoop(mark);
    }
    // Can be called repeatedly, and for a target whose piece has gone: the glow is still returned
    // then, and only the piece's own hint is skipped.
    void Calm() {
        shake.Kill();
        ReturnParticleLoop(std::exchange(highGlow, nullptr));
        if (piece) piece->HideHintGlowParticle();
    }
};

Task BombExplodesColor::BombExecute(Blast blast) {
    const std::optional<ElementType> colour = IsColour(blast.targetType) ? blast.targetType : DrawColour();
    if (colour) {
        UpdateElementShowSortingLayer(blast.piece, SortingLayer::Behind);
        blast.piece->PlayBomberExplodeAnimationInfinitely();
        co_await SpawnLineThenBomb(blast.piece, *colour, ElementType::CombineNone);
    } else {
        // No colour is left to clear, so the special is removed without lines, and the closing
        // step still follows.
        DestroyCombineElement(blast.piece);
    }
    co_await OnPostBomb(blast.bPlayerOperated);
}

std::optional<ElementType> BombExplodesColor::DrawColour() {
    const std::vector<ElementType> colours = MatchOperationController::Instance().GetNormalColorListInCurrentBoard();
    // `Pick` is dereferenced below, so an empty list has to leave here.
    if (colours.empty()) return std::nullopt;
    return *Random::Rules().Pick(colours);
}

BombExplodesColor::Targets BombExplodesColor::GetSameTypeElements(ElementType elementType) {
    Targets targets;
    for (const Piece& piece : MatchContext::Instance().Pieces()) {
        if (piece->ElementType != elementType || !MatchUtils::IsFree(piece)) continue;
        // The lock marks the piece as taken by this blast. Every path that goes on to hit or set
        // off the piece lifts it first, in `Convert` or in `ReleaseEachElement`.
        piece->IsLockedByColorBomb = true;
        targets.push_back(std::make_shared<Target>(Target{piece, piece->GetCell()}));
    }
    return targets;
}

Task BombExplodesColor::SpawnLineThenBomb(Piece colorBombElement, ElementType findElementType, ElementType bombType) {
    const Targets targets = GetSameTypeElements(findElementType);
    // Comes before the hold on falling, and guarantees that `targets.back()` below has an element.
    if (targets.empty()) co_return DestroyCombineElement(colorBombElement);

    // Kept until `End` on the last line, so the cells that the lines aim at are not refilled or
    // shifted by falls meanwhile.
    const Hold::Token nothingFalls = MatchDropController::Instance().StopElementDroppingDown();
    const Vec3 from = MatchUtils::CentreOf(colorBombElement->GetCell());
    const std::array glows = {PlayParticleLoop("ColorBombGlowTop", from),
                              PlayParticleLoop("ColorBombGlowBottom", from)};
    const float _postLineMoveWaitTime = LineTuning().config9, _bombWaitTime = LineTuning().config6;
    for (const auto& target : targets) {
        // Started and not awaited, so lines overlap. With an interval of 0.1 seconds, the third
        // sets out 0.2 seconds after the first, even if that one is still on its way.
        target->lineTask = LevelScope::Start(CombineColorLineMove(from, target, bombType));
        co_await Seconds{_postLineMoveWaitTime};
    }
    // Covers the last line only. Say three lines start at 0, 0.1 and 0.2 and need 0.9, 0.2 and 0.1
    // seconds, with a final wait of 0.2: this ends at 0.6, before the first line arrives at 0.9.
    co_await Seconds{LineTime(from, targets.back()->cell) + _bombWaitTime};

    for (const Ref<SceneObject>& glow : glows) ReturnParticleLoop(glow);
    // Catches the lines that have arrived by now. A later one adds its marks afterwards, and
    // `ReleaseEachElement` clears those.
    for (const auto& target : targets) target->ClearMarks();
    co_await Seconds{colorBombElement->OnCombineColorScaleChangeTween()};
    // An early line with a long way may be later than the last one.
    for (const auto& target : targets) co_await target->lineTask;

    // Runs as a counted blast of its own, so the pieces go while the special is still fading, and
    // the level waits for both.
    MatchBombController::Instance().Run(ReleaseEachElement(targets, bombType));
    co_await Seconds{colorBombElement->PlayFadeAwayAnimation()};
    DestroyCombineElement(colorBombElement);
    co_await Seconds{0.3};
    nothingFalls.End();
}

Task BombExplodesColor::CombineColorLineMove(Vec3 from, std::shared_ptr<Target> target, ElementType bombType) {
    const bool converts = bombType != ElementType::CombineNone;
    // The colour is read from the piece next, so a target that vanished before its line began gets
    // no line at all.
    if (!target->piece) co_return;
    const ElementType colour = target->piece->ElementType;
    const Vec3 to = MatchUtils::CentreOf(target->cell);
    const float seconds = LineTime(from, target->cell);

    PlayAudioOnce("match_Color_blast");
    const Ref<SceneObject> line = PlayParticleLoop(converts ? "ColorBombLineCombine" : "ColorBombLineNormal", from);
    if (!converts) MatchUtils::SetEffectColour(line, colour);
    TweenPosition(line, to, seconds);
    co_await Seconds{seconds};

    // Stored before the piece is tested, so that `ClearMarks` returns the line even when its
    // target vanished during the flight.
    target->marks.push_back(line);
    if (!target->piece) co_return;
    target->shake = TweenShake(target->piece->GetObject(), {.strength = 0.03f, .vibrato = 2, .randomness = 90}, 60)
                        .WithEase(Ease::Linear);
    target->highGlow = PlayParticleLoop("ColorBombHighGlow", {to.x, to.y, -2});
    MatchUtils::SetEffectColour(target->highGlow, colour, 1);
    if (converts) {
        target->marks.push_back(PlayParticleLoop("ColorBombTarget" + std::string(NameOf(bombType)), to));
        co_await Seconds{0.15};
        Convert(*target, bombType);
    } else {
        target->marks.push_back(PlayParticleLoop("ColorBombTargetNormal", to));
        MatchUtils::SetEffectColour(target->marks.back(), colour, 1);
        target->piece->ShowHintGlowParticle();
    }
}

// Replaces the target's piece by a special. The old piece is calmed first, because its shake, glow
// and hint can no longer be reached through the target once `piece` is reassigned. Cover and lock
// go before the hit, and the special is then created in the stored cell.
void BombExplodesColor::Convert(Target& target, ElementType bombType) {
    MatchContext& board = MatchContext::Instance();
    target.Calm();
    if (!target.piece) return;
    if (target.piece->IsCovered) board.DestroyObstacleOnElement(target.piece);
    target.piece->IsLockedByColorBomb = false;
    BombElement(target.piece);

    target.piece = board.InitBombInPosition(target.cell.row, target.cell.col, bombType);
    if (!target.piece) return;
    // The new special is locked and protected until its turn in `ReleaseEachElement`, which lifts
    // both before setting it off.
    target.piece->IsLockedByColorBomb = target.piece->IsInProtectedTime = true;
    UpdateElementShowSortingLayer(target.piece, SortingLayer::Middle);
}

// The list is taken by value: this task can outlast the one that started it, and its copies keep
// the targets alive.
Task BombExplodesColor::ReleaseEachElement(Targets targets, ElementType bombType) {
    const float _linedElementReleaseInterval = MatchController::Tuning(SysStuffIdDefine::MATCH_BASE5).config7;
    for (const auto& target : targets) {
        target->ClearMarks();
        target->Calm();
        const Piece piece = target->piece;
        if (!piece) continue;
        piece->IsLockedByColorBomb = false;
        if (bombType == ElementType::CombineNone) {
            // Neighbours are looked up and hit while the piece is still in place, then the piece
            // itself. This branch never waits, so the whole colour goes in one step.
            for (const Piece& neighbour : MatchContext::Instance().CheckImplicated(piece)) BombElement(neighbour);
            BombElement(piece);
            continue;
        }
        co_await Seconds{_linedElementReleaseInterval};
        // The wait may have cost the piece its life, for instance through the blast of the special
        // before it. With an interval of 0.1 seconds, three specials come up at 0.1, 0.2 and 0.3.
        if (!piece) continue;
        piece->IsInProtectedTime = false;
        MatchBombController::Instance().Bomb(piece);
    }
}

}  // namespace Game
