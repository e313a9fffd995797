/*
 * Keeps the books of what the player gains and spends, and checks them against what the game says
 * the player has. Events append entries through `Note`, while tasks, boxes, purchases of looks and
 * passed levels are worked out from the game's own state whenever `Accounts` is asked. `Open` must
 * come first in each run: it matches the game with the last save, drops what was lost and starts
 * to listen. `EndFrame` then follows the saves frame by frame, and `Audit` compares all balances
 * at rest. The pages outlast a run, whereas `run_` is set anew by each `Open`.
 */
#include "support/journey/Ledger.h"

#include <fmt/core.h>

#include <algorithm>
#include <span>
#include <stdexcept>

#include "config/EconomyTables.h"
#include "config/FurnishTables.h"
#include "config/WardrobeTables.h"
#include "config/WorldTables.h"
#include "economy/RaffleProxy.h"
#include "engine/app/Frame.h"
#include "engine/base/Clock.h"
#include "formats/ChoiceResult.h"
#include "match/MatchProxy.h"
#include "plant/PlantProxy.h"
#include "support/robot/Trial.h"
#include "task/model/OpenTasks.h"
#include "task/model/TaskChapters.h"
#include "userdata/PlayerBuildingInfo.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/StoreHelpers.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

using Event = GameEventType;
using StoreHelpers::Contains;

constexpr int Diamond = static_cast<int>(ResourceType::Diamond), Gold = static_cast<int>(ResourceType::Gold),
              Yurbel = static_cast<int>(ResourceType::Yurbel);

// Adds up income and expense per item, apart from each other, so that a difference can be reported
// with both sides.
struct Sums {
    // The sign chooses the side and the size is added: -30 raises `went` by 30.
    void Add(int id, int amount) { (amount > 0 ? accounts[id].came : accounts[id].went) += std::abs(amount); }
    void AddReward(int rewardId) {
        for (const RewardItem& item : TaskChapters::ItemsOf(rewardId)) Add(item.Id, item.Count);
    }

    void AddTasks(int thanks) {
        for (const auto& [id, row] : TaskCfgManager::Instance().TableDataDict()) {
            const auto open = OpenTasks::Find(id);
            // The price is paid with the first step, while the task stays open for its second.
            // Waiting for the finish would leave the books short in between.
            const bool isFirstStepDone = open && !open->SubTasks.empty() && open->TaskCurrentProgress > 0;
            if (!PlayerTaskInfo::IsTaskFinished(id) && !isFirstStepDone) continue;
            Add(row->openItemId, -row->openItemNum);
            if (TaskType(row->taskType) == TaskType::RewardTask) AddReward(row->rewardId);
            if (TaskType(row->taskType) == TaskType::ChooseOption) AddChoice(row->taskParam.front(), thanks);
        }
        for (const auto& [id, row] : TaskFeedbackCfgManager::Instance().TableDataDict()) {
            // A feedback is rewarded once all its tasks are finished. `all_of` also holds for an
            // empty list, so a row without tasks would count from the start.
            if (std::ranges::all_of(row->unlockId, PlayerTaskInfo::IsTaskFinished)) AddReward(row->rewardId);
        }
    }
    // `option` indexes the three results and must be 0, 1 or 2. Only a result that costs a
    // resource changes the books, and its parameter is charged as gold.
    void AddChoice(int choiceId, int option) {
        const auto row = StoryChooseOptionCfgManager::Instance().GetConfigByID(choiceId);
        const auto result =
            ChoiceResult::Parse(std::array{row->optionResult0, row->optionResult1, row->optionResult2}[option]);
        if (result->_currentChooseType == TaskChooseType::CostResource) Add(Gold, -result->_chooseParam1);
    }

    void AddBoxes() {
        for (int chapter = TaskChapters::FirstChapterId; chapter <= PlayerTaskInfo::ChapterID(); ++chapter) {
            for (int box = 0; const int rewardId : TaskChapters::RewardIdsOf(chapter)) {
                // `box` counts within one chapter and must advance for each box, taken or not. The
                // list speaks of the current chapter; boxes of earlier chapters count as given
                // whatever it says. In chapter 3 with the list {0, 2}, that is two boxes of
                // chapter 3 and all those before it.
                const bool isTaken = Contains(PlayerTaskInfo::GotRewardIndexList(), box++);
                if (isTaken || chapter < PlayerTaskInfo::ChapterID()) AddReward(rewardId);
            }
        }
    }

    void AddLooks() {
        for (const int style : PlayerBuildingInfo::HadBoughtList()) {
            const auto row = FacilityChangeCfgManager::Instance().GetConfigByID(style);
            Add(row->moneyType, -row->moneyAmount);
        }
        for (const auto& [id, piece] : RoomFurnitureCfgManager::Instance().TableDataDict()) {
            const auto hasIt = [&piece](const auto& room) { return IsPaid(*room, piece->id); };
            // Charged once, however many rooms have the piece.
            if (std::ranges::any_of(PlayerFurnishInfo::Rooms(), hasIt)) Add(Diamond, -piece->costNum);
        }
        // The store also sells what levels and raffles give, but this player only goes there for the tea party.
        for (const auto& [id, good] : RoomstoreCfgManager::Instance().TableDataDict()) {
            const auto piece = ClothesCfgManager::Instance().GetConfigByID(good->itemId);
            if (!piece || ClotheGetType(piece->geType) != ClotheGetType::RoomStore) continue;
            if (Contains(PlayerClothesInfo::Wardrobe().ClothesList, piece->id)) Add(Diamond, -good->buyNum);
        }
    }
    // A piece counts as paid when it stands in the room or when it is an option marked as paid, so
    // changing to another piece does not take its price out of the books.
    static bool IsPaid(const RoomData& room, int piece) {
        const auto isPaid = [=](const auto& option) { return option->FurnitureId == piece && option->Paid; };
        return Contains(*room.Furnitrues, piece) || std::ranges::any_of(*room.Options, isPaid);
    }

    std::map<int, Ledger::Account> accounts;
};

}  // namespace

void Ledger::Open() {
    Belongings now = Belongings::Now();
    // The first run may begin with any save, so the opening entries make up what its state does
    // not explain. With 50 held, 20 come and 10 gone, the entry is 40, and 40 + 20 - 10 is 50
    // again.
    if (pages_.size == 0) {
        std::map<int, Account> accounts = Accounts();
        for (const int id : Belongings::Kept)
            Note(Deed::Opening, id, now.Of(id) - accounts[id].came + accounts[id].went);
        pages_.saved = {pages_.size, now};
    }
    // The game can end after a save was handed over but before it was written, and then starts
    // with the one before. Only an exact match with those belongings makes the ledger step back
    // too.
    if (now != pages_.saved.belongings && now == pages_.savedBefore.belongings) pages_.saved = pages_.savedBefore;
    // Entries made after the save are dropped, because the game has lost the same deeds. Without
    // this, they would be counted again when the player repeats them.
    pages_.size = pages_.saved.size;
    const std::string differences = now.Against(pages_.saved.belongings) + Differences();
    if (!differences.empty()) throw std::runtime_error("After a new start the player has" + differences);

    NoteSaveIsWritten();
    // The starting point for this run: later saves, gold, levels and power are compared with these
    // values.
    run_ = {.saves = UserDataManager::Instance().SavesHandedOver(),
            .owedGold = PlayerMatchInfo::Owed().gold,
            .level = PlayerMatchInfo::CurrentLevelId(),
            .power = PlayerResourceInfo::GetResource(ResourceType::Power)};
    // Last, so that no event adds an entry before the pages have been cut back to the save.
    Listen();
}

// Whatever is still due after the frame that paid it would be paid again by a new start, with a window to show for it.
void Ledger::CheckNothingIsDueTwice() {
    // The exchange clears the flag, so the check is made once, at the end of the frame in which
    // the prize was shown.
    if (std::exchange(run_.hasShownFirstPrize, false) && PlayerMatchInfo::ClothRewardID() > 0)
        throw std::runtime_error("The prize of a first try has been given and is still due");
    if (const int claimed = std::exchange(run_.claimedRoomTask, 0)) {
        if (StoreHelpers::FindBy(*PlayerTaskInfo::RoomTaskDatas(), &RoomTaskData::Id, claimed)->ReceiveAble())
            throw std::runtime_error("A room task has been paid and can be claimed again");
    }
    // The game still marks a level as entered although the latest level entry in the book is not
    // an attempt.
    if (PlayerMatchInfo::IsEnteredInstanceSign() && !IsInLevel())
        throw std::runtime_error("A level has ended and would cost power at the next start");
}

void Ledger::EndFrame() {
    CheckNothingIsDueTwice();
    Belongings now = Belongings::Now();
    const int saves = UserDataManager::Instance().SavesHandedOver();
    // Either a new save has been handed over, or the belongings are as saved. In the second case
    // the entries since then, such as an attempt, may count as saved too, since they changed no
    // balance.
    if (std::exchange(run_.saves, saves) != saves || now == pages_.saved.belongings) {
        pages_.saved = {pages_.size, now};
        run_.owedGold = PlayerMatchInfo::Owed().gold;
        return;
    }
    // The coins of a finale are saved at its end.
    if (MatchProxy::Find()->IsPassCurrentInstance()) now.Of(Gold) -= PlayerMatchInfo::Owed().gold - run_.owedGold;
    if (now != pages_.saved.belongings)
        throw std::runtime_error("Without a save, the player has come to have" + now.Against(pages_.saved.belongings));
}

void Ledger::Note(Deed deed, int id, int amount) {
    // `at` throws when the pages are full, instead of writing past them. The time lets `Count`
    // recognise entries that belong together.
    pages_.entries.at(pages_.size++) = {deed, id, amount, Clock::UtcMilliseconds()};
}

// Counts moments, not entries: three rewards noted at the same time are one prize. The time is
// only exchanged for entries of this deed, so others in between do not split a moment.
int Ledger::Count(Deed deed) const {
    int count = 0;
    double time = -1;
    for (const Entry& entry : std::span(pages_.entries).first(pages_.size)) {
        count += entry.deed == deed && std::exchange(time, entry.time) != entry.time;
    }
    return count;
}

void Ledger::Audit() const {
    std::string differences = Differences();
    // The power that was seen to go must equal what the lost levels should have cost. A player who
    // fumbles is exempt.
    if (!fumbles_ && run_.powerWent != run_.powerDue)
        differences += fmt::format(" lost {} power for {} levels;", run_.powerWent, run_.powerDue);
    if (PlayerMatchInfo::ClothRewardID() > 0) differences += " not been given the prize of a first try;";
    if (!differences.empty()) throw std::runtime_error("The player has" + differences);
}

std::map<int, Ledger::Account> Ledger::Accounts() const {
    Sums sums;
    for (const Entry& entry : std::span(pages_.entries).first(pages_.size)) sums.Add(entry.id, entry.amount);
    // Each passed level gives one Yurbel without an entry of its own: at level 12, 11 have come,
    // and at level 1 none.
    sums.Add(Yurbel, PlayerMatchInfo::CurrentLevelId() - 1);
    sums.AddTasks(thanks_);
    sums.AddBoxes();
    sums.AddLooks();
    return sums.accounts;
}

std::string Ledger::Differences() const {
    std::map<int, Account> accounts = Accounts();
    Belongings now = Belongings::Now();
    std::string text;
    for (const int id : Belongings::Kept) {
        // For a player who fumbles, only the Yurbels must balance.
        if (fumbles_ && id != Yurbel) continue;
        const auto [came, went] = accounts[id];
        // The text gives what is held, the item, what came and what went: " 45 of 7, not 60 - 10;"
        // means 45 where 50 were expected.
        if (now.Of(id) != came - went) text += fmt::format(" {} of {}, not {} - {};", now.Of(id), id, came, went);
    }
    return text;
}

// The latest attempt, pass or loss decides, and other deeds are passed over. As the pages outlast
// a run, this also finds a level that was open when the last run ended.
bool Ledger::IsInLevel() const {
    for (int i = pages_.size; i-- > 0;) {
        const Deed deed = pages_.entries[i].deed;
        if (deed == Deed::Attempt || deed == Deed::Pass || deed == Deed::Loss) return deed == Deed::Attempt;
    }
    return false;
}

void Ledger::Listen() {
    const auto hear = [this](auto event, auto listener) {
        EventCenter::Instance().AddEventListener(event, Bind(scope_, listener));
    };
    hear(Event::Match_EnterCurrentInstance, [this] { Note(Deed::Attempt); });
    hear(Event::AreaUnlock_BuildAreaUnlockMediator, [this](int) { Note(Deed::Celebration); });
    hear(Event::Ad_OnADPlayComplete, [this](ADType type, int) {
        Note(Deed::Ad);
        if (type == ADType::Raffle) NoteDraw();
    });
    hear(Event::Raffle_StartRaffle, [this](bool beFree) {
        Note(Deed::Wish);
        // A free wish is drawn at once. The draw for an ad is noted by the listener above, when
        // the ad has been played.
        if (beFree) NoteDraw();
    });
    hear(Event::Raffle_StartGoldRaffle, [this] {
        Note(Deed::Prize, Gold, -RaffleProxy::Find()->GoldRaffleNum);
        NoteDraw();
    });
    // Only remembers what was asked for. The cost is booked when the reward window shows the good,
    // so an order that brings nothing costs nothing in the books.
    hear(Event::Shop_BuyAGoods, [this](int id, int, int) { run_.goodAskedFor = id; });
    hear(Event::UICommon_ShowRewardWindow,
         [this](const std::vector<RewardItem>& rewards, RewardShowType type) { OnRewardsShown(rewards, type); });
    hear(Event::Task_RoomTaskTakeReward, [this](int id) {
        Note(Deed::RoomTask);
        run_.claimedRoomTask = id;
    });
    hear(Event::Plant_FieldInfoUpdate, [this](int field, FieldInfoUpdateType type) {
        const int level = PlantProxy::Find()->FindField(field)->Level;
        // Merging plants counts as a harvest only when the field has reached the top level; other
        // updates are ignored.
        if (type != FieldInfoUpdateType::Compound || level < PlantProxy::Find()->PlantLevel) return;
        Note(Deed::Harvest, Diamond, SeedCfgManager::Instance().GetConfigByID(level)->rewardNum);
    });

    const auto loseLevel = [this](bool hasPower) {
        // Without an open attempt there is nothing to lose, so a level that ends by both events
        // below is charged once.
        if (!IsInLevel()) return;
        Note(Deed::Loss);
        run_.powerDue += hasPower && PlayerResourceInfo::UnLimitPowerTime() <= 0;
    };
    hear(Event::Match_FailedToPassTheInstance, [=] { loseLevel(true); });
    // When the chapter data are set up at a start, an attempt left open by the last run becomes a
    // loss. With no power at that time, none can be due.
    hear(Event::Task_InitTaskChapterData, [=, this] { loseLevel(run_.power > 0); });
    hear(Event::MainView_UpdateSingleResource, [this](ResourceType type, int amount) {
        // Only a fall counts as power lost: from 5 to 4 adds 1, from 4 to 5 adds nothing. The
        // exchange also keeps the new amount for the next event.
        if (type == ResourceType::Power) run_.powerWent += std::max(std::exchange(run_.power, amount) - amount, 0);
    });
    Frame::AtEnd().Add(Bind(scope_, [this] { WatchResult(); }));
}

// The gold of a pass grows through the finale, and again by an ad.
void Ledger::WatchResult() {
    if (PlayerMatchInfo::CurrentLevelId() > run_.level) {
        // The increment moves on by one level, so each pass is booked once. Resources in the
        // level's rewards are left out here; the gold follows below.
        const LevelData passed = Trial::Load(run_.level++);
        for (const auto& [item, count] : passed.MatchRewardDict) {
            if (!IsResourceId(std::stoi(item))) Note(Deed::Pass, std::stoi(item), count);
        }
        run_.passGold = 0;
    }
    // A negative value switches the watch on gold off, and a pass sets it to 0 and so switches it
    // on.
    if (run_.passGold < 0) return;
    const int shown = MatchProxy::Find()->Rewards().GoldOfLastPass();
    // Books only the growth since the last frame: gold shown as 30 and later as 50 gives entries
    // of 30 and 20.
    if (shown > run_.passGold) Note(Deed::Pass, Gold, shown - std::exchange(run_.passGold, shown));
}

// Granted at once, while its window waits for the bucket or the wheel.
void Ledger::NoteDraw() {
    for (const RewardItem& reward : RaffleProxy::Find()->LastPrize()._rewards)
        Note(Deed::Prize, reward.Id, reward.Count);
}

void Ledger::OnRewardsShown(const std::vector<RewardItem>& rewards, RewardShowType type) {
    // `NoteDraw` has booked these prizes already, so booking them from the window would count them
    // twice.
    if (type == RewardShowType::Raffle || type == RewardShowType::GoldRaffle) return;
    run_.hasShownFirstPrize |= type == RewardShowType::FirstPass;
    const auto good = ShopCfgManager::Instance().GetConfigByID(run_.goodAskedFor);
    // The window does not say what it is for. It is taken for the purchase when it is a normal one
    // and its first reward is the first item of the good last asked for.
    const bool isBought = good && type == RewardShowType::Normal && rewards.front().Id == good->itemId.front();
    if (isBought) Note(Deed::Purchase, good->costType, -good->cost);
    for (const RewardItem& reward : rewards) Note(Deed::Prize, reward.Id, reward.Count);
}

}  // namespace Game
