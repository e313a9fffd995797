#pragma once

#include "engine/scene/SceneObject.h"
#include "match/MatchDefines.h"

namespace Game {

/// The base of all that sits in a cell of the board: the cell itself, its grass, its piece and that piece's cover.
class Square : public Component {
public:
    /// A moving piece names the cell that it is heading for; -1 while a new one waits above the top row.
    int SquareRow = 0;
    int SquareColumn = 0;

    Cell GetCell() const { return {SquareRow, SquareColumn}; }
    Vec3 Position() const { return Owner().Position(); }
    Ref<SceneObject> GetObject() const { return &Owner(); }

    /// Gives back what it has borrowed, before it goes.
    virtual void ReleaseSquare() {}
};

}  // namespace Game
