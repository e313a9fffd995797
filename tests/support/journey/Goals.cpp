/*
 * Keeps the wishes of a simulated player in order of importance and picks the first that is due. A
 * goal joins a condition on the state of the game to stops, each of which pairs a screen with an
 * action. `FirstDue` searches the story, the errands, the levels and the last errands in that
 * order, so a level is only wanted when no story goal or wanted errand is due. Once nothing is
 * due, `Missed` looks for what should have happened by then and names the first gap.
 */
#include "support/journey/Goals.h"

#include <algorithm>

#include "core/events/EventCenter.h"
#include "core/module/Facade.h"
#include "core/ui/CommonMethods.h"
#include "engine/ui/Ui.h"
#include "support/driver/Play.h"
#include "support/driver/Tasks.h"
#include "support/journey/Ledger.h"
#include "support/journey/Player.h"
#include "support/journey/Sight.h"
#include "task/model/OpenTasks.h"
#include "task/model/TaskChain.h"
#include "task/window/TaskOrder.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/StillToCome.h"

namespace Game::Goals {
namespace {

using Sight::Garden;
using Sight::Tap;

constexpr std::string_view TaskWindow = "m_taskWnd";
constexpr int BoxesOfLastChapter = 3, ToBeContinuedText = 7010214;

/// The card of the story that the player would take next; none while the story waits for furniture, or has ended.
std::shared_ptr<TaskData> NextTask(const Player& player) {
    RecordList<TaskData> cards = SortTaskLt(OpenTasks::All());
    // The card with the limit id is the closing one, which "see the end" looks for. If it stayed
    // in the list, it would be taken for a task to pay and start.
    std::erase_if(cards, [](const auto& task) {
        return IsSideTask(TaskType{task->Tasktype}) || task->TaskId == TaskChain::TaskLimitId();
    });
    if (cards.empty()) return nullptr;
    return player.habits.goesBackwards ? cards.back() : cards.front();
}

bool CanPayNextTask(const Player& player) {
    const auto task = NextTask(player);
    if (!task) return false;
    // A card with progress above 0 has its first step behind it, so the price comes from its last
    // subtask; at progress 0 it comes from the task's own row.
    const int step = task->TaskCurrentProgress > 0 ? task->SubTasks.back() : task->TaskId;
    // A price already held for the step counts as 0, which makes the task due even for a player
    // without a single Yurbel.
    const int price = OpenTasks::HeldPrice(step) ? 0 : TaskCfgManager::Instance().GetConfigByID(step)->openItemNum;
    return PlayerResourceInfo::GetResource(ResourceType::Yurbel) >= price;
}

bool TakeBox() {
    // Taps at most one box per call, the first that is shaking and accepts the tap. Further boxes
    // are left to later calls.
    for (const char* name : {"m_firstBoxBtn", "m_secondBoxBtn", "m_thirdBoxBtn", "m_forthBoxBtn"}) {
        const auto box = Play::Find(name).As<UI::Component>();
        if (box && box->GetTransition("m_shake")->IsPlaying() && Tap(box)) return true;
    }
    return false;
}

bool TapGo(int taskId) {
    const Ref<UI::Component> card = Tasks::Card(taskId);
    return card && Tap(card->Child("m_BtnGo"));
}

/// No box is taken while a price is on its way to the card.
void StartTask(Player& player) {
    if (!player.habits.leavesBoxes && PlayerTaskInfo::HadPayTaskIdList().empty() && TakeBox()) return;
    // `NextTask` gives null when no card is left. This goal is only due after `CanPayNextTask` has
    // found a card, which is why the result is used directly.
    TapGo(NextTask(player)->TaskId);
}

void StartLevel(Player& player) {
    if (PlayerResourceInfo::GetResource(ResourceType::Power) == 0 && PlayerResourceInfo::UnLimitPowerTime() <= 0) {
        // A recovery time of 0 or less is raised to 1, so that the player never asks for an empty
        // wait.
        return player.WaitFor(static_cast<double>(std::max<int64_t>(PlayerResourceInfo::LeftPowerRecoveryTime(), 1)));
    }
    Tap("m_startBtn");
}

void HandInYurbel(Player& player) {
    // The gift comes from no task, box or level, so without this entry the next audit would find
    // one Yurbel too many.
    player.ledger.Note(Ledger::Deed::HandedIn, ResourceType::Yurbel, 1);
    Raise(GameEventType::MainView_AddUserResource, ResourceType::Yurbel, 1);
}

void SeeTheEnd(Player& player) {
    if (TakeBox()) return;
    const std::vector<std::string> texts = Play::Texts(TaskWindow);
    // Reached only when no box could be taken. If the text is not in the window, the flag stays
    // false and the goal remains due.
    player.memory.hasSeenTheEnd = std::ranges::count(texts, CommonMethods::ClientString(ToBeContinuedText)) > 0;
}

std::span<const Goal> Story() {
    // The order matters: a Yurbel is handed over only when the next task cannot be paid and no
    // furnishing is due. The array is static because `FirstDue` returns pointers into it.
    static const Goal goals[] = {
        {"do a task", CanPayNextTask, {{Garden, "m_taskBtn"}, {TaskWindow, StartTask}}},
        Furnish(FirstFurniture),
        {"be handed a Yurbel",
         [](const Player& player) { return player.habits.isHandedYurbels && NextTask(player); },
         {{Garden, HandInYurbel}}},
        {"see the end",
         [](const Player& player) { return OpenTasks::Find(TaskChain::TaskLimitId()) && !player.memory.hasSeenTheEnd; },
         {{Garden, "m_taskBtn"}, {TaskWindow, SeeTheEnd}}},
    };
    return goals;
}

std::span<const Goal> Levels() {
    static const Goal goals[] = {
        {"pass a level",
         [](const Player& player) { return !player.habits.isHandedYurbels && StillToCome::Levels() > 0; },
         {{Garden, "m_levelBtn"}, {"MatchInfoMediator", StartLevel}}},
    };
    return goals;
}

}  // namespace

// The lambda keeps the pointer and not the text, so `button` must outlive the stop, as a string
// literal does.
Stop::Stop(std::string_view itsScreen, const char* button) : Stop(itsScreen, [button](Player&) { Tap(button); }) {}

const Goal* FirstDue(const Player& player) {
    // The tasks are set up by the login.
    if (PlayerTaskInfo::ChapterID() == 0 || Facade::Instance().HasMediator("LoginViewMediator")) return nullptr;
    const auto unlessHurried = [&](auto errands) {
        // Taking the first 0 goals leaves an empty span, so the loop below needs no special case
        // for a player without errands.
        return errands.first(player.habits.runsErrands ? errands.size() : 0);
    };
    for (const auto goals : {Story(), unlessHurried(Errands()), Levels(), unlessHurried(LastErrands())}) {
        const auto due = std::ranges::find_if(goals, [&](const Goal& goal) { return goal.isDue(player); });
        if (due != goals.end()) return &*due;
    }
    return nullptr;
}

// Each text completes the sentence "The player has not ...", which `Journey::PlayToEnd` puts in
// front of it. The checks stop at the first gap, so later ones may go unreported.
std::optional<std::string> Missed(const Player& player) {
    using enum Ledger::Deed;
    if (!player.memory.hasSeenTheEnd) return "come to the last task";
    if (PlayerTaskInfo::GotRewardIndexList().size() != BoxesOfLastChapter) return "taken the last chapter's boxes";
    if (player.ledger.Count(Celebration) != 2) return "celebrated each of the two areas once";
    if (!player.habits.runsErrands) return {};
    // One card may still be open, because the story never starts the closing card.
    if (OpenTasks::All().size() > 1) return "finished the side tasks";
    if (!player.memory.hasRestyled) return "restyled the cottage";
    constexpr std::pair<Ledger::Deed, const char*> Deeds[] = {{Harvest, "harvested"},
                                                              {RoomTask, "claimed a room task"},
                                                              {Purchase, "bought a tool"},
                                                              {Ad, "watched an ad"},
                                                              {Wish, "made a wish"}};
    for (const auto& [deed, name] : Deeds) {
        if (player.ledger.Count(deed) == 0) return name;
    }
    return {};
}

}  // namespace Game::Goals
