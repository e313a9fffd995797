#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "match/ElementComponent.h"
#include "match/LevelScope.h"
#include "match/MatchUtils.h"
#include "match/board/MatchGrassLayer.h"
#include "match/board/MatchGridLayer.h"
#include "match/board/MatchObstacleLayer.h"

namespace Game {

class MatchProxy;

/// The board of the level being played: its nodes, its three layers and the piece in each cell. It makes every piece,
/// and answers what the rules ask. At rest a piece and its cell agree; a moving piece names its new cell first, and the
/// cell follows.
class MatchContext : public PerLevel<MatchContext> {
public:
    static constexpr float ELEMENT_ORIGINAL_SCALE = 0.83f;

    Ref<SceneObject> MatchRootNode, BackgroundNode, GridNode, GrassNode, ElementNode, ObstacleNode, SparkNode,
        EffectNode;
    /// The box round all playable cells.
    int ViewMinRow = 999, ViewMaxRow = -1, ViewMinCol = 999, ViewMaxCol = -1;

    /// Builds the level that `MatchProxy` holds.
    void InitMatchContext(const Ref<SceneObject>& matchNode);
    void DestroyMatchContext();
    const Ref<MatchProxy>& Level() const { return _matchProxy; }

    // Cells. Beside the board there is nothing, and nothing is written.

    Piece ElementContext(Cell cell) const { return ElementComponents.At(cell); }
    Piece ElementContext(int row, int col) const { return ElementContext({row, col}); }
    /// All pieces, row by row, placeholders included. It is a copy, so pieces in it may go while it is walked.
    std::vector<Piece> Pieces() const;
    void UpdateChessboardElementsData(int row, int col, const Piece& piece) {
        ElementComponents.Set({row, col}, piece);
    }
    /// Puts the piece into the cell that it names, and out of any other.
    void UpdateElementPosition(const Piece& piece);
    /// The cell that holds the piece, if any does.
    std::optional<Cell> FindCellOf(const Piece& piece) const;
    /// Takes a piece out of every cell and list, frees its reservation and drops its cover. Its object stays.
    void RemoveFromBoard(const Piece& piece);

    const MatchGridLayer& Grids() const { return _matchGridLayer; }
    Ref<GridComponent> GridContext(int row, int col) const { return _matchGridLayer.GetGridComponent({row, col}); }
    int GetMinRowInColumn(int col) const { return _matchGridLayer.GetMinRowOnGridByColumn(col); }
    Ref<GrassComponent> GrassContext(int row, int col) const { return _matchGrassLayer.GetGrassComponent({row, col}); }
    /// A hit on the grass of a cell.
    void CheckReleaseGrass(int row, int col) { _matchGrassLayer.CheckReleaseMatchGrass({row, col}); }
    /// Counts removed grass, if it is a target.
    void CheckCollectGrass(int grassConfigId) const;
    Ref<ObstacleComponent> ObstacleContext(int row, int col) const;
    std::vector<Ref<ObstacleComponent>> Covers() const { return _matchObstacleLayer.Covers(); }
    /// Hits the piece's cover and takes it off, whatever level it has left.
    bool DestroyObstacleOnElement(const Piece& piece) const;

    // New pieces.

    /// A piece from the fill, one row above a birth cell and in no cell yet.
    Piece CreateNewElementOnTop(const Ref<GridComponent>& bornedGrid);
    /// A special with its sound and birth animation, whose length is `duration`. Release the cell's piece first; a
    /// cover that it still has passes to the special.
    Piece InitBombInPosition(int bombRow, int bombCol, ElementType bombType, float* duration = nullptr);
    /// A special at a cell, but not in it yet and not yet born.
    Piece OnCreateCombineElement(Cell cell, ElementType elementType);
    /// Puts a new piece into its cell. What is still there goes, and leaves it its cover.
    void TakeCell(const Piece& piece);
    /// Turns a piece that was hit into the kind of that name.
    void RedefineElement(const Piece& piece, std::string_view elementShowName);
    /// Destroys every piece that can fall, and fills all empty cells from the layout again.
    void ResetChessboardByRewashing();

    // Content by kind.

    /// 0 for an unknown name.
    int GetConfigIdByElementTypeName(std::string_view elementTypeName) const;
    std::shared_ptr<Sprite> GetSpriteByTileType(BrushType brushType, std::string_view typeName);

    // Questions.

    /// The neighbours that a match of these pieces hits, each once.
    std::vector<Piece> CheckImplicated(const std::vector<Piece>& elementList) const;
    /// The neighbours of one piece that a match would hit, busy or not.
    std::vector<Piece> CheckImplicated(const Piece& elementItem) const;
    /// What a flight may aim at for a target: free pieces of that id, or those under its dolls.
    std::vector<Piece> GetSmartedElementsByID(int elementConfigId) const;
    std::vector<Piece> GetSmartedElementsByIDWithCovered(int elementConfigId) const;
    std::vector<Ref<GrassComponent>> GetSmartedGrassesById(int grassConfigId) const {
        return _matchGrassLayer.GetGrassesComponentByConfigId(grassConfigId);
    }
    /// The colour pieces that are free and uncovered, row by row.
    std::vector<Piece> UncoveredColourPieces() const;
    std::vector<Piece> GetLanternsByElementConfigId(int id) const;
    bool CheckIfElementsSwapping() const;
    /// Whether every piece passes `IsIdle`.
    bool AreAllElementsIdle() const;

    /// A move was used: the snails owe it a turn.
    void SetChangeNailsStateSign() { ++snailTurnsDue_; }
    /// Makes one of the turns that are due. False when there is none, or while a snail is out of reach.
    bool ChangeSnailState();

    void HideAllNodeExceptBackground();
    /// Draws the board over the interface, or under it again.
    void SetLayersToTopExceptBackground(bool bSet) const;

private:
    void FitBackground() const;
    void ReadKinds();
    void FindViewBox();
    void FadeIn() const;
    void InitMatchElements();
    Piece OnInitElementComponent(Cell cell, ElementType type);
    Piece CreatePiece(Cell cell, ElementType type);
    ElementType GetRandomElementType(Cell cell, ElementType avoidElementType) const;
    void OnInitNormalElementEditByDesigner(Cell cell, ElementType colour);
    /// The kind that the pieces at all these steps from `cell` have in common, if they do.
    std::optional<ElementType> CommonKind(Cell cell, std::span<const Cell> steps) const;

    Ref<MatchProxy> _matchProxy;
    std::vector<int> _rawEditElementDatas;
    CellMap<ElementComponent> ElementComponents;
    MatchGridLayer _matchGridLayer;
    MatchGrassLayer _matchGrassLayer;
    MatchObstacleLayer _matchObstacleLayer;
    FillWeights _fillElementWeightDict;
    std::map<std::string, int, std::less<>> _tileAllNameConfigDict;
    /// By member name, which no two families share.
    std::map<std::string, std::shared_ptr<Sprite>, std::less<>> sprites_;
    std::vector<Piece> lanterns_;
    int snailTurnsDue_ = 0;
};

}  // namespace Game
