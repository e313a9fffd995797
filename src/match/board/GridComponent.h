#pragma once

#include "match/Square.h"

namespace Game {

/// A place of the board, playable or not. Its kind is fixed for the level.
class GridComponent final : public Square {
public:
    Game::GridType GridType = GridType::EmptyGrid;
    bool IsReserved = false;       ///< a piece is on its way in
    bool IsBornedElement = false;  ///< that piece is a new one
    bool BeProtected = false;      ///< a spreading leaf is on its way here

    void SetBlockType(Cell cell, Game::GridType gridType, const Ref<SceneObject>& decorateMount);
    // Nothing unless the cell is such an end of a portal or gate, nor while the effect still plays.
    void ShowPortalEnterParticle() const;
    void ShowPortalGetoutParticle() const;

private:
    void ShowPortalParticle(std::string_view name) const;

    Ref<SceneObject> _gridDecorateObject;
};

}  // namespace Game
