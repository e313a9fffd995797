#pragma once

#include <utility>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "match/MatchDefines.h"

namespace Game {

class Square;

/// Kinds with their weights in the fill, in the order given.
using FillWeights = std::vector<std::pair<ElementType, int>>;

/// What all rules of the board share: where cells lie, and what a piece is free for.
namespace MatchUtils {

/// From one cell's centre to the next.
inline constexpr float CellPitch = 0.89f;
/// The cell by which distances are measured and positions are mapped back.
inline constexpr float HeightOfGrid = 0.9f;

/// The centre of a cell in the world. Mind the order: the column comes first.
Vec3 AdjustTilePosition(int column, int row);
inline Vec3 CentreOf(Cell cell) {
    return AdjustTilePosition(cell.col, cell.row);
}
// These two are up to one cell ahead; the sweeps that use them allow for it.
int GetCurrentColByPosition(Vec3 position);
int GetCurrentRowByPosition(Vec3 position);

/// Whether two cells share a side.
bool AreNeighbours(Cell first, Cell second);
MoveDirection GetElementMoveDrection(Cell current, Cell center);

// What a piece is free for. All but `IsIdle` are false for none.

/// No rule has claimed it, and it does not fall.
bool IsFree(const Piece& piece);
/// Free and not pushed about, or no piece at all.
bool IsIdle(const Piece& piece);
/// Neither pushed about nor springing, and no longer on its way onto the board.
bool IsSettled(const Piece& piece);
/// It may still spring from its landing, or from a blast beside it.
bool CanBeSelected(const Piece& piece);
/// It may even fall.
bool StaysSelected(const Piece& piece);
bool CanBeSwapped(const Piece& piece);
bool CanBeMatched(const Piece& piece);
bool CanBeBlasted(const Piece& piece);
bool CanBeShuffled(const Piece& piece);
bool CanFall(const Piece& piece);

/// `Blue` when nothing has a weight.
ElementType GetRandomElementTypeByWeight(const FillWeights& fillElementWeightDict);

/// Draws `selected` over `entered`.
void FixSortingLayer(const Piece& selected, const Piece& entered);
/// One unit nearer to the camera, or farther from it.
void FixSortingLayerByZAxis(const Piece& piece, bool bIncrease);

/// An effect outside the pool that destroys itself; below the effect node unless a parent is given. Answers its length.
float ShowBombEffect(std::string_view effectPath, Vec3 position, const Ref<SceneObject>& parentNode = {});
/// Gives an effect the colour of a kind of piece, through the "tile" of its first children.
void SetEffectColour(const Ref<SceneObject>& effect, ElementType colour, int childCount = 2);

/// The name of the trail on a moving piece.
inline constexpr std::string_view TrailName = "MoveBomb";
/// Hangs a trail on a piece that is about to move towards `center`. For the gathering of a match the piece is also
/// squashed that way, and the trail stays hidden until it sets off.
void ChangeElementScaleAndMountParticle(const Piece& current, Cell center, bool bGathering);

}  // namespace MatchUtils

namespace MatchAnimUtils {

/// `segment` points of a cubic Bézier curve, without its start and with its end.
std::vector<Vec3> GetThreePowerBezierPoint(Vec3 startPoint, Vec3 controlPoint1, Vec3 controlPoint2, Vec3 endPoint,
                                           int segment);
/// Plays it once from the set-up pose, on the first skeleton on or below the object. False when there is none.
bool PlaySkeletonAnimationWithObject(const Ref<SceneObject>& object, std::string_view animationName);

}  // namespace MatchAnimUtils

}  // namespace Game
