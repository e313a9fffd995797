#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "core/events/Subscriptions.h"
#include "engine/base/Hold.h"
#include "engine/scene/Camera.h"
#include "match/LevelScope.h"
#include "match/board/MatchController.h"

namespace Game {

class SelectedComponent;
class Square;

/// The flow of a level. It starts play, carries out the player's moves, and decides each time the board has come to
/// rest whether play goes on, the level is passed or the moves have run out. It is also the lock on the player's
/// touches.
class MatchOperationController : public PerLevel<MatchOperationController>, public MatchController {
public:
    MatchOperationController();
    ~MatchOperationController() override;

    bool IsGameStart = false;             ///< the doors are open
    bool IsOpenBeginnerTutorial = false;  ///< no hints are shown meanwhile
    bool HasInstanceCompleted = false;    ///< the targets are met or the moves have run out
    bool HasPassedInstance = false;
    bool IsSkippedPassAnimation = false;  ///< nothing blasts or falls any more
    bool IsExitingMatchInstance = false;
    PassAnimationState PassInstanceAnimationState = PassAnimationState::DontPlayAnimation;
    int MatchCostTime = 0;  ///< whole seconds of play
    Piece SelectedElement;  ///< as long as its frame is shown
    /// Where the moved special of the last pair came from; -1 when there is none.
    int OriginalBombRow = -1;
    int OriginalBombCol = -1;
    /// The effect camera, which draws over the interface.
    Ref<Camera> TopCamera;

    // A level from start to end, in this order.

    /// The specials that the player brings along. Unlike all else they are kept for the level that begins next.
    static void PreInitGameController(const std::vector<int>& selectedBombPropIDs, bool isGuideUsed);
    /// After `LevelScope::Begin` and the in-level screen, before the board is built.
    void InitGameController(const Ref<SceneObject>& matchNode, const Ref<Camera>& effectCamera);
    /// After the board is built: sets up the other controllers.
    void GamePrepare();
    /// The doors are open.
    void GameStart();
    /// The last move is used.
    void GamePause();
    /// Moves were bought.
    void GameResume();
    /// The targets are met, or the player gives up.
    void GameOver();
    /// The screen's pass animation has ended: the moves left over turn into specials.
    void PlayPassInstanceAnimation();
    /// The player skips that.
    void KillPassInstanceAnimation();
    void GameExit(bool bMidway);
    /// Ends the level's scope.
    void DestroyGameController();

    // Progress.

    /// Whatever has kept the board busy calls this when it ends, after its own count has gone down.
    void OnCallCheckGameProgress();
    /// Decides how the level goes on, now or as soon as the board is quiet.
    void CheckGameEnd();
    /// Whether a booster may be taken.
    bool IsChessboardIdle() const;
    /// Whether no drop, match, blast, flight or end of a piece is under way.
    bool CheckTriggerGameEndEnable() const;
    /// Besides, no piece is busy and nothing is held back from falling.
    bool IsBoardQuiet() const;

    // The lock on the player's touches. It is on while anybody holds it, and each owner ends only its own.

    bool IsLockPlayerInput() const { return inputLock_.IsOn(); }
    /// Until the token is ended, or the level.
    [[nodiscard]] Hold::Token LockPlayerInput() { return inputLock_.Take(LevelScope::Get()); }
    /// For an owner that holds it once at most. Its hold also ends with the owner.
    void SetLockPlayerInputState(const Ref<Object>& owner, bool bLock);

    // The player's moves. What is not allowed is ignored.

    void SingleClickOperation(const Piece& piece);
    void DoubleClickOperation(const Piece& piece);
    /// `target` is the neighbouring piece, or the grid cell where there is none.
    void SwapOperation(const Piece& sltElement, const Ref<Square>& target);
    void OnElementRebound(const Piece& sltElement, Cell towards) const;
    void ReleaseSelectedElement();

    // Services for the other controllers and the screens.

    static TaskHandle ExecuteWaitingTaskInMediator(Task routine) { return LevelScope::Start(std::move(routine)); }
    void StopChessboardHinting() const;
    /// Sets off a special or a spent lantern, wherever it is. `extraEffectType` is the colour for a colour special.
    void CombineElementBomb(const Piece& piece, ElementType extraEffectType = ElementType::Random,
                            bool bPlayerOperated = false) const;
    /// Uncovered specials on the board that are not going off yet.
    int GetInstanceBombAmount() const;
    /// The colours of the pieces at hand, in the order first met.
    std::vector<ElementType> GetNormalColorListInCurrentBoard() const;
    /// Before a reshuffle: nothing is selected, and every colour piece stands still on its cell.
    void ReleaseSelectedAndEnteredElements();
    void ReleaseOriginalBombCache() { OriginalBombRow = OriginalBombCol = -1; }
    void SetLayersToTopExceptBackground(bool bSet) const;

private:
    /// A swap under way. `ent` is none for a move into an empty cell.
    struct Move {
        Piece slt, ent;
        Cell from, to;
        ElementType sltType = ElementType::Empty, entType = ElementType::Empty;
    };

    bool IsUnderWay() const { return IsGameStart && !IsExitingMatchInstance && !IsSkippedPassAnimation; }
    void OnTutorialFinished();
    void PlacePreLevelSpecials();
    Task AwaitQuietBoard();
    void PlayOn();
    void Complete();
    void DontPassInstanceHandler();
    void EndPlayPeriod();

    bool TakesMoves() const;
    void SwapNeighborElements(const Move& move);
    void SwapNeighborElementWithGird(const Move& move);
    void OnBothCombineMoveFinished(const Move& move);
    void OnSingleCombineMoveFinished(const Move& move);
    void OnBothNormalElementMoveFinished(const Move& move);
    void OnMoveToEmptyGridFinished(const Move& move);
    void OnMovedBack(const Move& move);
    bool ResolveMove(const Move& move);
    void UseMove();

    bool _isAllTutorialFinished = false;
    bool _isTriggeredCompleteHandler = false;  ///< the failed road has run since the moves ran out
    float _elementSwapTime = 0;
    float _elementSwapBackTime = 0;
    std::optional<double> _matchRecordTime;  ///< when the running play period began
    std::vector<int> _selectedBombPropIDs;
    Own<SelectedComponent> _selectedShow;
    TaskHandle quietWatch_;
    Hold inputLock_;
    std::vector<std::pair<Ref<Object>, Hold::Token>> lockOwners_;
    Subscriptions subscriptions_;
};

}  // namespace Game
