/*
 * Sets up a cell and, for portals and gates, the decoration whose child effects are played later
 * on request.
 */
#include "match/board/GridComponent.h"

#include "engine/anim/ParticleEmitter.h"
#include "match/board/MatchController.h"
#include "match/board/MatchLayer.h"

namespace Game {
namespace {

/// Gates look like portals.
GridType LookOf(GridType type) {
    if (type == GridType::GateEnter) return GridType::PortalEnter;
    if (type == GridType::GateGetout) return GridType::PortalGetout;
    return type;
}

}  // namespace

void GridComponent::SetBlockType(Cell cell, Game::GridType gridType, const Ref<SceneObject>& decorateMount) {
    SquareRow = cell.row;
    SquareColumn = cell.col;
    GridType = gridType;
    // This relies on the order of the enum: kinds before `PortalEnter` get no decoration, and the
    // effects then find nothing to play.
    if (gridType < GridType::PortalEnter) return;
    const std::string path = MatchPath(MatchPathDefine::MATCH_ROOT_TEMPLATE_PATH, NameOf(LookOf(gridType)));
    _gridDecorateObject = CreateLayerObject(path, cell, decorateMount);
}

void GridComponent::ShowPortalEnterParticle() const {
    if (LookOf(GridType) == GridType::PortalEnter) ShowPortalParticle("PortalEnterShow");
}

void GridComponent::ShowPortalGetoutParticle() const {
    if (LookOf(GridType) == GridType::PortalGetout) ShowPortalParticle("PortalGetoutShow");
}

void GridComponent::ShowPortalParticle(std::string_view name) const {
    const Ref<SceneObject> effect = _gridDecorateObject ? _gridDecorateObject->Child(name) : nullptr;
    const Ref<ParticleEmitter> emitter = effect ? effect->Find<ParticleEmitter>() : nullptr;
    // An active effect is still playing and is not restarted.
    if (!emitter || effect->IsActive()) return;
    emitter->SetLoop(false);
    // The effect switches itself off when it ends, and that is what lets the next call through the
    // check above.
    emitter->SetStopAction(StopAction::Deactivate);
    effect->SetActive(true);
    emitter->Play();
}

}  // namespace Game
