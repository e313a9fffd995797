/*
 * Checks a running level for things left undone, left behind or miscounted. The constructor
 * records the starting state, and repeated calls of Watch follow pieces, grass and pond fish until
 * they are gone. Faults compares those tallies with the level's own targets and joins them with
 * several looks at the board as it stands, one fault to a line. Faults does not call Watch, so the
 * tallies reach only as far as its last call.
 */
#include "support/robot/Inspector.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/anim/ParticleEmitter.h"
#include "engine/anim/SkeletonPlayer.h"
#include "match/MatchInput.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "match/board/MatchContext.h"
#include "match/effects/MatchObjectPoolManager.h"
#include "match/specials/hints/MatchHintController.h"
#include "support/robot/Board.h"
#include "support/robot/Moves.h"

namespace Game {
namespace {

std::string Line(Cell cell, std::string_view what) {
    return fmt::format("{};{} {}\n", cell.row, cell.col, what);
}

int CountTiledCells() {
    const BoardView view = BoardView::Look();
    // Relies on the tiles coming after the leaves in the enumeration, so both thicknesses count.
    const auto isTiled = [](const BoardView::Spot& spot) { return spot.grass >= GrassType::Ceramic1; };
    return static_cast<int>(std::ranges::count_if(view.spots, isTiled));
}

/// A piece slides into an empty cell that nothing above will fall into.
bool TakesSlidingPiece(const BoardView& view, Cell cell) {
    if (view.KindAt(cell) != ElementType::Vacancy) return false;
    bool hasBirth = false, hasBirthAbove = false;
    // Climbs to the first thing that is not a vacancy. Above row 0 the view answers Empty, so the
    // open top of a column is treated like a hole.
    Cell above = cell;
    while (above.row >= 0 && view.KindAt(above) == ElementType::Vacancy) --above.row;
    for (int row = 0; row < MAX_ROW; ++row) {
        const bool isBirth = view[{row, cell.col}].grid == GridType::BirthPlace;
        hasBirth |= isBirth;
        hasBirthAbove |= isBirth && row < above.row;
    }
    // Beneath a hole or the top edge, a birth cell higher up cannot feed this cell. With a birth
    // in row 0, a hole in row 3 and vacancies below it, row 5 takes sliding pieces.
    if (view.KindAt(above) == ElementType::Empty) return !hasBirth || hasBirthAbove;
    // A piece that cannot fall shields the vacancy from whatever is above it, which leaves only a
    // slide from the side.
    return !view[above].piece.canFall;
}

/// By the rules as a player knows them, without asking the board what it thinks.
std::string UnfinishedBusiness() {
    const BoardView view = BoardView::Look();
    std::string faults;
    for (const Cell cell : AllCells) {
        const auto& [grid, grass, grassId, piece] = view[cell];
        const Cell below = cell + Cell{1, 0};
        // Looks straight down, through a portal or gate, and diagonally down to both sides. Places
        // off the board are Empty, not Vacancy, so the edges offer no room.
        const bool hasRoom = view.KindAt(below) == ElementType::Vacancy ||
                             view.KindAt(view.Downstream(cell)) == ElementType::Vacancy ||
                             TakesSlidingPiece(view, below + Cell{0, 1}) || TakesSlidingPiece(view, below - Cell{0, 1});
        const bool isTarget = std::ranges::count(view.targets, piece.id, &BoardView::Target::id) > 0;
        if (piece.canFall && hasRoom) faults += Line(cell, "can fall");
        if (piece.kind == ElementType::Vacancy && grid == GridType::BirthPlace) faults += Line(cell, "gives no birth");
        if (piece.kind == ElementType::Doll && grid == GridType::PortalCollect && isTarget && piece.canFall) {
            faults += Line(cell, "a doll stands on its exit");
        }
        if (IsLantern(piece.kind) && piece.life <= 0) faults += Line(cell, "a spent lantern stays");
        if (ShapeAt(view, cell)) faults += Line(cell, "a match stands");
    }
    return faults;
}

// Reads the live components instead of a BoardView, as busy flags, parents, layers and animations
// are not part of that copy.
std::string LeftOversInCells() {
    const MatchContext& board = MatchContext::Instance();
    std::string faults;
    for (const Cell cell : AllCells) {
        const Piece piece = board.ElementContext(cell);
        const auto grass = board.GrassContext(cell.row, cell.col);
        const bool isHole = board.Grids().TypeAt(cell) == GridType::EmptyGrid;
        // A hole still has to hold a piece object, of kind Empty, and no grass.
        if (isHole && (grass || !piece || piece->ElementType != ElementType::Empty)) faults += Line(cell, "is no cell");
        if (grass && (grass->IsInGrowingTime || grass->IsLockedBySmartBomb)) faults += Line(cell, "has busy grass");
        if (!piece) continue;
        if (piece->Owner().Parent() != board.ElementNode) faults += Line(cell, "holds a piece that has left");
        if (piece->Owner().EngineLayer() != Layer::Default) faults += Line(cell, "is drawn over the interface");
        // The flag is in order only as long as a hint is being shown.
        if (piece->IsHinting && !MatchHintController::Instance().ShownHint())
            faults += Line(cell, "is still hinted at");
        if (const auto cover = piece->Cover(); cover && cover->Owner().Find<Renderer>()->Alpha() < 1) {
            faults += Line(cell, "has a cover that is not seen");
        }
        const auto skeleton = piece->GetRenderer().As<SkeletonPlayer>();
        // Pieces without a skeleton, or with nothing playing on track 0, pass; otherwise only the
        // idle animation may be running.
        if (const auto play = skeleton ? skeleton->Current(0) : nullptr; play && play->Name() != "idle") {
            faults += Line(cell, "stays in the animation " + play->Name());
        }
    }
    return faults;
}

/// Effects that would go on for ever. Those that belong to a piece's own template are its idle ones.
std::string EndlessEffects() {
    const MatchContext& board = MatchContext::Instance();
    std::vector<Ref<SceneObject>> effects = MatchObjectPoolManager::Instance().PlayingObjects();
    for (const auto& node : {board.ElementNode, board.EffectNode, board.GrassNode, board.ObstacleNode}) {
        for (const auto& child : node->OwnedChildren()) {
            // Board squares are no effects. An object that the pool has already listed may also be
            // a child of one of these nodes, and is then not added twice.
            if (!child->Find<Square>() && !std::ranges::count(effects, Ref<SceneObject>(child)))
                effects.push_back(child);
        }
    }
    const bool showsHint = MatchHintController::Instance().ShownHint().has_value();
    const bool isSelecting = static_cast<bool>(MatchOperationController::Instance().SelectedElement);
    std::string faults;
    for (const Ref<SceneObject>& effect : effects) {
        // Inactive objects are passed over, and so are hint effects while a hint is up; once it
        // has gone, the same effect is a fault.
        if (!effect->IsActiveInScene() || (showsHint && effect->Name().find("Hint") != std::string::npos)) continue;
        if (isSelecting && effect->Name() == "SelectedShow") continue;
        const auto emitters = effect->FindAllBelow<ParticleEmitter>();
        const auto loops = [](const auto& emitter) { return emitter->Loops() && emitter->IsPlaying(); };
        // What has no particles is taken away by whoever shows it.
        if (emitters.empty() || std::ranges::any_of(emitters, loops)) faults += effect->Name() + " does not end\n";
    }
    return faults;
}

}  // namespace

// The tile count is kept because tiles are counted by difference: 12 at the start and 9 now make 3
// gone. Watching begins at once, so that the pieces of the opening board are known before any of
// them can leave.
Inspector::Inspector() : tiledCells_(CountTiledCells()), cameraAtStart_(MatchInput::Instance()->Owner().Position()) {
    Watch();
}

void Inspector::Watch() {
    const MatchContext& board = MatchContext::Instance();
    if (!board.ElementNode) return;  // the level has been left
    NoteNew(board.ElementNode, newestPiece_);
    NoteNew(board.GrassNode, newestGrass_);
    // An object whose reference has become empty has gone. Its id can no longer be asked for then,
    // so it is refreshed on each call while the piece exists, and the last one seen is counted. A
    // piece that changes stage thus counts under its latest known id.
    std::erase_if(seen_, [&](Seen& seen) {
        if (seen.piece) {
            seen.id = seen.piece->ElementConfigId;
            // Loose pieces that are not being collected are those a rebuild may replace. While
            // mayRebuild_ is set, their going is not counted.
            seen.goesInRebuild = seen.piece->CanDropDown && !seen.piece->IsCollecting;
        }
        if (!seen.object && !(mayRebuild_ && seen.goesInRebuild)) ++gone_[seen.id];
        return !seen.object;
    });
}

void Inspector::NoteNew(const Ref<SceneObject>& node, std::int32_t& newest) {
    // The mark is fixed before the loop, since newest rises within it. With a mark of 10 and
    // children 14 and 12 in that order, 12 would otherwise be missed. This takes later objects to
    // have higher ids.
    const std::int32_t known = newest;
    for (const auto& child : node->OwnedChildren()) {
        if (child->InstanceId() <= known) continue;
        newest = std::max(newest, child->InstanceId());
        if (const Piece piece = child->Find<ElementComponent>()) {
            seen_.push_back({child, piece});
        } else if (const auto grass = child->Find<GrassComponent>()) {
            seen_.push_back({child, {}, grass->GrassConfigId});
        } else if (child->Name() == "PondFish") {
            // A fish is followed on its own and counts towards the pond target when it goes.
            seen_.push_back({child, {}, ElementIdOf("Pond")});
        }
    }
}

std::string Inspector::Miscounts() const {
    const Ref<MatchProxy> level = MatchProxy::Find();
    std::string faults;
    for (const auto& [id, left] : level->CurrentCollectionDict()) {
        // A thick tile may turn thin and break within one frame, unseen.
        const int gone = id == ElementIdOf("Ceramic1") ? tiledCells_ - CountTiledCells()
                         : gone_.contains(id)          ? gone_.at(id)
                                                       : 0;
        const int asked = level->GetTargetTotalCollectionAmount(id);
        // More may go than was asked for: with 5 asked and 7 gone, 0 must be left, not -2.
        if (left != std::max(asked - gone, 0)) {
            faults += fmt::format("of {} times {}, {} have gone and {} are still asked for\n", asked, id, gone, left);
        }
    }
    return faults;
}

std::string Inspector::Faults() {
    // From here on Watch also counts loose pieces that vanish, until the flag is set again.
    mayRebuild_ = false;
    std::string faults = Board::Disorder() + LeftOversInCells() + UnfinishedBusiness() + EndlessEffects() + Miscounts();
    // Compared exactly with the starting position, so a shake that stops slightly off is reported
    // too.
    if (MatchInput::Instance()->Owner().Position() != cameraAtStart_) faults += "the camera is displaced\n";
    return faults;
}

}  // namespace Game
