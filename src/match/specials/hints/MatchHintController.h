#pragma once

#include "core/Singleton.h"

namespace Game {

/// Shows a move when the board has stood still for a while, and reshuffles a board that has none. It lasts for the
/// run and starts afresh with each level.
class MatchHintController : public Singleton<MatchHintController> {
public:
    void InitController();
    void DestroyController();

    /// Arms the search, unless a tutorial is open, a piece is busy, or a search or its hint is there already.
    void StartCheckPotentialMatches();
    /// Takes the hint away and ends the search.
    void StopCheckPotentialMatches();
    void RewashCurrentInstance();
};

}  // namespace Game
