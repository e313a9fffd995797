/*
 * Turns a board into points that tell a player which hits, broken blockers and emptied cells are
 * worth most. The constructor does all the work, and the queries only read its results. Its order
 * matters: weighing the targets sets dollStep_, the map of ways to the exits needs that value, and
 * clearing a doll's way needs both.
 */
#include "support/robot/Wishes.h"

#include <algorithm>
#include <cstdlib>

#include "config/MatchTables.h"

namespace Game {
namespace {

// NoWay is the distance every cell but an exit starts with. A step aside costs as much as three
// rows of falling, a step up as much as six.
constexpr int NoWay = 99, StepAside = 3, StepUp = 6;
constexpr float AnyBlocker = 3;
constexpr float StarvedCell = 1.5f;

/// How hard one hit on a target is to come by, in points, and how many hits one of them takes.
struct Effort {
    float points;
    int hits = 1;
};

Effort EffortFor(const ElementConfig& target) {
    const auto kind = ParseElementType(target.icon);
    if (!kind) return {8};  // grass
    if (IsColour(*kind)) return {4};
    if (IsSpecial(*kind)) return {20};
    if (IsLantern(*kind)) return {2.5f, target.life};
    // A doll has to travel rather than be hit, so half the board's height stands for its hits.
    if (*kind == ElementType::Doll) return {9, MAX_ROW / 2};
    return {target.attacheffect > 0 ? 10.f : 14.f};
}

/// The pieces and covers that a player has to get past.
bool IsBlocker(const BoardView::Thing& piece) {
    return piece.IsCovered() || (IsObstacleLike(piece.kind) && piece.kind != ElementType::Doll);
}

/// The empty cells that wait for this one to let pieces through.
int CountStarved(const BoardView& view, Cell blocker) {
    int count = 0;
    Cell cell = view.Downstream(blocker);
    // The walk passes filled cells and counts the empty ones. The limit of MAX_ROW steps ends it
    // even if the cells led round in a circle.
    for (int steps = 0; steps < MAX_ROW && view.HasCell(cell); ++steps, cell = view.Downstream(cell)) {
        count += view.KindAt(cell) == ElementType::Vacancy;
    }
    return count;
}

}  // namespace

Wishes::Wishes(const BoardView& view) {
    WeighTargets(view);
    MapWaysToExits(view);
    for (const Cell cell : AllCells) {
        const BoardView::Spot& spot = view[cell];
        const float onPiece = For(spot.piece.id).points, onGrass = For(spot.grassId).points;
        if (IsBlocker(spot.piece)) {
            float& blocker = blockers_[cell.Index()];
            // Bare blockers on grass worth 10 get 3 + 0.7 * 10 = 10. The piece's own points are
            // added only under a cover; without one, For already answers for the piece itself.
            blocker += AnyBlocker + (onGrass + (spot.piece.IsCovered() ? onPiece : 0)) * 0.7f;
            if (!spot.piece.canFall) blocker += StarvedCell * static_cast<float>(CountStarved(view, cell));
        }
        if (spot.piece.kind == ElementType::Doll && onPiece > 0) ClearWayOfDoll(view, cell);
        // Colours and lanterns draw no play for their own sake, only for the grass below them.
        const bool isFoundAnywhere = IsColour(spot.piece.kind) || IsLantern(spot.piece.kind);
        if (const float points = std::max(onGrass, isFoundAnywhere ? 0 : onPiece)) DrawPlayTo(cell, points);
    }
}

Wishes::Wish Wishes::For(int elementId) const {
    // The first entry wins when an id was listed twice, so a stage shared by two targets serves
    // the earlier one. An unknown id gives target -1 and no points.
    const auto found = std::ranges::find(wanted_, elementId, &Wanted::id);
    return found != wanted_.end() ? found->wish : Wish();
}

float Wishes::ForDollMove(Cell from, Cell to) const {
    // From distance 5 to 3 is a gain of 2. The clamp keeps a cell marked NoWay from outweighing
    // everything: from 99 to 4 counts as 6, not 95.
    const int gained = wayToExit_[from.Index()] - wayToExit_[to.Index()];
    return dollStep_ * static_cast<float>(std::clamp(gained, -StepUp, StepUp));
}

// The target that lags behind comes first.
void Wishes::WeighTargets(const BoardView& view) {
    const auto rowOf = [](const BoardView::Target& target) -> const ElementConfig& {
        return *ElementCfgManager::Instance().GetConfigByID(target.id);
    };
    const auto workLeft = [&](const BoardView::Target& target) {
        const Effort effort = EffortFor(rowOf(target));
        return effort.points * static_cast<float>(effort.hits * target.left);
    };
    float most = 0;
    for (const auto& target : view.targets) most = std::max(most, workLeft(target));

    for (int index = 0; index < std::ssize(view.targets); ++index) {
        const BoardView::Target& target = view.targets[index];
        if (target.left == 0) continue;
        const ElementConfig& row = rowOf(target);
        // For two colours with 10 and 5 left, the work is 40 and 20, so the factors are 1.2 and
        // 0.9 and a hit is worth 4.8 or 3.6.
        const Wish wish{index, EffortFor(row).points * (0.6f + 0.6f * workLeft(target) / most)};
        wanted_.push_back({row.id, wish});
        for (const int stage : row.guideRelated) wanted_.push_back({stage, wish});
        if (row.icon == NameOf(ElementType::Doll)) dollStep_ = wish.points;
    }
}

void Wishes::MapWaysToExits(const BoardView& view) {
    for (const Cell cell : AllCells) wayToExit_[cell.Index()] = view[cell].grid == GridType::PortalCollect ? 0 : NoWay;
    // Without a wanted doll dollStep_ is 0 and no sweep runs. Otherwise sweeps repeat until one
    // changes nothing, which must come, as distances only shrink.
    for (bool changed = dollStep_ > 0; std::exchange(changed, false);) {
        for (const Cell cell : AllCells) {
            if (!view.HasCell(cell)) continue;
            const std::pair<Cell, int> steps[] = {{view.Downstream(cell), 1},
                                                  {cell + Cell{0, -1}, StepAside},
                                                  {cell + Cell{0, 1}, StepAside},
                                                  {cell + Cell{-1, 0}, StepUp}};
            for (const auto& [next, cost] : steps) {
                if (!view.HasCell(next) || wayToExit_[next.Index()] + cost >= wayToExit_[cell.Index()]) continue;
                wayToExit_[cell.Index()] = wayToExit_[next.Index()] + cost;
                changed = true;
            }
        }
    }
}

void Wishes::ClearWayOfDoll(const BoardView& view, Cell doll) {
    float share = view[doll].piece.canFall ? 1 : 0.2f;
    for (Cell at = doll, next; view.HasCell(next = view.Downstream(at)); at = next) {
        // Each step has to bring the doll nearer, so the walk ends at an exit at the latest, and
        // at once where there is no way.
        if (wayToExit_[next.Index()] >= wayToExit_[at.Index()]) break;
        const BoardView::Thing& piece = view[next].piece;
        if (IsBlocker(piece)) blockers_[next.Index()] += dollStep_;
        if (!piece.canFall && piece.kind != ElementType::Vacancy) share = 0.2f;  // nothing comes past it for now
        room_[next.Index()] += dollStep_ * share;
    }
}

// Without a move that hits a target, a player stirs the pieces round it and below it, and breaks what stands near.
void Wishes::DrawPlayTo(Cell goal, float points) {
    constexpr int Reach = 4;
    constexpr float MostRoom = 2.5f, MostBlocker = 8;
    for (const Cell cell : AllCells) {
        const int down = cell.row - goal.row, aside = std::abs(cell.col - goal.col);
        const float nearness = points / static_cast<float>(1 + aside + std::abs(down));
        float &room = room_[cell.Index()], &blocker = blockers_[cell.Index()];
        // For 6 points, a cell two rows below and one column aside has a nearness of 6 / 4 = 1.5,
        // which adds 0.12 to its room and 0.45 to its blocker. The limits are tested before
        // adding, so a sum may end a little above them.
        if (aside <= 2 && down >= -1 && room < MostRoom) room += nearness * 0.08f;
        if (cell != goal && aside + std::abs(down) <= Reach && blocker < MostBlocker) blocker += nearness * 0.3f;
    }
}

}  // namespace Game
