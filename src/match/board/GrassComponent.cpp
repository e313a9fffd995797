/*
 * Binds a grass object to its cell and type, then picks the matching config id, sprite and drawing
 * order.
 */
#include "match/board/GrassComponent.h"

#include "engine/scene/SpriteRenderer.h"
#include "match/board/MatchContext.h"

namespace Game {

void GrassComponent::SetGrassData(Cell cell, Game::GrassType grassType) {
    MatchContext& board = MatchContext::Instance();
    SquareRow = cell.row;
    SquareColumn = cell.col;
    GrassType = grassType;
    GrassConfigId = board.GetConfigIdByElementTypeName(NameOf(grassType));
    if (const auto renderer = Owner().Find<SpriteRenderer>()) {
        renderer->SetSprite(board.GetSpriteByTileType(BrushType::Grassland, NameOf(grassType)));
        // Each step in the type's value lifts the order by a whole board: index 5 at value 2 gets
        // 5 + CELL_COUNT.
        renderer->SetSortingOrder(cell.Index() + CELL_COUNT * (static_cast<int>(grassType) - 1));
    }
}

}  // namespace Game
