/*
 * Ties a cover to its piece in both directions: piece_ leads to the piece, and the piece's covered
 * sign leads back. LayOn makes the tie and Uncover breaks it. A hit takes its effect and the next
 * level from a table, then either changes the type or releases the cover.
 */
#include "match/board/ObstacleComponent.h"

#include "engine/scene/SpriteRenderer.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchController.h"

namespace Game {
namespace {

/// What a hit on a cover shows, and what it leaves.
struct CoverHit {
    std::string_view effect;
    // Empty means that the hit takes the last level.
    ObstacleType leaves = ObstacleType::Empty;
};
/// By `ObstacleType`.
constexpr CoverHit CoverHits[] = {
    {""},
    {"VineBroken"},
    {"VineBroken", ObstacleType::Vine1},
    {"RopeBroken"},
    {"RopeBrokenTurn", ObstacleType::Rope1},
    {"Ice2"},
    {"Ice1", ObstacleType::Ice1},
    {"IceSnow", ObstacleType::Ice2},
};

std::string EffectPath(std::string_view name) {
    return MatchPath(MatchPathDefine::MATCH_OBSTACLE_PARTICLE_ROOT, name);
}

}  // namespace

void ObstacleComponent::LayOn(const Piece& piece) {
    // Ice and vines travel with their piece. A roped piece goes nowhere.
    if (!IsRope(ObstacleType)) Owner().SetParent(piece->GetObject());
    Owner().SetPosition(piece->Position());
    ResetObstaclePosition(piece->GetCell());
    // Must come before piece_ changes, or the former piece would keep its sign. Laying on the same
    // piece again works too: the sign is cleared, then set.
    Uncover();
    piece_ = piece;
    piece->SetElementBeCoveredSign(this);
}

void ObstacleComponent::ResetObstacleProperty(Game::ObstacleType type) {
    ObstacleType = type;
    if (const auto renderer = Owner().Find<SpriteRenderer>()) {
        renderer->SetSprite(MatchContext::Instance().GetSpriteByTileType(BrushType::Obstacle, NameOf(type)));
    }
    // Before LayOn there is no piece to tell.
    if (piece_) piece_->SetElementBeCoveredSign(this);
}

void ObstacleComponent::ResetObstaclePosition(Cell cell) {
    SquareRow = cell.row;
    SquareColumn = cell.col;
    // Grows with the row: row 0 gets 9 and row 3 gets 12.
    if (const auto renderer = Owner().Find<Renderer>()) renderer->SetSortingOrder(cell.row + 9);
}

void ObstacleComponent::DestroyObstacle() {
    // The table needs an entry for each type, in enum order. The reference points into the table,
    // so it stays valid when the type changes below.
    const CoverHit& hit = CoverHits[static_cast<int>(ObstacleType)];
    // Ice effects hang on the piece's object and so need a piece; the others play at the cover's
    // own position.
    if (IsIce(ObstacleType) && piece_) {
        MatchController::PlayAudioOnce("match_ice");
        MatchController::PlayParticleOnce(EffectPath(hit.effect), {}, piece_->GetObject());
        if (ObstacleType == ObstacleType::Ice3) {
            MatchController::PlaySkeletonAnimation(EffectPath("IceSnowSkeleton"), "shengzhang", {},
                                                   piece_->GetObject());
        }
    } else {
        MatchController::PlayParticleOnce(EffectPath(hit.effect), Position());
    }
    if (hit.leaves == ObstacleType::Empty) return Release();
    ResetObstacleProperty(hit.leaves);
}

void ObstacleComponent::Release() {
    Uncover();
    MatchController::ReturnSceneObject(GetObject());
}

void ObstacleComponent::Uncover() {
    // piece_ is cleared before the piece is told, so a second call does nothing.
    if (const Piece piece = std::exchange(piece_, nullptr)) piece->SetElementBeCoveredSign(nullptr);
}

}  // namespace Game
