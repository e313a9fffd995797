/*
 * Runs the rules above the board for one level: it loads the level file, counts steps, targets and
 * coins, and settles a pass, a fail or an exit. LoadCurrentLevel or SetLevel has to come before
 * the enter event, which copies the step limit and the targets into the running counts. Pieces
 * arrive through OnAddCollectionItem, the rest through game events, and the new numbers go out as
 * events again. The last target leads into Pass within the same call. A restart or an exit clears
 * attempt_, while rewards_ holds what is still owed and is paid separately.
 */
#include "match/MatchProxy.h"

#include <algorithm>

#include "config/MatchTables.h"
#include "core/GameLoopEvents.h"
#include "core/audio/AudioManager.h"
#include "core/module/Facade.h"
#include "core/resources/AssetBundleManager.h"
#include "core/resources/ResourceManager.h"
#include "core/services/FirebasePoint.h"
#include "engine/base/Console.h"
#include "engine/services/Reporting.h"
#include "engine/text/ParseInteger.h"
#include "formats/LevelData.h"
#include "match/LevelStage.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchContext.h"
#include "match/level/LevelTuning.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

using Event = GameEventType;

// Rows of the GoldDouble table.
constexpr int PlainPass = 8020001;
constexpr int OnLastStep = 8020002;
constexpr int WithBombs = 8020003;
constexpr int WithBoosters = 8020004;
constexpr int WithBoughtSteps = 8020005;
constexpr int WithoutLimit = 8020008;
constexpr int AfterFailuresType = 2;

// Both ends belong to the range. Pass uses it to keep such ids out of the package items.
bool IsInResourceRange(int id) {
    return 1010000 <= id && id <= 1019999;
}

std::string JoinCounts(const MatchProxy::Targets& targets) {
    std::vector<int> counts;
    for (const auto& [id, count] : targets) counts.push_back(count);
    // Exactly three counts go out: targets of 20 and 15 give 20, 15 and 0, and a fourth target
    // would be dropped.
    counts.resize(3);
    return FirebasePoint::NumberConnectWithUnderLine(counts);
}

}  // namespace

// level_ is filled with an empty LevelData at once, so the getters can dereference it before the
// first load.
MatchProxy::MatchProxy() : Proxy(NAME), level_(std::make_unique<LevelData>()), rewards_(MakeOwn<PassRewards>(*this)) {}

// Defined here because the header only declares LevelData, and the unique_ptr needs the complete
// type to delete it.
MatchProxy::~MatchProxy() = default;

Ref<MatchProxy> MatchProxy::Find() {
    return MediatorFacadeHelper::GetProxy<MatchProxy>(NAME);
}

void MatchProxy::OnRegister() {
    // Generic, since the handlers take different parameters. Whatever goes through it ends up in
    // subscriptions_, which OnRemove clears in one call.
    const auto hear = [this](auto event, auto handler) { subscriptions_.Add(event, Bind(this, handler)); };
    hear(Event::Match_ExitCurrentInstance, &MatchProxy::OnExitCurrentInstance);
    hear(Event::Match_EnterCurrentInstance, &MatchProxy::OnEnterCurrentInstance);
    hear(Event::Match_RestartCurrentInstance, &MatchProxy::OnRestartCurrentInstance);
    hear(Event::Match_DeleteStepsLimit, &MatchProxy::OnDeleteStepsLimit);
    hear(Event::Match_AddInstanceCoin, &MatchProxy::OnAddInstanceCoin);
    hear(Event::Match_UseHelpfulPropItem, &MatchProxy::OnUseHelpfulPropItem);
    hear(Event::Match_MultipleCoinAfterAD, &MatchProxy::OnMultipleCoinAfterAD);
    hear(Event::Match_ResetInstanceEnterSign, &MatchProxy::OnResetInstanceEnterSign);
    hear(Event::Match_FailedToPassTheInstance, &MatchProxy::OnFailedToPassTheInstance);
    hear(Event::Match_AddInstanceMagicPoint, &MatchProxy::OnAddInstanceMagicPoint);
    hear(Event::Match_AddInstanceStepAmount, &MatchProxy::OnAddInstanceStepAmount);
    hear(Event::Match_SaveSelectedBombProp, &MatchProxy::OnSaveSelectedBombProp);
    rewards_->Listen(subscriptions_);
    // This one is not held by subscriptions_, so OnRemove has to take it off by itself, with the
    // same object and method.
    GameLoopEvents::OnAppPause().Add(Bind(this, &MatchProxy::OnAppPaused));
}

void MatchProxy::OnRemove() {
    subscriptions_.RemoveAll();
    GameLoopEvents::OnAppPause().Remove(Bind(this, &MatchProxy::OnAppPaused));
}

bool MatchProxy::LoadCurrentLevel() {
    const int levelId = PlayerMatchInfo::CurrentLevelId();
    // Only the id is compared: after a pass the stored level id moves on, differs from
    // currentLevelId_, and the next call reads the new file.
    if (levelId == currentLevelId_) return true;

    // The file number comes from the new id, not from LevelFileNumber(), which still answers for
    // the level loaded before.
    const std::string path = LevelFilePath(Game::LevelFileNumber(levelId, MatchBaseType()));
    const bool exists = AssetBundleManager::Instance().HasAsset(path);
    const auto file = exists ? ResourceManager::Instance().LoadResource<BytesAsset>(path) : nullptr;
    if (!file) {
        Console::Error("There is no level {}", path);
        return false;
    }
    const auto level = ReadLevel(file->Bytes());
    // Released before the result is checked, so a file that cannot be read is given back too. Both
    // failures leave the earlier level and its id in place, and a later call tries again.
    ResourceManager::Instance().ReleaseResource(file);
    if (!level) {
        Console::Error("Cannot read the level {}: {}", path, level.error);
        return false;
    }
    SetLevel(levelId, *level);
    return true;
}

// Fills the existing LevelData instead of replacing it, so references handed out by the getters
// now show the new level. The running counts stay as they were until the enter event.
void MatchProxy::SetLevel(int levelId, const LevelData& level) {
    currentLevelId_ = levelId;
    *level_ = level;
    originalCollectionDict_.clear();
    for (const auto& [key, count] : level.TargetCollectionDict) {
        // Target keys are text in the level data. One that is no integer is left out, and so never
        // has to be collected.
        if (const auto id = ParseInteger(key)) originalCollectionDict_[*id] = count;
    }
    // The first-pass reward belongs to the level that was loaded before.
    rewards_->ForgetFirstPassReward();
}

MatchBaseType MatchProxy::MatchBaseType() const {
    return Game::MatchBaseType::Main;
}

int MatchProxy::LevelFileNumber() const {
    return Game::LevelFileNumber(currentLevelId_, MatchBaseType());
}

int MatchProxy::MatchInstanceMaxSteps() const {
    return level_->StepLimit;
}

const std::vector<int>& MatchProxy::MatchInstanceGridDatas() const {
    return level_->GridDatas;
}

const std::vector<int>& MatchProxy::MatchInstanceGrassDatas() const {
    return level_->GrassDatas;
}

const std::vector<int>& MatchProxy::MatchInstanceElementDatas() const {
    return level_->ElementDatas;
}

const std::vector<int>& MatchProxy::MatchInstanceObstacleDatas() const {
    return level_->ObstacleDatas;
}

const OrderedMap<std::string, int>& MatchProxy::ElementRandomWeightDict() const {
    return level_->FillElementWeightDict;
}

int MatchProxy::GetTargetTotalCollectionAmount(int targetElementID) const {
    const int* count = originalCollectionDict_.TryGet(targetElementID);
    return count ? *count : 0;
}

std::vector<int> MatchProxy::GetUncollectedTargetElements() const {
    std::vector<int> ids;
    for (const auto& [id, left] : currentCollectionDict_) {
        if (left > 0) ids.push_back(id);
    }
    return ids;
}

bool MatchProxy::IsDownTo(int steps) const {
    // Without a limit the steps left stay at 0 on entering, which would count as down to any
    // number, so the limit is asked for first.
    return MatchInstanceMaxSteps() > 0 && !attempt_.IsPassCurrentInstance && currentLeftSteps_ <= steps;
}

// Starts the counting from the loaded level. It does not clear attempt_; that has been done by the
// restart or exit before it.
void MatchProxy::OnEnterCurrentInstance() {
    isCounting_ = true;
    rewards_->ForgetLastPass();
    currentLeftSteps_ = MatchInstanceMaxSteps();
    currentCollectionDict_ = originalCollectionDict_;
    PlayerMatchInfo::SetInstanceEnteredState(true);
    PlayerMatchInfo::AddEnteredInstanceID(currentLevelId_);
}

void MatchProxy::OnDeleteStepsLimit() {
    if (!isCounting_ || MatchInstanceMaxSteps() == 0) return;
    // Steps are still counted down and shown after a pass, but the warnings and the pause below
    // are for a level that is still open.
    currentLeftSteps_ = std::max(currentLeftSteps_ - 1, 0);
    Raise(Event::Match_UpdateNewLeftSteps, currentLeftSteps_);
    if (attempt_.IsPassCurrentInstance) return;

    MatchContext::Instance().SetChangeNailsStateSign();
    if (currentLeftSteps_ == 0) {
        // Running out only pauses. The attempt goes on if steps are added, and counts as failed
        // only when Match_FailedToPassTheInstance arrives.
        MatchOperationController::Instance().GamePause();
    } else if (currentLeftSteps_ <= FewSteps) {
        Raise(Event::Match_ShowStepLimitParticle, true);
        Raise(Event::Match_PlayYurbelImmortalAnim, ImmortalAnimState::StepLimit);
    }
}

// Books the purchase for the report and the reward factor, then sets the warning by the new count.
// From 0 left, 5 more steps make 5, which is still few, so the StepLimit animation plays; from 3
// left they make 8, and the warning goes away.
void MatchProxy::OnAddInstanceStepAmount(int step, bool /*bADBought*/) {
    if (!isCounting_) return;
    ++attempt_.BuyStepTimes;
    attempt_.BuyStepTotalAmount += step;
    currentLeftSteps_ += step;
    if (currentLeftSteps_ > FewSteps) {
        Raise(Event::Match_ShowStepLimitParticle, false);
        Raise(Event::Match_PlayYurbelImmortalAnim, ImmortalAnimState::StepOver);
    } else if (currentLeftSteps_ > 0) {
        Raise(Event::Match_PlayYurbelImmortalAnim, ImmortalAnimState::StepLimit);
    }
    Raise(Event::Match_UpdateNewLeftSteps, currentLeftSteps_);
}

void MatchProxy::OnAddInstanceCoin(int coinNum) {
    if (!isCounting_ || coinNum <= 0) return;
    attempt_.GetTotalGoldReward += coinNum;
    // Pass has already handed the total so far to rewards_, so coins that come later must be added
    // to the debt one by one.
    if (attempt_.IsPassCurrentInstance) rewards_->OweGold(coinNum);
    Raise(Event::Match_UpdateInstanceCoin, attempt_.GetTotalGoldReward);
}

void MatchProxy::OnAddInstanceMagicPoint(int amount) {
    if (!isCounting_ || amount <= 0) return;
    const int sum = attempt_._currentMagicPoint + amount;
    // A full meter carries the rest over: 90 points and 25 more make 115, so 15 are kept. The
    // event still gets 115, from which a listener can tell that the meter was filled.
    attempt_._currentMagicPoint = sum >= FullMeter ? sum - FullMeter : sum;
    Raise(Event::Match_UpdateInstanceMagicPoint, sum);
}

void MatchProxy::OnUseHelpfulPropItem(int helpfulPropID) {
    ++attempt_._usedHelpfulPropDict[helpfulPropID];
}

void MatchProxy::OnSaveSelectedBombProp(const std::vector<int>& selectedBombProps, bool bGuideUse) {
    _selectedBombPropItems = selectedBombProps;
    isUserPropWithGuide_ = bGuideUse;
}

// Takes pieces off a target. Ids that are no target, and pieces that come after the pass or while
// nothing is counted, change nothing.
void MatchProxy::OnAddCollectionItem(int collectionId, int collectionCount) {
    const auto target = currentCollectionDict_.find(collectionId);
    if (!isCounting_ || attempt_.IsPassCurrentInstance || target == currentCollectionDict_.end()) return;

    // Clamped, because one call can bring more than is missing: 2 left and 3 collected give 0.
    const int left = target->second = std::max(target->second - collectionCount, 0);
    if (left > 0) {
        const auto& sounds = AudioRes::MatchTargetCollect;
        // The target's place in the order picks the sound, wrapping round: with three sounds the
        // fourth target, at index 3, plays the first one again. A target that has just been
        // finished plays none here.
        AudioManager::Instance().Play(sounds[std::distance(currentCollectionDict_.begin(), target) % sounds.size()]);
    }
    Raise(Event::Match_UpdateTargetLeft, collectionId, left);
    if (GetUncollectedTargetElements().empty()) Pass();
}

// Everything is booked within this frame, so the save holds all of the pass or nothing of it.
void MatchProxy::Pass() {
    // Set before anything is raised, so that coins added from here on are owed as well and further
    // pieces cannot start a second pass.
    attempt_.IsPassCurrentInstance = true;
    attempt_.GetTotalGoldReward += LevelTuning::PassGold();
    rewards_->OweFirst(attempt_.GetTotalGoldReward);
    PlayerMatchInfo::SetInstanceEnteredState(false);

    for (const auto& [key, count] : level_->MatchRewardDict) {
        // A key that is no number becomes 0 and is skipped, like the ids in the resource range.
        const int id = ParseInteger(key).value_or(0);
        if (id > 0 && !IsInResourceRange(id)) Raise(Event::User_AddPackageItem, id, count);
    }
    rewards_->BookFirstPassReward();
    RTCount onePass;
    onePass.Count = 1;
    Raise(Event::Task_RoomTaskProgressUpdate, RoomTaskType::Pass, onePass);
    // The row depends on FailedTimes, so it is drawn before the next line clears that count.
    rewards_->DrawFactor(FactorRow());
    FailedTimes = 0;
    GotoNextMatchInstance();

    // A passed level can no longer be given up.
    Raise(Event::Match_CloseMatchExitMediator);
    Raise(Event::Match_CloseMatchBuyStepsMediator);
    MatchOperationController::Instance().GameOver();
    // The report reads attempt_, the steps and the targets, all of which still describe the level
    // just passed.
    LogFirebaseOnMatch(Outcome::Win);
}

// Moves only the player's stored level on. currentLevelId_ and the level data stay with the passed
// level until the next load.
void MatchProxy::GotoNextMatchInstance() {
    PlayerMatchInfo::SetInstanceLevelID(currentLevelId_ + 1);
    const std::string level = std::to_string(PlayerMatchInfo::CurrentLevelId());
    FirebasePoint::PlayerUpdateMatchLevel(level);
    Service<Social>().LogEvent(Social::LevelReachedEvent, 0, {{"Level", level}});
}

// The row of the GoldDouble table for this pass.
int MatchProxy::FactorRow() const {
    // Has to come first: without a limit the steps left are never counted, and the last line would
    // take the 0 for a pass on the last step.
    if (MatchInstanceMaxSteps() == 0) return WithoutLimit;

    const auto& rows = GoldDoubleCfgManager::Instance().TableDataDict();
    // Searched from the back, so the last row that fits wins. If such rows ask for 3 and then 5
    // failures, 6 failures take the row for 5, while 4 failures skip it and take the row for 3.
    const auto afterFailures = std::find_if(rows.rbegin(), rows.rend(), [this](const auto& entry) {
        return entry.second->type == AfterFailuresType && entry.second->paramNum <= FailedTimes;
    });
    if (afterFailures != rows.rend()) return afterFailures->first;

    // From here the first match decides: a pass with both bought steps and boosters gets the row
    // for bought steps.
    if (attempt_.BuyStepTimes > 0) return WithBoughtSteps;
    if (!attempt_._usedHelpfulPropDict.empty()) return WithBoosters;
    if (!_selectedBombPropItems.empty()) return WithBombs;
    return currentLeftSteps_ <= 0 ? OnLastStep : PlainPass;
}

// An ad can end at any time, also when the coins have flown or the level has been left.
void MatchProxy::OnMultipleCoinAfterAD(float multipleTimes) {
    // Gives nothing when there was nothing to multiply, and then neither the total nor the save is
    // touched.
    const auto added = rewards_->MultiplyGold(multipleTimes);
    if (!added) return;
    if (attempt_.IsPassCurrentInstance) {
        attempt_.GetTotalGoldReward += *added;
    } else {
        // The attempt has been reset, so its total is no longer the right place. The added gold is
        // paid out now.
        rewards_->PayAllOwed();
    }
    UserDataManager::Instance().SerializeMatchUserData();
}

// The power has been paid by now; with the sign still set, the next start would take another.
void MatchProxy::OnFailedToPassTheInstance() {
    // From here on pieces, steps and coins are ignored, but attempt_ is kept, since the report
    // below reads it. FailedTimes outlives restarts and exits; only a pass clears it.
    isCounting_ = false;
    ++FailedTimes;
    PlayerMatchInfo::SetInstanceEnteredState(false);
    MatchOperationController::Instance().GameOver();
    LogFirebaseOnMatch(Outcome::Fail);
}

void MatchProxy::OnRestartCurrentInstance() {
    ResetAttempt(/*isRestarted=*/true);
}

void MatchProxy::OnExitCurrentInstance(bool bMidway) {
    // Must stay ahead of the clearing below, which would empty the report. A pass and a fail log
    // themselves, so only leaving midway is logged here.
    if (bMidway) LogFirebaseOnMatch(Outcome::Quit);
    isCounting_ = false;
    _selectedBombPropItems.clear();
    isUserPropWithGuide_ = false;
    rewards_->ForgetFirstPassReward();
    ResetAttempt(/*isRestarted=*/false);
    rewards_->PayAllOwed();
}

void MatchProxy::ResetAttempt(bool isRestarted) {
    // Fields that are not named fall back to their defaults. Steps and targets are not part of it;
    // the enter event sets those.
    attempt_ = {.IsRestarted = isRestarted};
    rewards_->ForgetFactor();
    Raise(Event::Match_UpdateInstanceMagicPoint, 0);
}

void MatchProxy::OnResetInstanceEnterSign() {
    PlayerMatchInfo::SetInstanceEnteredState(false);
    UserDataManager::Instance().SerializeMatchUserData();
}

void MatchProxy::OnAppPaused(bool paused) {
    if (!paused) return;
    // A paused app may be ended by the system without coming back, so what is owed is paid now.
    rewards_->PayAllOwed();
    LevelStage::ReportPieces();
}

// Gathers the numbers for all three outcomes. Bombs are reported as 1 or 0 for chosen or not,
// boosters as how often they were used, both in the order of LevelTuning, so a place in the list
// always means the same item.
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

void MatchProxy::LogFirebaseOnMatch(Outcome state) const {
    switch (state) {
        case Outcome::Quit: return FirebasePoint::LogEventMatchQuit(Report());
        case Outcome::Fail: return FirebasePoint::LogEventMatchFail(Report());
        case Outcome::Win: return FirebasePoint::LogEventMatchWin(Report());
    }
}

}  // namespace Game
