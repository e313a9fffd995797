/*
 * Keeps the grass squares of a level in one list, builds them from the level data and thins them
 * hit by hit. A hit removes the square and, above the lowest level, makes thinner ones: ceramic on
 * the same cell at once, leaves through flights to randomly drawn cells. A flight is a task that
 * reserves its target with the grid's BeProtected until the new square has grown. A square that is
 * still growing takes no hit and isn't offered as a target.
 */
#include "match/board/MatchGrassLayer.h"

#include <algorithm>
#include <cmath>

#include "config/SystemTables.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysStuffIdDefine.h"
#include "engine/base/Random.h"
#include "engine/tween/SceneTweens.h"
#include "engine/tween/Sequence.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchController.h"

namespace Game {
namespace {

constexpr std::string_view GRASS_EXPLODE_NAME = "LeavesExplode";
constexpr std::string_view GRASS_GLOW_NAME = "LeavesGlow";
constexpr std::string_view GRASS_FLY_NAME = "LeavesFly";
constexpr std::string_view CERAMIC_EXPLODE_NAME = "CeramicExplode";
constexpr int LeavesPerSpread = 4;

std::string EffectPath(std::string_view name) {
    return MatchPath(MatchPathDefine::MATCH_GRASS_PARTICLE_ROOT, name);
}

// Relies on the order of the enum: the ceramic values have to come after Leaves4.
bool IsLeaves(GrassType type) {
    return type <= GrassType::Leaves4;
}

bool TakesHits(const Ref<GrassComponent>& grass) {
    return grass && !grass->IsInGrowingTime && !grass->IsLockedBySmartBomb;
}

}  // namespace

void MatchGrassLayer::InitLayer(std::span<const int> layerDatas, const Ref<SceneObject>& mount) {
    mount_ = mount;
    for (std::size_t index = 0; index < layerDatas.size(); ++index) {
        const auto type = static_cast<GrassType>(layerDatas[index]);
        // A square that can't be made ends the build, and the cells after it stay bare.
        if (type != GrassType::Empty && !CreateGrass(AllCells[index], type)) return;
    }
}

void MatchGrassLayer::DestroyLayer() {
    // The list is emptied before the first object goes back, so a lookup in between finds no
    // square that is already returned.
    for (const auto& grass : std::exchange(_grassComponents, {})) {
        if (grass) MatchController::ReturnSceneObject(grass->GetObject());
    }
}

Ref<GrassComponent> MatchGrassLayer::CreateGrass(Cell cell, GrassType type) {
    const auto grass = CreateSquare<GrassComponent>(MatchPathDefine::MATCH_GRASS_TEMPLATE_PATH, cell, mount_);
    if (!grass) return {};
    grass->SetGrassData(cell, type);
    _grassComponents.push_back(grass);
    return grass;
}

// Also finds squares that are growing or locked, which the draw of a free cell depends on.
Ref<GrassComponent> MatchGrassLayer::GetGrassComponent(Cell cell) const {
    const auto found =
        std::ranges::find_if(_grassComponents, [&](const auto& it) { return it && it->GetCell() == cell; });
    return found == _grassComponents.end() ? nullptr : *found;
}

std::vector<Ref<GrassComponent>> MatchGrassLayer::GetGrassesComponentByConfigId(int configId) const {
    std::vector<Ref<GrassComponent>> found;
    for (const auto& grass : _grassComponents) {
        if (!TakesHits(grass) || grass->GrassConfigId != configId) continue;
        // A cell without a piece qualifies; one whose piece isn't free is left out.
        const Piece piece = MatchContext::Instance().ElementContext(grass->GetCell());
        if (!piece || MatchUtils::IsFree(piece)) found.push_back(grass);
    }
    return found;
}

void MatchGrassLayer::CheckReleaseMatchGrass(Cell cell) {
    const Ref<GrassComponent> grass = GetGrassComponent(cell);
    if (!TakesHits(grass)) return;
    // Read before EmptyGrass gives the object back. The old square must also be off the list
    // before the thinner one comes, since GetGrassComponent expects one square for a cell.
    const GrassType type = grass->GrassType;
    EmptyGrass(grass);

    if (type == GrassType::Leaves1 || type == GrassType::Ceramic1) return;
    // Levels of a family are consecutive, so Leaves3 gives Leaves2 and Ceramic2 gives Ceramic1.
    // The lowest of each family has returned above and never gets here.
    const auto thinner = static_cast<GrassType>(static_cast<int>(type) - 1);
    if (IsLeaves(type)) {
        CreateRandomGrassInChessboard(cell, thinner);
    } else {
        CreateGrass(cell, thinner);
    }
}

void MatchGrassLayer::EmptyGrass(const Ref<GrassComponent>& grass) {
    if (IsLeaves(grass->GrassType)) {
        MatchController::PlayParticleOnce(EffectPath(GRASS_EXPLODE_NAME), grass->Position(), mount_);
    } else if (const auto effect =
                   MatchController::ShowParticleOnce(EffectPath(CERAMIC_EXPLODE_NAME), grass->Position())) {
        const Ref<SceneObject> shards = effect->Child("suipian");
        if (const auto renderer = shards ? shards->Find<Renderer>() : nullptr) {
            renderer->SetTile(grass->GrassType == GrassType::Ceramic2);
        }
    }
    // The argument must be the caller's own reference and not an entry of this list, because it is
    // still used after the erase.
    std::erase(_grassComponents, grass);
    MatchContext::Instance().CheckCollectGrass(grass->GrassConfigId);
    MatchController::ReturnSceneObject(grass->GetObject());
}

void MatchGrassLayer::CreateRandomGrassInChessboard(Cell from, GrassType type) {
    for (int leaf = 0; leaf < LeavesPerSpread; ++leaf) {
        // Drawn anew for each leaf. When no cell is free the leaf is dropped, so fewer than four
        // may fly. The cell that was hit can be drawn too, as its square is already off the list.
        const std::optional<Cell> to = GetValidElementPositoinForGrass();
        if (to) LevelScope::Start(LeavesFlyToTargetGrid(from, *to, type));
    }
}

std::optional<Cell> MatchGrassLayer::GetValidElementPositoinForGrass() const {
    const MatchContext& board = MatchContext::Instance();
    std::vector<Cell> free;
    for (const Cell cell : AllCells) {
        const Ref<GridComponent> grid = board.GridContext(cell.row, cell.col);
        const Piece piece = board.ElementContext(cell);
        // A cell with no piece at all stays a candidate; only these two piece types rule one out.
        if (piece && (piece->ElementType == ElementType::Empty || piece->ElementType == ElementType::Pond)) continue;
        if (grid && !grid->BeProtected && !GetGrassComponent(cell)) free.push_back(cell);
    }
    const Cell* drawn = Random::Rules().Pick(free);
    return drawn ? std::optional(*drawn) : std::nullopt;
}

Task MatchGrassLayer::LeavesFlyToTargetGrid(Cell from, Cell to, GrassType type) {
    const Ref<GridComponent> grid = MatchContext::Instance().GridContext(to.row, to.col);
    // Set before the first wait, because the draw skips protected cells. Without it two flights
    // could end on the same cell.
    grid->BeProtected = true;

    const Vec3 target = MatchUtils::CentreOf(to);
    // Whole cells, rounded up: a distance of 2.5 cell heights counts as 3, and with config1 at 6
    // the flight takes 0.5 seconds. The lower limit of 1 keeps a tuning of 0 from dividing by
    // zero.
    const float cells = std::ceil((target - MatchUtils::CentreOf(from)).Length() / MatchUtils::HeightOfGrid);
    const double seconds =
        cells / static_cast<float>(std::max(MatchController::Tuning(SysStuffIdDefine::MATCH_BASE6).config1, 1));
    const Ref<SceneObject> flyer = CreateLayerObject(EffectPath(GRASS_FLY_NAME), from, mount_);
    if (flyer) {
        const Vec3 size = flyer->LocalScale();
        flyer->SetLocalScale(size / 2);
        // The two scalings follow each other while the inserted move runs beside them from the
        // start. In a flight of 0.5 seconds the leaf grows for 0.25 and shrinks for 0.25.
        Sequence(PlacementOf(flyer))
            .Append(TweenScale(flyer, size, seconds / 2))
            .Append(TweenScale(flyer, size / 2, seconds / 2))
            .Insert(0, TweenPosition(flyer, target, seconds).WithEase(Ease::Linear));
    }
    // Waits by time and not for the sequence, so the grass also grows when no flyer could be made.
    co_await Seconds{seconds};
    co_await CreateGrassWithAnimation(flyer, to, type);
    // From here the new square itself keeps the cell out of the draw. If it couldn't be made, the
    // cell is open again.
    grid->BeProtected = false;
}

Task MatchGrassLayer::CreateGrassWithAnimation(Ref<SceneObject> flyer, Cell cell, GrassType type) {
    MatchController::PlayParticleOnce(EffectPath(GRASS_GLOW_NAME), MatchUtils::CentreOf(cell), mount_);
    AudioManager::Instance().PlayGrassLandDestroy(GrassType::Leaves1);
    co_await Seconds{0.05};

    MatchController::ReturnSceneObject(flyer);
    const Ref<GrassComponent> grass = CreateGrass(cell, type);
    if (!grass) co_return;
    // Makes TakesHits refuse the square until the scaling is over. The wait below is the sum of
    // both tweens, 0.15 and 0.1.
    grass->IsInGrowingTime = true;
    MatchController::PlayParticleOnce(EffectPath(GRASS_EXPLODE_NAME), grass->Position(), mount_);
    const Ref<SceneObject> object = grass->GetObject();
    // Read before the scale is set to zero, because it is the size the tweens end on.
    const Vec3 size = object->LocalScale();
    object->SetLocalScale({});
    Sequence(PlacementOf(object)).Append(TweenScale(object, size * 1.2f, 0.15)).Append(TweenScale(object, size, 0.1));
    co_await Seconds{0.25};
    grass->IsInGrowingTime = false;
}

}  // namespace Game
