#pragma once

#include <optional>

#include "core/events/Subscriptions.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tween.h"
#include "match/LevelScope.h"
#include "match/specials/hints/MatchGroup.h"

namespace Game {

/// Shows a move when the board has stood still for a while, and reshuffles a board that has none. A level has one.
class MatchHintController : public PerLevel<MatchHintController> {
public:
    void InitController();
    void DestroyController();

    /// Arms the search, unless a tutorial is open, a piece is busy, or a search or its hint is there already.
    void StartCheckPotentialMatches();
    /// Takes the hint away and ends the search.
    void StopCheckPotentialMatches();
    /// Only for a quiet board.
    void RewashCurrentInstance();

    /// The hint that is on show.
    const std::optional<MatchGroup>& ShownHint() const { return _potentialMatchGroup; }

private:
    Task HighlightPotentialMatches();
    void OnNoMove();
    void Show(const MatchGroup& hint);
    void ShowElementMoveHintAnimation(const Piece& piece, Cell direction);

    std::optional<MatchGroup> _potentialMatchGroup;
    TaskHandle _suggestedMatchWaitingTask;
    Tween _matchHintSequence;
    /// The mark on a special to tap, or between two to swap.
    Ref<SceneObject> hintParticle_;
    Subscriptions subscriptions_;
};

}  // namespace Game
