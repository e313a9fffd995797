/*
 * Works out what the nursery gains by the clock: recovered seeds, the tree's diamonds and the rest
 * of a frenzy. WithServerTime hands a step to SynServerTime, and the step compares Now with an end
 * time or claim time kept in PlantDataInfo. An end time of 0 means that no clock is running.
 * SynRecoveryTime brings the three up to date together and tells the panel by events.
 */
#include <algorithm>

#include "core/defines/SysConfigDefine.h"
#include "core/services/FirebasePoint.h"
#include "core/types/RewardItem.h"
#include "net/SynServerTime.h"
#include "plant/PlantProxy.h"
#include "userdata/DailyRenewal.h"
#include "userdata/PlantDataInfo.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int MostSeeds = SysConfigDefine::PLANT_MAX_SEEDS_NUM;
constexpr int SeedSeconds = SysConfigDefine::PLANT_RECORVEY_SEEDS_STEP;

std::int64_t Now() {
    return SynServerTime::Instance().ServetTimeSec();
}

constexpr DailyRenewal Claims{DailyRenewal::Day::Servers, DailyRenewal::Saved::Last, &PlantDataInfo::LastReceiveTime,
                              &PlantDataInfo::SetLast2ReceiveTime};

/// From one time to another, within 0 and `most`: a device's clock can be set to anything.
int SecondsBetween(std::int64_t from, std::int64_t to, int most) {
    // Compared as 64-bit values before the cast, so a huge gap cannot overflow the int. With
    // `most` at 60, a gap of 30 gives 30, one of 400 gives 60 and one of -5 gives 0.
    return to <= from ? 0 : from < to - most ? most : static_cast<int>(to - from);
}

int SecondsToFill(int seeds) {
    return (MostSeeds - seeds) * SeedSeconds;
}

}  // namespace

void PlantProxy::WithServerTime(void (PlantProxy::*step)()) {
    SynServerTime::Instance().SynchronousServerTime(Bind(this, step));
}

void PlantProxy::SynRecoveryTime() {
    CountTreeDiamonds();
    Raise(Event::Plant_UpdateDiamondGenerateInfo, DiamondGenerateCount);
    SynSeedRecoverTime();
    SynFrenzyTime();
}

// The seeds. What is stored is the time at which the bag will be full.

void PlantProxy::SetSeeds(int count) {
    PlantSeedNum = std::clamp(count, 0, MostSeeds);
    PlantDataInfo::SetPlantSeedCount(PlantSeedNum);
}

void PlantProxy::OnUpdatePlantSeedNum() {
    SetSeeds(PlantSeedNum - 1);
    // If a clock is running, its end moves one step later for the seed just used; otherwise a new
    // one starts from the server's time.
    if (const std::int64_t full = PlantDataInfo::SeedNumRecoveryTime()) {
        PlantDataInfo::SetLastRecoveryTime(full + SeedSeconds);
    } else {
        WithServerTime(&PlantProxy::OnGetSeedRecoverTime);
    }
    Raise(Event::Plant_UpdatePlantSeedNum, PlantSeedNum);
}

void PlantProxy::OnGetSeedRecoverTime() {
    PlantDataInfo::SetLastRecoveryTime(Now() + SecondsToFill(PlantSeedNum));
    Raise(Event::Plant_UpdateSeedNumRecoverTime, SeedSeconds);
}

void PlantProxy::SynSeedRecoverTime() {
    if (const std::int64_t full = PlantDataInfo::SeedNumRecoveryTime()) {
        // A clock that was set back takes no seed away.
        const int left = SecondsBetween(Now(), full, SecondsToFill(PlantSeedNum));
        PlantDataInfo::SetLastRecoveryTime(left > 0 ? Now() + left : 0);
        // Rounds up, as a step that has begun still lacks its seed. If a step were 300 seconds,
        // 301 left would mean 2 seeds missing and the next one due in 1 second; 600 left would
        // also mean 2, with 300 to go.
        SetSeeds(MostSeeds - (left + SeedSeconds - 1) / SeedSeconds);
        if (left > 0) Raise(Event::Plant_UpdateSeedNumRecoverTime, (left - 1) % SeedSeconds + 1);
    } else if (PlantSeedNum != MostSeeds) {
        // The bag lacks seeds but has no end time, so the clock starts now.
        OnGetSeedRecoverTime();
    }
    Raise(Event::Plant_UpdatePlantSeedNum, PlantSeedNum);
}

void PlantProxy::OnRecoverAPlantSeed() {
    SetSeeds(PlantSeedNum + 1);
    // The stored end time already allows for this seed, so it is left alone until the bag is full.
    if (PlantSeedNum == MostSeeds) {
        PlantDataInfo::SetLastRecoveryTime(0);
    } else {
        Raise(Event::Plant_UpdateSeedNumRecoverTime, SeedSeconds);
    }
    Raise(Event::Plant_UpdatePlantSeedNum, PlantSeedNum);
}

// The golden tree.

void PlantProxy::CountTreeDiamonds() {
    const auto grown = static_cast<int>(std::min<int64_t>(Claims.SecondsSince(), _diamondGenerateMaxTime));
    // Whole steps count, so the division comes first: at 240 seconds and 2 diamonds, 500 seconds
    // give 2 steps and 4 diamonds. The check keeps a step of 0 from dividing by zero.
    DiamondGenerateCount = _diamondGenerateStep > 0 ? grown / _diamondGenerateStep * _diamondGenerateNumUnit : 0;
}

// A tree that has been claimed under a wrong clock grows again from now on, and not only from the next visit.
void PlantProxy::OnServerTime() {
    if (PlantDataInfo::LastReceiveTime() != 0) Claims.SecondsSince();
}

// The diamonds are saved as they are booked, so the claim is saved with them, or a kill would pay it twice.
void PlantProxy::SynReceiveDiamondTime() {
    CountTreeDiamonds();
    FirebasePoint::GetTreeCoins(DiamondGenerateCount);
    PlantDataInfo::SetLast2ReceiveTime(Now());
    UserDataManager::Instance().SerializePlantData();
    ReceiveReward();
    // ReceiveReward has set the count to 0 by now, so listeners are told that nothing is left on
    // the tree.
    Raise(Event::Plant_UpdateDiamondGenerateInfo, DiamondGenerateCount);
}

void PlantProxy::ReceiveReward() {
    if (DiamondGenerateCount == 0) return;
    const RewardItem diamonds(ResourceType::Diamond, std::exchange(DiamondGenerateCount, 0));
    diamonds.Receive();
    Raise(Event::UICommon_ShowRewardWindow, {diamonds}, RewardShowType::Normal);
}

// The frenzy.

void PlantProxy::OnFrenzyADComplete(ADType type, int parameter) {
    if (type != ADType::PlantFrenzy || parameter != static_cast<int>(ResourceType::Diamond) || BFrenzyModle()) return;
    Raise(Event::Plant_SwitchPlantModel, PlantModel::Frenzy);
}

void PlantProxy::OnSwitchPlantModel(PlantModel mode) {
    // Switching to the present mode does nothing, so a running frenzy is not started afresh.
    if (std::exchange(Model, mode) == mode) return;
    BFrenzyModle() ? WithServerTime(&PlantProxy::StartFrenzyClock) : PlantDataInfo::SetFrenzyEndTime(0);
}

void PlantProxy::StartFrenzyClock() {
    PlantDataInfo::SetFrenzyEndTime(Now() + FRENZY_DURING);
    UserDataManager::Instance().SerializePlantData();
    Raise(Event::Plant_UpdatePlantModelInfo, Model, FRENZY_DURING);
}

void PlantProxy::SynFrenzyTime() {
    if (PlantDataInfo::FrenzyEndTime() == 0) return;
    const int left = SecondsBetween(Now(), PlantDataInfo::FrenzyEndTime(), FRENZY_DURING);
    // Set directly, since OnSwitchPlantModel would grant a full FRENZY_DURING again instead of the
    // time left.
    Model = left > 0 ? PlantModel::Frenzy : PlantModel::Normal;
    PlantDataInfo::SetFrenzyEndTime(left > 0 ? Now() + left : 0);
    if (left > 0) Raise(Event::Plant_UpdatePlantModelInfo, Model, left);
}

}  // namespace Game
