/*
 * Shows the nursery when new, full, in a frenzy and in its windows. OpenAt starts the game at a
 * given match level and opens the nursery; the places then plant, drag or press.
 */
#include "support/driver/Nursery.h"

#include "core/events/EventCenter.h"
#include "support/driver/Place.h"
#include "userdata/PlayerMatchInfo.h"

namespace Game {
namespace {

void OpenAt(int matchLevel) {
    Nursery::StartInGarden(matchLevel);
    Nursery::Open();
}

void PressAndWait(const char* button) {
    Play::Press(button);
    Play::Wait(0.6);
}

const Place start("nursery-start", "a new nursery", [] { OpenAt(1); });

const Place full("nursery-full", "every field open, every crop, and diamonds on the tree", [] {
    OpenAt(40);
    Play::Pause(3600);
    for (int i = 0; i < 5; ++i) Play::Press("m_btnSeeds");
    // The 34 entries use the kinds 1 to 7 and leave three at 0.
    Nursery::Plant(
        {1, 2, 3, 4, 5, 6, 7, 6, 5, 4, 3, 2, 1, 1, 2, 0, 3, 4, 5, 0, 6, 2, 1, 3, 4, 2, 0, 1, 5, 3, 2, 6, 1, 4});
    Play::Wait(1);
});

// Eleven presses with 0.6 seconds each take 6.6 seconds, well within the minute.
const Place frenzy("nursery-frenzy", "a minute of free seeds", [] {
    OpenAt(15);
    Nursery::StartFrenzy();
    for (int i = 0; i < 11; ++i) PressAndWait("m_btnSeeds");
});

// Drag counts fields from one: the two 1s are the seventh and eighth entries, the two 3s the
// fifteenth and sixteenth. Nothing waits after the drags, so the place ends as both begin.
const Place merge("nursery-merge", "a merge and a harvest as they begin; use --strip", [] {
    OpenAt(15);
    Nursery::Plant({0, 0, 0, 0, 0, 0, 1, 1, 0, 0, 0, 0, 0, 0, 3, 3});
    Play::Wait(1);
    Nursery::Drag(7, 8);
    Nursery::Drag(15, 16);
});

const Place frenzyWindow("nursery-frenzy-intro", "the offer of a frenzy", [] {
    OpenAt(1);
    PressAndWait("btn_frenzy");
});

const Place levelWindow("nursery-level", "what the plant level is", [] {
    OpenAt(1);
    PressAndWait("m_levelLabel");
});

// The level rises to 20 between the start and Open, so the nursery finds the change on opening.
const Place levelUp("nursery-level-up", "the plant level has risen", [] {
    Nursery::StartInGarden();
    PlayerMatchInfo::SetCurrentLevelIDByGM(20);
    Nursery::Open();
});

}  // namespace
}  // namespace Game
