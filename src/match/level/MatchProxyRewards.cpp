/*
 * Settles what a passed level brings besides its board: the first-pass reward with its win streak,
 * the factor for the coins, and the gold and yurbel still owed. GetShowClothRewardID picks the
 * reward for display, BookFirstPassReward moves it into PlayerMatchInfo, and OnGetFirstPassReward
 * hands it out from there, so they have to run in that order. Debts are kept in PlayerMatchInfo as
 * well and leave it through PayOwed, which passes them on by event. The last part gathers the
 * attempt's numbers into the report that goes with a quit, a fail or a win.
 */
#include <algorithm>
#include <numeric>
#include <sstream>

#include "config/MatchTables.h"
#include "config/SystemTables.h"
#include "config/WardrobeTables.h"
#include "core/defines/SysConfigDefine.h"
#include "core/events/EventCenter.h"
#include "core/services/FirebasePoint.h"
#include "engine/base/Console.h"
#include "engine/base/Random.h"
#include "engine/text/ParseInteger.h"
#include "match/LevelStage.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "match/level/LevelTuning.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/UserDataManager.h"

// What a pass is worth beyond its board, and what is reported of a level's end.
namespace Game {
namespace {

// BookFirstPassReward stops counting here. A streak of 6 makes GetCurMagnification read index 4,
// so multipliers after the fifth are not reached by it.
constexpr int LongestStreak = 6;

// Rows of the GoldDouble table.
constexpr int PlainPass = 8020001;
constexpr int OnLastStep = 8020002;
constexpr int WithBombs = 8020003;
constexpr int WithBoosters = 8020004;
constexpr int WithBoughtSteps = 8020005;
constexpr int WithoutLimit = 8020008;
// A value of the rows' `type`, not a row id like those above: such rows are found by the failures
// in their `paramNum`.
constexpr int AfterFailuresType = 2;

// Turns "2;3;5" into {2, 3, 5}. A piece that is no integer is skipped, and the ones behind it move
// up a stage.
std::vector<int> StreakMultipliers() {
    std::vector<int> multipliers;
    std::istringstream list(LevelTuning::Row(SysConfigDefine::MATCH_WIN_STREAK)->config11);
    for (std::string piece; std::getline(list, piece, ';');) {
        if (const auto value = ParseInteger(piece)) multipliers.push_back(*value);
    }
    return multipliers;
}

bool IsClothes(int id) {
    return ClothesCfgManager::Instance().GetConfigByID(id) != nullptr;
}

// The report has exactly three places: two targets with 5 and 8 give 5, 8, 0, and a fourth target
// would be cut off.
std::string JoinCounts(const MatchProxy::Targets& targets) {
    std::vector<int> counts;
    for (const auto& [id, count] : targets) counts.push_back(count);
    counts.resize(3);
    return FirebasePoint::NumberConnectWithUnderLine(counts);
}

}  // namespace

// Not a plain getter: for a level that counts as entered it ends the win streak and returns -1.
// Otherwise the first call looks the reward up and later ones return the stored id, until
// ForgetFirstPassReward clears it.
int MatchProxy::GetShowClothRewardID() {
    if (_showClothRewardID > 0) return _showClothRewardID;
    if (PlayerMatchInfo::CheckIfEnteredInstance(currentLevelId_)) {
        PlayerMatchInfo::SetWinTimes(0);
        return -1;
    }
    // Stays in force when no row fits the level, or when the first fitting row names no reward.
    _showClothRewardID = SysConfigDefine::DEFAULT_FIRESTPASS_REWARD;
    for (const auto& [id, row] : LevelTypeCfgManager::Instance().TableDataDict()) {
        if (row->type != static_cast<int>(MatchBaseType()) || row->level != currentLevelId_) continue;
        if (row->rewardId > 0) _showClothRewardID = row->rewardId;
        break;
    }
    // A reward from the Stuff table leaves this false, so that no popup looks for a picture of
    // clothes.
    isShowClothReward_ = IsClothes(_showClothRewardID);
    return _showClothRewardID;
}

int MatchProxy::GetCurWinStage() const {
    return std::min(PlayerMatchInfo::WinTimes(), static_cast<int>(StreakMultipliers().size()));
}

// The pass has already lengthened the streak, so this is the stage that the popup showed before it.
int MatchProxy::GetCurMagnification() const {
    // With "2;3;5" a streak of 2 gives 2, a streak of 3 gives 3, and from 4 on it stays at 5.
    // Below 2 the subtraction would go negative and, as a size_t, pick the last multiplier, hence
    // the early return.
    const std::vector<int> multipliers = StreakMultipliers();
    if (PlayerMatchInfo::WinTimes() < 2 || multipliers.empty()) return 1;
    return multipliers[std::min<size_t>(PlayerMatchInfo::WinTimes() - 2, multipliers.size() - 1)];
}

// Without a reward the streak stays as it is, and the id that is booked is one that
// OnGetFirstPassReward ignores.
void MatchProxy::BookFirstPassReward() {
    const int streak = PlayerMatchInfo::WinTimes();
    if (_showClothRewardID > 0 && streak < LongestStreak) PlayerMatchInfo::SetWinTimes(streak + 1);
    PlayerMatchInfo::SetClothRewardID(_showClothRewardID);
    ForgetFirstPassReward();
}

void MatchProxy::ForgetFirstPassReward() {
    isShowClothReward_ = false;
    _showClothRewardID = -1;
}

// Drops the reward on display and the streak, but not a reward that has already been booked.
void MatchProxy::OnResetClothRewardData() {
    ForgetFirstPassReward();
    PlayerMatchInfo::SetWinTimes(0);
}

void MatchProxy::OnGetFirstPassReward() {
    const int id = PlayerMatchInfo::ClothRewardID();
    if (id <= 0) return;
    const EventCenter& events = EventCenter::Instance();
    if (IsClothes(id)) {
        events.TriggerEvent(GameEventType::ClothesChange_AddClotheWithFrom, AddClothesWinodwFrom::Match, id);
    } else if (const auto row = StuffCfgManager::Instance().GetConfigByID(id)) {
        // Only diamonds grow with the streak: a row worth 20 at a multiplier of 3 brings 60.
        // Clothes are given once, whatever the streak.
        const RewardItem diamonds(ResourceType::Diamond, GetCurMagnification() * row->config1);
        diamonds.Receive();
        events.TriggerEvent(GameEventType::UICommon_ShowRewardWindow, std::vector{diamonds}, RewardShowType::FirstPass);
    } else {
        Console::Error("The first-pass reward {} is neither clothes nor a Stuff row, and is dropped", id);
    }
    // Cleared and saved after every branch, so that a second call finds nothing to give.
    PlayerMatchInfo::SetClothRewardID(-1);
    UserDataManager::Instance().SerializeMatchUserData();
}

// The order of the checks is their rank: a level without a step limit comes first, then earlier
// failures, bought steps, boosters, bombs, and last the steps left.
float MatchProxy::GetMultipleTimes() {
    if (MatchInstanceMaxSteps() == 0) return GetMultipleResultByConfigID(WithoutLimit);

    const auto& rows = GoldDoubleCfgManager::Instance().TableDataDict();
    // Searches from the table's end, so with thresholds that rise along it the highest one reached
    // wins: of 3 and 5, four failures take the row for 3.
    const auto afterFailures = std::find_if(rows.rbegin(), rows.rend(), [this](const auto& entry) {
        return entry.second->type == AfterFailuresType && entry.second->paramNum <= FailedTimes;
    });
    if (afterFailures != rows.rend()) return GetMultipleResultByConfigID(afterFailures->first);

    if (attempt_.BuyStepTimes > 0) return GetMultipleResultByConfigID(WithBoughtSteps);
    if (!attempt_._usedHelpfulPropDict.empty()) return GetMultipleResultByConfigID(WithBoosters);
    if (!_selectedBombPropItems.empty()) return GetMultipleResultByConfigID(WithBombs);
    return GetMultipleResultByConfigID(currentLeftSteps_ <= 0 ? OnLastStep : PlainPass);
}

// Draws a factor by weight. With weights 70, 20 and 10, a draw of 75 becomes 5 and then -15, which
// picks the second factor. A missing row, or lists of unequal length, give 0.
float MatchProxy::GetMultipleResultByConfigID(int configID) {
    const auto row = GoldDoubleCfgManager::Instance().GetConfigByID(configID);
    if (!row || row->doubleTimes.size() != row->doubleRate.size()) return 0;

    int draw = Random::Rules().Range(0, std::reduce(row->doubleRate.begin(), row->doubleRate.end()));
    for (size_t index = 0; index < row->doubleRate.size(); ++index) {
        draw -= row->doubleRate[index];
        if (draw >= 0) continue;
        // Kept along with the result, so that all factors of the row are at hand and not just the
        // drawn one.
        resultCoinDoubleArry_ = row->doubleTimes;
        return row->doubleTimes[index];
    }
    return 0;
}

// An ad can end at any time, also when the coins have flown or the level has been left.
void MatchProxy::OnMultipleCoinAfterAD(float multipleTimes) {
    // Taking the flag as it is read lets a pass be multiplied once, even if the ad reports twice.
    if (!std::exchange(lastPass_.canMultiply, false)) return;
    // Only the surplus is added, as the base is already counted: 100 gold at 2.5 adds 150. A
    // factor below 1 counts as 1, so nothing is ever taken away.
    const int added = static_cast<int>(lastPass_.gold * std::max(1.0f, multipleTimes)) - lastPass_.gold;
    OweGold(added);
    if (attempt_.IsPassCurrentInstance) {
        attempt_.GetTotalGoldReward += added;
    } else {
        PayAllOwed();
    }
    UserDataManager::Instance().SerializeMatchUserData();
}

// Two tallies: the pass's own gold keeps its full height, while the debt shrinks again with each
// payment.
void MatchProxy::OweGold(int amount) {
    lastPass_.gold += amount;
    PlayerMatchInfo::Owed().gold += amount;
}

// Pays at most what is owed: of a debt of 30, a request for 50 brings 30 and the next one nothing.
// The debt is lowered before the event goes out, so a call made during it cannot pay the same
// amount again.
void MatchProxy::PayOwed(ResourceType resource, int amount) {
    if (resource != ResourceType::Yurbel && resource != ResourceType::Gold) return;
    int& owed = resource == ResourceType::Gold ? PlayerMatchInfo::Owed().gold : PlayerMatchInfo::Owed().yurbel;
    amount = std::min(amount, owed);
    if (amount <= 0) return;
    owed -= amount;
    Raise(GameEventType::MainView_AddUserResource, resource, amount);
    UserDataManager::Instance().SerializeMatchUserData();
}

void MatchProxy::PayAllOwed() {
    PayOwed(ResourceType::Yurbel, PlayerMatchInfo::Owed().yurbel);
    PayOwed(ResourceType::Gold, PlayerMatchInfo::Owed().gold);
}

void MatchProxy::OnAppPaused(bool paused) {
    if (!paused) return;
    // A paused app may be ended by the system without coming back, so the debts are settled now.
    PayAllOwed();
    LevelStage::ReportPieces();
}

// Bombs are reported as 1 or 0 and boosters by how often they were used, both in the order of the
// tuning lists, so each place keeps its meaning.
MatchReport MatchProxy::Report() const {
    std::vector<int> bombs, boosters;
    for (const auto& bomb : LevelTuning::PreLevelBombs()) {
        bombs.push_back(std::ranges::count(_selectedBombPropItems, bomb.itemId) > 0);
    }
    for (const auto& booster : LevelTuning::Boosters()) {
        const auto used = attempt_._usedHelpfulPropDict.find(booster.itemId);
        boosters.push_back(used == attempt_._usedHelpfulPropDict.end() ? 0 : used->second);
    }
    return {.matchStartType = attempt_.IsRestarted ? "retry" : "new",
            .matchMovesTarget = MatchInstanceMaxSteps(),
            .matchMovesLeft = currentLeftSteps_,
            .matchMovesAdd = attempt_.BuyStepTotalAmount,
            .matchMovesAddTimes = attempt_.BuyStepTimes,
            .matchUsedItems1 = FirebasePoint::NumberConnectWithUnderLine(bombs),
            .matchUsedItems2 = FirebasePoint::NumberConnectWithUnderLine(boosters),
            .matchGoalsTarget = JoinCounts(originalCollectionDict_),
            .matchGoalsLeft = JoinCounts(currentCollectionDict_),
            .matchDuration = MatchOperationController::Instance().MatchCostTime};
}

// The report is read from the attempt at this moment, so this has to be called before the attempt
// is reset.
void MatchProxy::LogFirebaseOnMatch(Outcome state) const {
    switch (state) {
        case Outcome::Quit: return FirebasePoint::LogEventMatchQuit(Report());
        case Outcome::Fail: return FirebasePoint::LogEventMatchFail(Report());
        case Outcome::Win: return FirebasePoint::LogEventMatchWin(Report());
    }
}

}  // namespace Game
