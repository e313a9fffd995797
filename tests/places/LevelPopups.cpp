/*
 * Reaches the windows around a level: the one before it, the offers when steps run out, the exit
 * and the result. Each place starts a new game through Reach and then adds layers: OpenInfo raises
 * the window before the level, while PlayPartOf enters the match and leaves its targets partly
 * collected for OpenBuySteps and OpenExit. OpenResult goes straight from the match to its end. The
 * places add the last presses, so a change to a helper shifts every place built on it.
 */
#include "core/events/EventCenter.h"
#include "match/MatchProxy.h"
#include "support/driver/Place.h"
#include "support/driver/SampleLevel.h"
#include "support/driver/Travel.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerPackageInfo.h"

namespace Game {
namespace {

using Event = GameEventType;

// The same presses lead to different warnings on these two: giving up or leaving costs a power on
// PlainLevel and the level's clothes on HardLevel.
constexpr int PlainLevel = 14, HardLevel = 12;

// The pause lets the next window come up, so a second Press, as in retry, meets that window and
// not the one just closed.
void Press(std::string_view button) {
    Play::Press(button);
    Play::Wait(0.8);
}

// The level is set twice, as the player's current level and in the proxy together with a
// SampleLevel, and both calls must name the same id.
void Reach(int levelId) {
    Play::StartGame();
    Travel::ThroughLogin();
    PlayerPackageInfo::AddPackageItem(SampleLevel::TwinPearls, 2);
    PlayerMatchInfo::SetCurrentLevelIDByGM(levelId);
    MatchProxy::Find()->SetLevel(levelId, SampleLevel());
}

// The streak is stored before the event goes out, so it is already there when the window is built.
void OpenInfo(int levelId, int streak = 0) {
    Reach(levelId);
    PlayerMatchInfo::SetWinTimes(streak);
    Raise(Event::Match_BuildMatchInfoMediator, MatchInfoType::Normal);
    Play::Wait(1);
}

// Counts 33 blue and 8 green as collected without making a move, which gives a level left midway
// some progress.
void PlayPartOf(int levelId) {
    Reach(levelId);
    Travel::ToMatch();
    MatchProxy::Find()->OnAddCollectionItem(SampleLevel::Blue, 33);
    MatchProxy::Find()->OnAddCollectionItem(SampleLevel::Green, 8);
}

void OpenBuySteps(int levelId) {
    PlayPartOf(levelId);
    SpendAllSteps();
}

void OpenExit(int levelId) {
    PlayPartOf(levelId);
    Raise(Event::Match_BuildMatchExitMediator);
    Play::Wait(0.6);
}

// Waits for each element by name, since pressing the mask before it exists would not carry the
// game on to the result. It returns as soon as the result appears, which lets resultStart catch
// the opening 0.7 seconds later.
void OpenResult() {
    Reach(PlainLevel);
    Travel::ToMatch();
    CollectAllTargets();
    Play::WaitFor("continueMaskBg");
    Play::Press("continueMaskBg");
    Play::WaitFor("MatchResultMediator");
}

void AwaitGold() {
    OpenResult();
    Play::WaitFor("tapHint");
    Play::Wait(4);
}

const Place info("level-info", "before a level that has no helpers yet", [] { OpenInfo(2); });
const Place streak("level-info-streak", "with a win streak, a chosen helper and the ad", [] {
    OpenInfo(PlainLevel, 3);
    Press("m_propNumTxt");
});
const Place hard("level-info-hard", "a hard level and its clothes", [] { OpenInfo(HardLevel); });
// The first press closes the offer and brings the warning that buyPower shows; the second closes
// that warning and so gives up.
const Place retry("level-info-retry", "after giving up", [] {
    OpenBuySteps(PlainLevel);
    Press("m_closeBtn");
    Press("m_closeBtn");
});
const Place winStreak("win-streak", "the rules of the win streak", [] {
    OpenInfo(PlainLevel, 1);
    Press("m_descBtn");
});

const Place buySteps("buy-steps", "out of steps: the two first offers", [] { OpenBuySteps(PlainLevel); });
const Place buyAgain("buy-steps-again", "the offer after a purchase", [] {
    OpenBuySteps(PlainLevel);
    Press("m_buyStepBtn_Left");
    Play::Wait(1);
    SpendAllSteps();
});
const Place buyPower("buy-steps-power", "the warning that giving up costs a power", [] {
    OpenBuySteps(PlainLevel);
    Press("m_closeBtn");
});
const Place buyClothes("buy-steps-clothes", "the warning that it costs the level's clothes", [] {
    OpenBuySteps(HardLevel);
    Press("m_closeBtn");
});

const Place leave("level-exit", "leaving a level midway", [] { OpenExit(PlainLevel); });
const Place leavePower("level-exit-power", "the warning that leaving costs a power", [] {
    OpenExit(PlainLevel);
    Press("m_exitBtn");
});
const Place leaveClothes("level-exit-clothes", "the warning that it costs the level's clothes", [] {
    OpenExit(HardLevel);
    Press("m_exitBtn");
});

const Place result("level-result", "the gold of a pass, and the ad that multiplies it", AwaitGold);
const Place resultStart("level-result-start", "the result as it opens; the mascot then drops the Yurbel", [] {
    OpenResult();
    Play::Wait(0.7);
});
// No ad is played: raising its completion event is enough to set off the multiplied gold.
const Place resultAd("level-result-ad", "the ad has multiplied the gold", [] {
    AwaitGold();
    Raise(Event::Ad_OnADPlayComplete, ADType::ResultDouble, static_cast<int>(ResourceType::Gold));
    Play::Wait(0.9);
});
const Place resultCoins("level-result-coins", "the coins fly to the counter", [] {
    AwaitGold();
    Play::Press("m_clickAreaGraph");
    Play::Wait(0.7);
});

}  // namespace
}  // namespace Game
