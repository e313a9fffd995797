#pragma once

#include "engine/scene/SceneObject.h"
#include "match/MatchDefines.h"

namespace Game {

class MatchGridLayer;

/// Draws what lies still under a board: the frame round any shape of cells, the darker cells of its checker, and a
/// filler in each hole of a single cell. The objects go with the two nodes' children.
namespace ChessboardCreator {

void CreateChessboard(const MatchGridLayer& grids, const Ref<SceneObject>& intersectNode,
                      const Ref<SceneObject>& chessboardNode);

}  // namespace ChessboardCreator
}  // namespace Game
