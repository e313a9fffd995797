/*
 * Builds a grid square for each cell of the board, collects the birth cells and derives the
 * passages from the same level data, then has the frame drawn. The lookups answer for a missing
 * cell with a fallback value instead of failing. InitLayer has to run before the rest, since it
 * sets the mount and fills the map.
 */
#include "match/board/MatchGridLayer.h"

#include <algorithm>

#include "engine/base/Console.h"
#include "match/board/ChessboardCreator.h"
#include "match/board/MatchController.h"

namespace Game {
namespace {

/// Behind every piece, also one that bounces, so that a touch finds the cell only where there is none.
constexpr float GridDepth = 2;

}  // namespace

void MatchGridLayer::InitLayer(std::span<const int> layerDatas, const Ref<SceneObject>& mount) {
    mount_ = mount;
    const Ref<SceneObject> decorateMount = ChildMount("Decorate");
    for (const Cell cell : AllCells) {
        const auto grid = CreateSquare<GridComponent>(MatchPathDefine::MATCH_GRID_TEMPLATE_PATH, cell, mount);
        if (!grid) continue;
        grid->Owner().SetPosition(grid->Position() + Vec3{0, 0, GridDepth});
        // Indexed by cell, so the level data must hold an entry for every cell of the board.
        grid->SetBlockType(cell, static_cast<GridType>(layerDatas[cell.Index()]), decorateMount);
        _gridComponents.Set(cell, grid);
        if (grid->GridType == GridType::BirthPlace) _birthGridComponents.push_back(grid);
    }
    passages_ = PassagesOf(layerDatas);
    // Comes last, because the creator is handed this layer and TypeAt answers EmptyGrid until the
    // cells are set.
    ChessboardCreator::CreateChessboard(*this, ChildMount("Intersect"), ChildMount("Chessboard"));
}

void MatchGridLayer::DestroyLayer() {
    for (const auto& grid : _gridComponents) {
        if (grid) MatchController::ReturnSceneObject(grid->GetObject());
    }
    // There is no mount if InitLayer never ran.
    if (!mount_) return;
    // Decorations and frame parts are in no list here; they are found as children of the child
    // mounts.
    for (const auto& childMount : mount_->Children()) {
        for (const auto& object : childMount->Children()) MatchController::ReturnSceneObject(object);
    }
}

Ref<SceneObject> MatchGridLayer::ChildMount(std::string_view name) const {
    const Ref<SceneObject> child = mount_->Child(name);
    if (!child) Console::Error("Cannot find the mount under the grid mount! child mount name: {}", name);
    return child;
}

GridType MatchGridLayer::TypeAt(Cell cell) const {
    const Ref<GridComponent>& grid = _gridComponents.At(cell);
    return grid ? grid->GridType : GridType::EmptyGrid;
}

std::optional<Cell> MatchGridLayer::FindGetoutGridByEnterGrid(Cell enter) const {
    const auto passage = std::ranges::find(passages_, enter, &Passage::enter);
    if (passage == passages_.end()) return std::nullopt;
    return passage->getout;
}

void MatchGridLayer::SetGridReserved(Cell cell, bool bReserved) const {
    const Ref<GridComponent>& grid = _gridComponents.At(cell);
    if (!grid) return Console::Error("Cannot find the target grid with given row and column.");
    grid->IsReserved = bReserved;
    // Ending a reservation also clears the born mark, while making one leaves that mark as it is.
    if (!bReserved) grid->IsBornedElement = false;
}

// Searches from row 0 down: if rows 0 and 1 are EmptyGrid and row 2 isn't, the answer is 2.
int MatchGridLayer::GetMinRowOnGridByColumn(int col) const {
    for (int row = 0; row < MAX_ROW; ++row) {
        if (TypeAt({row, col}) != GridType::EmptyGrid) return row;
    }
    return 999;
}

}  // namespace Game
