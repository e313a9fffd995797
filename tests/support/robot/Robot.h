#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "core/events/Subscriptions.h"
#include "engine/base/Random.h"
#include "support/robot/Moves.h"

namespace Game {

/// Plays the running level by real touches. It sees what a player sees, and its doubts are settled by a stream of its
/// own, so the same seeds give the same game. Make one for each attempt, once the level has begun; it throws, with a
/// line that says why, when the game hangs or refuses what the rules allow.
class Robot final : public Object {
public:
    enum class Mind {
        Attentive,  ///< one move ahead: for the targets, what blocks them, and specials
        Casual,     ///< attentive, but for every fourth move
        Careless,   ///< any valid move
    };
    struct Score {
        bool passed = false;
        int moves = 0;
        int stepsLeft = 0;  ///< at the pass
        int gold = 0;
        int reshuffles = 0;
        bool skipped = false;  ///< the finale could not end by itself
    };

    /// Without input, the board is at rest after this many seconds.
    static constexpr double Patience = 120;
    /// In a level without a step limit it gives up after so many moves.
    static constexpr int MostMoves = 300;

    /// The mind in which a casual player makes the next move.
    static Mind CasualMindAfter(int moves) { return moves % 4 == 3 ? Mind::Careless : Mind::Attentive; }

    explicit Robot(std::uint64_t seed = 1, Mind mind = Mind::Attentive);
    ~Robot() override;

    /// Plays until the result or the offer of more steps opens. After buying steps it can be called again.
    Score PlayLevel();
    /// Plays until the targets are met or the steps are gone and the board has come to rest.
    Score PlayMoves();
    /// From there to the popup.
    Score WaitForPopup();

    /// Runs frames until the board is quiet and offers a move; false when the level has ended instead.
    bool WaitForTurn();
    std::optional<Move> Choose(const BoardView& view);
    /// Hears each move before it is made.
    std::function<void(const BoardView&, Move)> onMove;

    /// From the garden by the level button into play, with the helpers in those places of the popup, from 0.
    /// A tutorial there is followed instead, as one on the board is before the first move.
    static void StartLevel(std::initializer_list<int> helpers = {});
    /// From the result to the garden, with the gold.
    static void GoHome();

    // Its hands. None of them waits for the board.

    static void Make(Move move);
    /// Presses the booster in that place of the bar, from 0, and taps the cell. False when the bar did not answer.
    static bool UseBooster(int place, Cell cell);
    /// Takes the larger offer of the popup that is open.
    void BuySteps();
    /// Through the exit popup to the garden. False when the level has ended before that could be done.
    bool Leave();

    /// Nothing moves, flies or is about to.
    static bool IsBoardAtRest();
    static bool TakesTouches();
    const Score& GetScore() const { return score_; }

private:
    void OnStepUsed();
    void OnTargetCollected(int id, int left);
    void OnMascot(ImmortalAnimState state);
    void OnPopup() { isPopupOpen_ = true; }

    Random random_;
    Mind mind_;
    Score score_;
    bool isPopupOpen_ = false;
    Subscriptions subscriptions_;
};

}  // namespace Game
