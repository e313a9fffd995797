/*
 * Brings a match into states that are hard to reach by hand, such as few steps, a full meter, an
 * aimed booster or a pass. Most places go through Enter, which stocks the boosters and sets the
 * level before travelling to the match, and then change the running match by events, by direct
 * calls or by taps.
 */
#include "core/events/EventCenter.h"
#include "match/MatchProxy.h"
#include "match/level/MatchMediator.h"
#include "support/driver/Place.h"
#include "support/driver/SampleLevel.h"
#include "support/driver/Travel.h"
#include "support/robot/Board.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerPackageInfo.h"

namespace Game {
namespace {

/// Far enough into the game for the bar to show a booster in each of its states.
void Enter(const SampleLevel& level = {}) {
    Play::StartGame();
    Travel::ThroughLogin();
    // The boosters are handed out before the match is entered, so that the bar is built with these
    // counts.
    PlayerPackageInfo::AddPackageItem(SampleLevel::Trowel, 3);
    PlayerPackageInfo::AddPackageItem(SampleLevel::Wand, 12);
    PlayerMatchInfo::SetCurrentLevelIDByGM(17);
    Travel::ToMatch(level);
    Play::Wait(0.5);
}

const Place doors("doors", "the garden gate as it shuts; it then opens on the first level", [] {
    Play::StartGame();
    Travel::ThroughLogin();
    Travel::CloseDoorsToMatch();
    Play::Wait(1.3);
});

const Place screen("level-screen", "few steps left, a target met, the buttons unfolded and a combo's banner", [] {
    Enter({.steps = 4});
    MatchProxy::Find()->OnAddCollectionItem(SampleLevel::Green, 8);
    Raise(GameEventType::Match_AddInstanceMagicPoint, 62);
    Play::Press("m_settingBtn");
    // The settings button unfolds the others, so the voice button can be pressed only after this
    // pause.
    Play::Wait(0.5);
    Play::Press("m_voiceBtn");
    Raise(GameEventType::Match_PlayComboAnimation, ComboType::MiaoShou);
    Play::Wait(0.4);
});

const Place butterfly("level-butterfly", "no step limit; the meter is full and the longest combo is praised", [] {
    // Zero steps stands for a level without a limit, not for one that is already over.
    Enter({.steps = 0});
    Raise(GameEventType::Match_AddInstanceMagicPoint, 110);
    Raise(GameEventType::Match_PlayComboAnimation, ComboType::MiaoBuKeYan);
    Play::Wait(0.7);
});

const Place aim("level-aim", "a booster is aimed, and a piece has just refused it", [] {
    Enter();
    // Travels a second time, now to a drawn board. Counted as row and column from the origin, the
    // middle of its three rows is row 4 and its fourth character, a C, is column 4: the piece
    // tapped below.
    Travel::ToMatch(BoardPicture{.pieces = {"~~~~~~~~~", "~C~C~C~C~", "~~~~~~~~~"}, .origin = {3, 1}}.Level());
    const auto wand = MatchMediator::Find()->GetUIWidgetByName("HelpfulPropItem_2");
    // The middle of the widget is converted to global coordinates, which is what a tap is given
    // in.
    Play::Tap(wand->LocalToGlobal(wand->Size() * 0.5f));
    Play::Wait(0.5);
    Board::Tap({4, 4});
    Play::Wait(0.4);
});

const Place passed("level-passed", "the cheer for a pass; the steps that are left then turn into specials", [] {
    Enter();
    // Meets every target at once instead of playing, so the pass comes with steps still left over.
    CollectAllTargets();
    Play::Wait(1.5);
});

}  // namespace
}  // namespace Game
