/*
 * Keeps a level's rewards in two strands. A first-pass reward is looked up and cached, booked into
 * the saved match data when the level is passed, and handed out later by an event that reads the
 * saved id and not the cache. Gold and Yurbel go onto a saved debt as they are earned, and come
 * off it in portions as they are paid. The win streak ties into the first strand: it grows on
 * booking and sets the multiplier of the diamonds.
 */
#include "match/PassRewards.h"

#include <algorithm>
#include <numeric>
#include <sstream>

#include "config/MatchTables.h"
#include "config/SystemTables.h"
#include "config/WardrobeTables.h"
#include "core/defines/SysConfigDefine.h"
#include "core/events/EventCenter.h"
#include "engine/base/Console.h"
#include "engine/base/Random.h"
#include "engine/text/ParseInteger.h"
#include "match/MatchProxy.h"
#include "match/level/LevelTuning.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

constexpr int LongestStreak = 6;

// Pieces that do not parse are left out, so the values after them move up a place and count for an
// earlier stage.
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

}  // namespace

void PassRewards::Listen(Subscriptions& subscriptions) {
    subscriptions.Add(GameEventType::Match_ResetClothRewardData, Bind(this, &PassRewards::OnResetClothRewardData));
    subscriptions.Add(GameEventType::Match_GetFirstPassReward, Bind(this, &PassRewards::OnGetFirstPassReward));
}

// Asking has side effects: it fills the cache that booking relies on, and for a level entered
// before it clears the streak. Once an id is cached, the entry check is skipped until the reward
// is forgotten.
int PassRewards::GetShowClothRewardID() {
    if (_showClothRewardID > 0) return _showClothRewardID;
    if (PlayerMatchInfo::CheckIfEnteredInstance(level_.CurrentLevelId())) {
        PlayerMatchInfo::SetWinTimes(0);
        return -1;
    }
    _showClothRewardID = SysConfigDefine::DEFAULT_FIRESTPASS_REWARD;
    for (const auto& [id, row] : LevelTypeCfgManager::Instance().TableDataDict()) {
        if (row->type != static_cast<int>(level_.MatchBaseType()) || row->level != level_.CurrentLevelId()) continue;
        if (row->rewardId > 0) _showClothRewardID = row->rewardId;
        // The first row for this type and level decides, even when it has no reward of its own and
        // the default stays.
        break;
    }
    isShowClothReward_ = IsClothes(_showClothRewardID);
    return _showClothRewardID;
}

int PassRewards::GetCurWinStage() const {
    return std::min(PlayerMatchInfo::WinTimes(), static_cast<int>(StreakMultipliers().size()));
}

// The pass has already lengthened the streak, so this is the stage that the popup showed before it.
int PassRewards::GetCurMagnification() const {
    const std::vector<int> multipliers = StreakMultipliers();
    // With multipliers 2;3;5, a streak of 1 gives 1, a streak of 2 gives 2, 3 gives 3, and from 4
    // on it stays at 5.
    if (PlayerMatchInfo::WinTimes() < 2 || multipliers.empty()) return 1;
    return multipliers[std::min<size_t>(PlayerMatchInfo::WinTimes() - 2, multipliers.size() - 1)];
}

void PassRewards::BookFirstPassReward() {
    const int streak = PlayerMatchInfo::WinTimes();
    // A repeated pass has no id here, so it does not lengthen the streak; the -1 is still saved
    // below and replaces what was booked before.
    if (_showClothRewardID > 0 && streak < LongestStreak) PlayerMatchInfo::SetWinTimes(streak + 1);
    PlayerMatchInfo::SetClothRewardID(_showClothRewardID);
    ForgetFirstPassReward();
}

void PassRewards::ForgetFirstPassReward() {
    isShowClothReward_ = false;
    _showClothRewardID = -1;
}

void PassRewards::OnResetClothRewardData() {
    ForgetFirstPassReward();
    PlayerMatchInfo::SetWinTimes(0);
}

void PassRewards::OnGetFirstPassReward() {
    const int id = PlayerMatchInfo::ClothRewardID();
    if (id <= 0) return;
    const EventCenter& events = EventCenter::Instance();
    if (IsClothes(id)) {
        events.TriggerEvent(GameEventType::ClothesChange_AddClotheWithFrom, AddClothesWinodwFrom::Match, id);
    } else if (const auto row = StuffCfgManager::Instance().GetConfigByID(id)) {
        const RewardItem diamonds(ResourceType::Diamond, GetCurMagnification() * row->config1);
        diamonds.Receive();
        events.TriggerEvent(GameEventType::UICommon_ShowRewardWindow, std::vector{diamonds}, RewardShowType::FirstPass);
    } else {
        Console::Error("The first-pass reward {} is neither clothes nor a Stuff row, and is dropped", id);
    }
    // Cleared whichever branch ran, so a second event pays nothing until another reward is booked.
    PlayerMatchInfo::SetClothRewardID(-1);
    UserDataManager::Instance().SerializeMatchUserData();
}

void PassRewards::DrawFactor(int configID) {
    ForgetFactor();
    const auto row = GoldDoubleCfgManager::Instance().GetConfigByID(configID);
    if (!row || row->doubleTimes.size() != row->doubleRate.size()) return;

    // The rates are weights and need no fixed sum. With rates 50, 30 and 20, a draw of 60 leaves
    // 10 after the first and -20 after the second, so the second factor wins. Empty lists leave
    // the factor at 0.
    int draw = Random::Rules().Range(0, std::reduce(row->doubleRate.begin(), row->doubleRate.end()));
    for (size_t index = 0; index < row->doubleRate.size(); ++index) {
        draw -= row->doubleRate[index];
        if (draw >= 0) continue;
        resultCoinDoubleArry_ = row->doubleTimes;
        factor_ = row->doubleTimes[index];
        return;
    }
}

void PassRewards::OweFirst(int gold) {
    // The reset must come before the gold is added, or the sum of the previous pass would be
    // multiplied too.
    lastPass_ = {.canMultiply = true};
    OweGold(gold);
    ++PlayerMatchInfo::Owed().yurbel;
}

void PassRewards::OweGold(int amount) {
    lastPass_.gold += amount;
    PlayerMatchInfo::Owed().gold += amount;
}

std::optional<int> PassRewards::MultiplyGold(float times) {
    // The first call uses up the right to multiply, whatever it adds. 25 gold times 1.5 is cut to
    // 37, so 12 is added; a factor below 1 adds 0.
    if (!std::exchange(lastPass_.canMultiply, false)) return {};
    const int added = static_cast<int>(lastPass_.gold * std::max(1.0f, times)) - lastPass_.gold;
    OweGold(added);
    return added;
}

void PassRewards::PayOwed(ResourceType resource, int amount) {
    if (resource != ResourceType::Yurbel && resource != ResourceType::Gold) return;
    int& owed = resource == ResourceType::Gold ? PlayerMatchInfo::Owed().gold : PlayerMatchInfo::Owed().yurbel;
    // Capped at the debt, so a surplus flight, or a second call of `PayAllOwed`, pays nothing.
    amount = std::min(amount, owed);
    if (amount <= 0) return;
    owed -= amount;
    Raise(GameEventType::MainView_AddUserResource, resource, amount);
    UserDataManager::Instance().SerializeMatchUserData();
}

void PassRewards::PayAllOwed() {
    PayOwed(ResourceType::Yurbel, PlayerMatchInfo::Owed().yurbel);
    PayOwed(ResourceType::Gold, PlayerMatchInfo::Owed().gold);
}

}  // namespace Game
