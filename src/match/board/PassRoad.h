#pragma once

#include <vector>

#include "match/LevelScope.h"
#include "match/MatchDefines.h"

namespace Game {

/// The finale of a passed level. After the screen's cheer each move that is left flies to the board as a star and makes
/// a special; then all specials go off, for a coin each, until none is left. With more moves than pieces to enchant it
/// waits for the skip.
class PassRoad : public PerLevel<PassRoad> {
public:
    /// Takes the road one stretch further. The level flow calls it whenever the passed board is quiet.
    void PassInstanceHandler();
    /// Pays for what is left in one sum. Nothing is made or paid afterwards.
    void Skip();
    bool HasStarsInFlight() const { return _flyingStepStartNum > 0; }

private:
    void Cheer();
    Task ChangeLeftSteps();
    Task ChangeLeftStepsTick();
    void CheckBombsAutoExplodes() const;
    void End(int coins);

    bool _hasSettledAccounts = false;            ///< the cheer has begun
    bool _isChangeStepIntoBombFinished = false;  ///< the stars have begun
    bool _isAllBombFinished = false;             ///< every move has become a special
    int _leftStepAfterPass = 0;
    int _flyingStepStartNum = 0;
    float lastBirthSeconds_ = 0;
    std::vector<Piece> _stepChangeElementList;
};

}  // namespace Game
