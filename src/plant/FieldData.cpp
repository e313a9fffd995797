/*
 * Keeps one field's lock and crop in step with the stored plant data. The constructor works out
 * the lock from the Land row and the player's level without storing it; FieldUnlock opens the
 * field later and does store it. Planting, merging and clearing share SetLevel, which stores the
 * level before it raises the event, so listeners find both in agreement.
 */
#include "plant/FieldData.h"

#include "config/FurnishTables.h"
#include "core/events/EventCenter.h"
#include "core/services/FirebasePoint.h"
#include "userdata/PlantDataInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {
namespace {

// The Land table's `unlockType`; with any other a field never opens.
constexpr int OpenFromTheStart = 0, OpensAtLevel = 1;

}  // namespace

FieldData::FieldData(int id, int level) : Id(id), Level(level), _config(LandCfgManager::Instance().GetConfigByID(id)) {
    Unlock = (_config && _config->unlockType == OpenFromTheStart) || OpensAt(PlayerMatchInfo::CurrentLevelId());
}

bool FieldData::OpensAt(int matchLevel) const {
    return _config && _config->unlockType == OpensAtLevel && matchLevel >= _config->unlockNum;
}

int FieldData::GetUnlockMatchLevel() const {
    return _config && _config->unlockType == OpensAtLevel ? _config->unlockNum : 0;
}

void FieldData::FieldUnlock(int matchLevel) {
    if (Unlock || !OpensAt(matchLevel)) return;
    Unlock = true;
    PlantDataInfo::UnlockAField(Id);
}

void FieldData::Harvest() {
    // Level doubles as the Seed table's id, so the reward has to be looked up before SetIdle sets
    // it to 0.
    if (const auto seed = SeedCfgManager::Instance().GetConfigByID(Level)) {
        FirebasePoint::GetMergeCoins(seed->rewardNum);
        PlayerResourceInfo::AddResource(ResourceType::Diamond, seed->rewardNum);
    }
    SetIdle();
}

void FieldData::SetLevel(int level, FieldInfoUpdateType type) {
    Level = level;
    PlantDataInfo::FieldPlantCrop(Id, level);
    Raise(GameEventType::Plant_FieldInfoUpdate, Id, type);
}

}  // namespace Game
