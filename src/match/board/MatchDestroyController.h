#pragma once

#include <vector>

#include "match/LevelScope.h"
#include "match/board/MatchController.h"

namespace Game {

/// The one way by which a piece that was hit leaves the board, or stays: it decides between grass, cover, blast,
/// lantern, target and plain end. It also keeps the sparks that flash on the cells of a blast.
class MatchDestroyController : public PerLevel<MatchDestroyController>, public MatchController {
public:
    void InitMatchController();
    void DestroyMatchController();

    /// A hit on a piece, or with none on the grass of the cell. `bDirectly` spares the show; `bOperated` marks the
    /// player's own move, after which the snails turn. A piece that outlives the hit falls on or returns to its centre.
    /// It may set off blasts and pass the level before it returns.
    void ReleaseElement(Piece piece, int row, int column, bool bDirectly, bool bOperated);
    /// The same at the piece's own cell; nothing for none.
    void ReleaseElement(Piece piece, bool bDirectly = false, bool bOperated = false);
    /// Removes a special that has gone off.
    void DestroyCombineElemnet(Piece piece);
    /// Removes a piece without a hit. Unless it is for a reshuffle, a colour still wears down its lanterns.
    void DestroyElementByForce(Piece piece, bool bRewash);
    /// Sends a target, or a pond's fish, to its icon.
    void OnCollectElement(Piece piece, bool bOperated);
    void ShowSparkGrid(int row, int column);

    int GetCollectionCount() const { return static_cast<int>(_collectingElements.size()); }
    int GetDestroyingCount() const;

private:
    void Hit(const Piece& piece, bool bDirectly, bool bOperated);
    void CheckMinusBloodOfLantern(const Piece& piece) const;
    void OnDestroyElement(const Piece& piece, bool bDirectly, bool bOperated);
    void OnDestroyNormalElement(const Piece& piece, bool bOperated);
    void OnDestroySnailElement(const Piece& piece);
    void SendFish(const Piece& pond);
    Task ExecuteCollectingActionAsync(Ref<SceneObject> flyer, int configId, bool isFish);

    std::vector<Ref<SceneObject>> _sparkGrids;  ///< the idle ones
    std::vector<Ref<SceneObject>> _collectingElements;
    std::vector<Piece> _destroyingElements;
};

}  // namespace Game
