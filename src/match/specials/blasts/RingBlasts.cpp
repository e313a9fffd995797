/*
 * Runs the single specials whose blasts spread in rings: Cross, Big, Yurbel and Lantern. Each
 * winds up, destroys its cells from the middle outwards and finishes with OnPostBomb, unless a
 * skip cuts a Yurbel short. They feed one another: the flowers of a Yurbel land as Big blasts,
 * while the crane of a Cross ends in BombCraneCompleteFlying. The columns held by AddBombCol must
 * be released with the same number, after the last ring.
 */
#include "match/specials/blasts/RingBlasts.h"

#include <algorithm>

#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "engine/tween/SceneTweens.h"
#include "engine/tween/Sequence.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchContext.h"
#include "match/specials/flights/Flights.h"

namespace Game {
namespace {

/// Runs `action` while the cell's neighbours are protected. Those that something else protects stay so.
void WithNeighboursProtected(Cell cell, auto action) {
    // The exchange sets the flag and tells whether it was already set, so only the pieces that
    // were unprotected get listed and reset. The flags come off as soon as `action` returns, so it
    // has to choose its target within the call.
    std::vector<Piece> shielded;
    for (const Cell side : FourSides) {
        const Piece piece = MatchContext::Instance().ElementContext(cell + side);
        if (piece && !std::exchange(piece->IsInProtectedTime, true)) shielded.push_back(piece);
    }
    action();
    for (const Piece& piece : shielded) piece->IsInProtectedTime = false;
}

/// The dusk that falls on the board while a Yurbel gathers its power.
class ScreenMask {
public:
    ScreenMask()
        : object_(MatchController::GetSceneObject(ElementParticlePath("YurbelBombScreenMask"),
                                                  MatchContext::Instance().ElementNode)) {
        // Without an object there is no tween either, and FadeOut then returns before it touches
        // `fade_`.
        if (object_) fade_ = TweenAlpha(object_->Find<Renderer>(), 0.7f, FadeTime);
    }

    void FadeOut() const {
        if (!object_) return;
        // The fade-in may still be running, and two tweens would pull the same alpha in opposite
        // directions.
        fade_.Kill();
        // The callback keeps its own copy of the object, because the mask is a local of the blast,
        // which can end before the half second is over.
        TweenAlpha(object_->Find<Renderer>(), 0, FadeTime).OnComplete(Bind(object_, [object = object_] {
            MatchController::ReturnSceneObject(object);
        }));
    }

private:
    static constexpr double FadeTime = 0.5;

    Ref<SceneObject> object_;
    Tween fade_;
};

// Asked anew each time, since the player can skip during any of the waits.
bool IsSkipped() {
    return MatchOperationController::Instance().IsSkippedPassAnimation;
}

}  // namespace

Task BombExplodesCross::BombExecute(Blast blast) {
    const Cell cell = blast.cell;
    AddBombCol(cell.col, 1);
    DestroyCombineElement(blast.piece);
    // The crane would be wasted on what the ring is about to take.
    WithNeighboursProtected(cell, [&] {
        // The flag is copied into the lambda: the crane may land after this blast and its `blast`
        // are gone.
        Flights::BombCraneFlyToTarget(cell, [byPlayer = blast.bPlayerOperated](Cell target) {
            return BombCraneCompleteFlying(target, byPlayer);
        });
    });
    PlayAudioOnce("match_Cross_blast1");
    PlayParticleOnce("CrossBomb", cell);
    co_await Seconds{0.2};

    // The timing from here: the ring at 0.2 seconds, the push at 0.4, and the column is released
    // at 0.5.
    DestroyRing(CrossArea, cell, 1);
    co_await Seconds{0.2};
    PushOuterRing(CrossArea, cell);
    co_await Seconds{0.1};
    RemoveBombCol(cell.col, 1);
    co_await OnPostBomb(false);  // the snails wait for the crane
}

Task BombExplodesCross::BombCraneCompleteFlying(Cell cell, bool bPlayerOperated) {
    PlayAudioOnce("match_Cross_blast2");
    PlayParticleOnce("ExplodeSingle", cell);
    BombElement(cell);
    co_await OnPostBomb(bPlayerOperated);
}

Task BombExplodesBig::BombExecute(Blast blast) {
    AddBombCol(blast.cell.col, 2);
    // The wait inside depends on who set the blast off. A special swells for 0.14 seconds, so its
    // rings start after 0.24; a flower's petals take 0.36, so its rings start after 0.46.
    co_await OnPreBigBomb(blast);
    ShakeCamera(ShakeStrengthType::Normally);
    co_await Seconds{0.1};

    co_await SpreadRings(BigArea, blast.cell);
    co_await Seconds{0.1};
    RemoveBombCol(blast.cell.col, 2);
    co_await OnPostBomb(blast.bPlayerOperated);
}

Task BombExplodesBig::OnPreBigBomb(Blast blast) {
    if (blast.piece) {
        const Ref<SceneObject> object = blast.piece->GetObject();
        // Remembered so that the piece shrinks back to its own size, whatever that was.
        const Vec3 scale = object->LocalScale();
        UpdateElementShowSortingLayer(blast.piece);
        Sequence(PlacementOf(object))
            .Append(TweenScale(object, scale * 2, 0.08).WithEase(Ease::CubicOut))
            .Append(TweenScale(object, scale, 0.06).WithEase(Ease::CubicIn));
        // The length of both tweens, 0.08 and 0.06. Change them together, or the piece is
        // destroyed in mid-swell.
        co_await Seconds{0.14};
        DestroyCombineElement(blast.piece);
    } else {
        // A crane or a flower has no special to destroy, so the piece that happens to lie there
        // takes the hit.
        BombElement(MatchContext::Instance().ElementContext(blast.cell));
    }

    if (blast.bCombineBomb) {
        PlayParticleOnce("BigBomb", blast.cell);
        PlayParticleOnce("BigBombTopGlow", blast.cell);
    } else {
        PlayParticleOnce("YurbelBombPetalBomb", blast.cell);
        co_await Seconds{0.36};
    }
}

Task BombExplodesYurbel::BombExecute(Blast blast) {
    const Cell cell = blast.cell;
    const ScreenMask mask;
    UpdateElementShowSortingLayer(blast.piece, SortingLayer::Behind);
    blast.piece->PlayCombineElementBombAnimation();
    co_await Seconds{MatchController::Tuning(SysStuffIdDefine::MATCH_BASE6).config7};

    // A skip during the first wait saves the 2.2 seconds of the bloom.
    if (!IsSkipped()) {
        PlayParticleOnce("YurbelBomb", cell);
        co_await Seconds{1.5};
        const Ref<SceneObject> bloom = PlayParticleLoop("YurbelBombSkeletonAnim", MatchUtils::CentreOf(cell));
        MatchAnimUtils::PlaySkeletonAnimationWithObject(bloom, "idle");
        co_await Seconds{0.7};
        ReturnParticleLoop(bloom);
    }
    mask.FadeOut();
    // No column is held yet, so there is nothing to release on this way out. The rings, the
    // flowers and OnPostBomb are all left out.
    if (IsSkipped()) co_return;

    // Each flower that lands runs a Big blast without a piece, and `bCombineBomb = false` gives it
    // the petals in place of the usual particles.
    Flights::BombYurbelFlyToTarget(cell, [](Cell target) {
        return BombExplodesBig::BombExecute({.kind = BombExplodesType::BigBomb, .cell = target, .bCombineBomb = false});
    });
    ShakeCamera(ShakeStrengthType::Heavily);
    AddBombCol(cell.col, 3);
    DestroyCombineElement(blast.piece);
    co_await SpreadRings(YurbelArea, cell);
    RemoveBombCol(cell.col, 3);
    co_await OnPostBomb(blast.bPlayerOperated);
}

Task BombExplodesLantern::OnBomb(Blast blast) {
    const Piece lantern = blast.piece;
    // Built before the waits, after which the lantern may be gone. The same name picks the
    // skeleton and the particle.
    const std::string name(NameOf(lantern->ElementType));
    lantern->GetObject()->SetActive(false);
    co_await Seconds{MatchController::PlaySkeletonAnimation(ElementParticlePath(name + "Skeleton"), "shengzhang",
                                                            MatchUtils::CentreOf(blast.cell))};

    PlayAudioOnce("match_lantern_blast");
    // Waits for the particle, but 0.18 seconds at most: one that lasts a second is cut to 0.18,
    // one of 0.1 is waited out.
    co_await Seconds{std::min(0.18f, PlayParticleOnce(name, blast.cell))};

    DestroyRing(LanternArea, blast.cell, 1);
    // The lantern may have gone during the waits, hence the test. Its mark is cleared before its
    // own hit, which follows that of the neighbours.
    if (lantern) lantern->IsPreBombing = false;
    BombElement(lantern, true);
    co_await OnPostBomb(false);
}

}  // namespace Game
