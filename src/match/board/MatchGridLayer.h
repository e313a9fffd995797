#pragma once

#include <vector>

#include "formats/LevelData.h"
#include "match/board/GridComponent.h"
#include "match/board/MatchLayer.h"

namespace Game {

/// The board's cells with their portals, gates and birth cells, and the frame round them.
class MatchGridLayer final : public MatchLayer {
public:
    void InitLayer(std::span<const int> layerDatas, const Ref<SceneObject>& mount) override;
    void DestroyLayer() override;

    Ref<GridComponent> GetGridComponent(Cell cell) const { return _gridComponents.At(cell); }
    /// `EmptyGrid` beside the board.
    GridType TypeAt(Cell cell) const;
    /// None unless `enter` is the entrance of a portal or gate.
    std::optional<Cell> FindGetoutGridByEnterGrid(Cell enter) const;
    /// Row by row.
    const std::vector<Ref<GridComponent>>& BirthGrids() const { return _birthGridComponents; }
    void SetGridReserved(Cell cell, bool bReserved) const;
    /// The top playable row; 999 when the column has none.
    int GetMinRowOnGridByColumn(int col) const;

private:
    Ref<SceneObject> ChildMount(std::string_view name) const;

    CellMap<GridComponent> _gridComponents;
    std::vector<Ref<GridComponent>> _birthGridComponents;
    std::vector<Passage> passages_;
};

}  // namespace Game
