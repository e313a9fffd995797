/*
 * Shows the windows about rewards, the backpack, resources and purchases, mostly by raising the
 * same events that the game listens to. After covers the places that need nothing but one event
 * over the garden; the others prepare the player's belongings first, and then raise the event or
 * press a counter. That preparation follows EnterGarden, which starts the game, and precedes the
 * window that is to show it.
 */
#include "config/TaskTables.h"
#include "core/events/EventCenter.h"
#include "core/ui/PopupManager.h"
#include "economy/TopFixedItem.h"
#include "support/driver/Place.h"
#include "support/driver/Travel.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {
namespace {

using Event = GameEventType;
using enum ResourceType;

void EnterGarden() {
    Play::StartGame();
    Travel::ToMain();
    Raise(Event::Ad_InitAdData);
    Play::Wait(2);  // until the login's tip has gone
}

/// The place of what an event opens over the garden.
template <class... Args>
std::function<void()> After(GameEvent<Args...> event, std::type_identity_t<Args>... args) {
    // Captures by copy, because the function runs long after After has returned and its parameters
    // are gone. The argument types are taken from the event alone, so a plain number such as
    // 1030401 is converted to whatever type the event carries instead of clashing with it.
    return [=] {
        EnterGarden();
        Raise(event, args...);
        Play::Wait(2.2);
    };
}

// Suits rewards that may be seen fully opened; places that need an earlier moment raise the event
// themselves and choose their own wait.
void ShowRewards(const std::vector<RewardItem>& rewards, RewardShowType type = RewardShowType::Normal) {
    Raise(Event::UICommon_ShowRewardWindow, rewards, type);
    Play::Wait(0.9);
}

void OpenBackpack() {
    Raise(Event::Backpack_BuildBackpackMediator);
    Play::Wait(0.5);
}

// Goes through the backpack, waiting for it to open before the press, so the window is reached
// from a counter as a player would reach it.
void OpenInfo(const char* counter) {
    OpenBackpack();
    Play::Press(counter);
    Play::Wait(0.5);
}

const Place reward("reward", "the reward window with eight rewards", [] {
    EnterGarden();
    // Resources and items of the tables can be mixed in one list: four of each here.
    ShowRewards(
        {{Gold, 1200}, {Diamond, 80}, {Power, 5}, {Yurbel, 1}, {1020001, 2}, {1020007, 1}, {1020304, 1}, {1020402, 1}});
});

const Place box("reward-box", "a chapter's box as it bursts open", [] {
    EnterGarden();
    // Asks the manager directly, because this call takes two more arguments than the event that
    // ShowRewards raises.
    PopupManager::Instance().ShowRewardWinodw({{1020005, 2}, {1020401, 1}, {1020304, 1}}, RewardShowType::TaskReward,
                                              {500, 300, 0}, {});
    // Aimed at a single moment of the opening; a change to the window's timing means choosing this
    // anew.
    Play::Wait(1.62);
});

const Place exchanged("reward-exchange", "a prize that the player has already, before it turns into diamonds", [] {
    EnterGarden();
    RewardItem prize(Diamond, 50);
    // The prize is worth 50 diamonds but first appears with the picture of the clothes given here.
    // The wait of 0.6 is shorter than the 0.9 of ShowRewards, so as to stop before the change.
    prize.SetReplaceAward("ui://Panel_ClothesChange/clothes_gardener_hand_S", "Panel_ClothesChange");
    Raise(Event::UICommon_ShowRewardWindow, {prize}, RewardShowType::Raffle);
    Play::Wait(0.6);
});

const Place firstPass("reward-first-pass", "the reward of a first try, with its way to the room store", [] {
    EnterGarden();
    ShowRewards({{Diamond, 30}}, RewardShowType::FirstPass);
});

const Place task("reward-task", "the gold of a reward task",
                 After(Event::TaskFeedBack_BuildRewardMediator, 1030401, 0));
const Place gift("power-gift", "a neighbour's gift of power", After(Event::Task_ShowGivePowerWindow, 3020104));

const Place backpack("backpack", "the backpack with a purse chosen, and the bar at its fullest", [] {
    EnterGarden();
    // Amounts are added to what a new player already has, so the totals on the bar depend on the
    // starting purse as well. All of it is received before the backpack opens, so that its list is
    // built with these items in it.
    for (const RewardItem& item : std::vector<RewardItem>{{1020301, 1},
                                                          {1020302, 1},
                                                          {1020303, 1},
                                                          {1020304, 25},
                                                          {1020402, 2},
                                                          {Gold, 9'999'399},
                                                          {Diamond, 999'849}}) {
        item.Receive();
    }
    OpenBackpack();
    TopFixedItem::Instance().ShowAddBtn(true, true, true);
    Play::Press("m_list/icon");
    Play::Wait(0.3);
});

const Place empty("backpack-empty", "the backpack of a new player", After(Event::Backpack_BuildBackpackMediator));

const Place diamond("info-diamond", "the ways to diamonds", After(Event::UICommon_ShowUserResourceWindow, Diamond));
const Place gold("info-gold", "the ways to gold", After(Event::UICommon_ShowUserResourceWindow, Gold));
const Place yurbel("info-yurbel", "the ways to Yurbels", After(Event::UICommon_ShowUserResourceWindow, Yurbel));
const Place afterTheEnd("info-yurbel-none", "the same once no task takes one", [] {
    EnterGarden();
    // Every task in the table counts as finished, so none is left that could take a Yurbel. This
    // has to happen between entering and the event, which is why After does not serve here.
    for (const auto& [id, row] : TaskCfgManager::Instance().TableDataDict()) PlayerTaskInfo::AddFinishedTaskId(id);
    Raise(Event::UICommon_ShowUserResourceWindow, Yurbel);
    Play::Wait(2.2);
});
// Takes no power away first, in contrast to the place below, so the new player's power is still
// whole.
const Place full("info-power-full", "the power window at the limit",
                 After(Event::UICommon_ShowUserResourceWindow, Power));

const Place power("info-power", "the ways to power, opened from the bar", [] {
    EnterGarden();
    // Three are spent beforehand, so that the window does not open at the limit.
    Raise(Event::MainView_ReduceUserResource, Power, 3);
    OpenInfo("m_resPowerLabel");
});

const Place unlimited("info-power-unlimited", "the power window while levels cost none", [] {
    EnterGarden();
    RewardItem(1020401, 1).Receive();
    OpenInfo("m_resPowerLabel");
});

const Place shortPower("short-power", "out of power, and of the gold for a refill", [] {
    EnterGarden();
    // Both resources are reduced before the alert is raised, since it is to show a player who can
    // neither go on nor pay for a refill.
    Raise(Event::MainView_ReduceUserResource, Power, 5);
    Raise(Event::MainView_ReduceUserResource, Gold, 500);
    Raise(Event::UICommon_ShowPowerAlertWindow, Power);
    Play::Wait(1);
});

const Place shortYurbel("short-yurbel", "too few Yurbels for a task",
                        After(Event::UICommon_ShowPowerAlertWindow, Yurbel));
const Place shortGold("short-gold", "too little gold for a purchase",
                      After(Event::UICommon_ShowDiamondsLackAlertWinodw, OpenAlertWindowType::CommonBuyProp));
const Place buy("buy-prop", "a tool for sale", After(Event::UICommon_ShowQuickBuyWindow, 1020003, 1));
// Differs from the place above only in the id of the prop, so the two pictures can be compared
// directly.
const Place unsold("buy-prop-unsold", "a helper that is not for sale",
                   After(Event::UICommon_ShowQuickBuyWindow, 1020008, 1));
const Place exchange("exchange", "gold for diamonds", After(Event::UICommon_ShowAssetsExchangeWindow, Gold));

}  // namespace
}  // namespace Game
