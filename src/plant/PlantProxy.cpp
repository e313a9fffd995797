/*
 * Carries out the nursery's rules in answer to events. Plant_InitPlantData loads the stored
 * fields, seeds and plant level, and has to come first, as the other handlers find no field before
 * it. Planting, merging and harvesting then go through FieldData, which writes to PlantDataInfo.
 * Unlocking fields also settles the plant level, which caps merges and decides when a crop is
 * harvested.
 */
#include "plant/PlantProxy.h"

#include <algorithm>

#include "config/FurnishTables.h"
#include "core/defines/SysConfigDefine.h"
#include "core/module/Facade.h"
#include "userdata/PlantDataInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr struct {
    int field, level;
} BeginnerCrops[] = {{2, 1}, {8, 2}};

}  // namespace

Ref<PlantProxy> PlantProxy::Find() {
    return MediatorFacadeHelper::GetProxy<PlantProxy>(NAME);
}

void PlantProxy::OnRegister() {
    const auto hear = [this](auto event, auto handler) { subscriptions_.Add(event, Bind(this, handler)); };
    hear(Event::Plant_InitPlantData, &PlantProxy::InitFieldData);
    hear(Event::Plant_UnlockAField, &PlantProxy::OnFieldUnlock);
    hear(Event::Plant_FiledPlantCrop, &PlantProxy::OnFieldPlantACrop);
    hear(Event::Plant_PlantToHarvest, &PlantProxy::OnFieldCropHarvest);
    hear(Event::Plant_FieldCropCompound, &PlantProxy::OnFieldCropCompound);
    hear(Event::Plant_GetSeedRecoverTime, &PlantProxy::OnGetSeedNumRecoverTime);
    hear(Event::Plant_OnRecoverAPlantSeed, &PlantProxy::OnRecoverAPlantSeed);
    hear(Event::Plant_ReceiveDiamond, &PlantProxy::OnReceiveDiamondHandle);
    hear(Event::Plant_SwitchPlantModel, &PlantProxy::OnSwitchPlantModel);
    hear(Event::Ad_OnADPlayComplete, &PlantProxy::OnFrenzyADComplete);
    hear(Event::GameraControl_SynServerTimeComplete, &PlantProxy::OnServerTime);
}

std::shared_ptr<FieldData> PlantProxy::FindField(int id) const {
    const auto field = std::ranges::find(FieldDatas, id, &FieldData::Id);
    return field == FieldDatas.end() ? nullptr : *field;
}

void PlantProxy::InitFieldData() {
    Model = PlantModel::Normal;
    FieldDatas.clear();
    // Defaults are written to PlantDataInfo first, because the lines below read from there in
    // either case.
    if (PlantDataInfo::PlantLevel() == 0 || PlantDataInfo::Fields().empty()) InitPlantSysData();
    PlantLevel = PlantDataInfo::PlantLevel();
    SetSeeds(PlantDataInfo::PlantSeedCount());
    for (const Field& field : PlantDataInfo::Fields()) {
        // The stored Unlock is not passed on: the constructor works it out again from the table
        // and the player's level.
        FieldDatas.push_back(std::make_shared<FieldData>(field.Id, field.Level));
    }
    InitGoldenTreeData();
}

void PlantProxy::InitPlantSysData() {
    std::vector<Field> fields;
    for (const auto& [id, land] : LandCfgManager::Instance().TableDataDict()) {
        // A throwaway empty field answers whether this land is open at the player's present level.
        fields.push_back({.Id = id, .Unlock = FieldData(id, 0).Unlock});
    }
    PlantDataInfo::SetAllFields(std::move(fields));
    PlantDataInfo::SetPlantLevel(PLANT_MIN_LEVEL);
    PlantDataInfo::SetPlantSeedCount(SysConfigDefine::PLANT_MAX_SEEDS_NUM);
    UserDataManager::Instance().SerializePlantData();
}

// The tree keeps these numbers until the game is entered again, even if the plant level rises.
void PlantProxy::InitGoldenTreeData() {
    for (const auto& [id, tree] : GoldenTreeCfgManager::Instance().TableDataDict()) {
        if (tree->needLevel != PlantLevel) continue;
        _diamondGenerateStep = tree->rewardTime;
        _diamondGenerateNumUnit = tree->rewardNum;
        _diamondGenerateMaxTime = tree->limitTime;
        return;
    }
}

void PlantProxy::OnFieldUnlock() {
    if (FieldDatas.empty()) return;  // the stored plant level has not been read yet
    bool hadLockedField = false;
    for (const auto& field : FieldDatas) {
        if (field->Unlock) continue;
        hadLockedField = true;
        field->FieldUnlock(PlayerMatchInfo::CurrentLevelId());
        // Raised for a field that stays locked as well, so its view hears of the check either way.
        Raise(Event::Plant_FieldInfoUpdate, field->Id, FieldInfoUpdateType::SetIdle);
    }
    CheckPlantLevelUpdate();
    if (hadLockedField) UserDataManager::Instance().SerializePlantData();
}

void PlantProxy::CheckPlantLevelUpdate() {
    const auto openFields = std::ranges::count(FieldDatas, true, &FieldData::Unlock);
    const auto& rows = LandLevelCfgManager::Instance().TableDataDict();
    // Takes the first row with room for the open fields: with rows for 6 and 9, say, 7 open fields
    // choose the one for 9. Past the last row, or on a row no higher than PLANT_MIN_LEVEL, the
    // plant level stays as it is.
    const auto row = std::ranges::find_if(rows, [&](const auto& entry) { return entry.second->landNum >= openFields; });
    if (row != rows.end() && row->second->landLevel > PLANT_MIN_LEVEL) {
        // The |= keeps a notice that has not been shown yet when a later check finds no change.
        CanShowLevelUpTips |= row->second->landLevel != PlantLevel;
        PlantLevel = row->second->landLevel;
    }
    PlantDataInfo::SetPlantLevel(PlantLevel);
}

void PlantProxy::ShowLevelUpTips() {
    // Cleared as it is read, so a second call raises nothing.
    if (std::exchange(CanShowLevelUpTips, false))
        Raise(Event::Plant_ShowFieldLvIntroWindow, PlantTipsType::LevelUpTips);
}

void PlantProxy::ShowBeginnnerTurtoialPlant() {
    for (const auto [id, level] : BeginnerCrops) {
        if (const auto field = FindField(id)) field->PlantCrop(level);
    }
}

void PlantProxy::OnFieldPlantACrop(int level) {
    const auto field = std::ranges::find_if(FieldDatas, &FieldData::BIdleState);
    if (field == FieldDatas.end()) return;
    (*field)->PlantCrop(level);
    // Planting during a frenzy costs no seed.
    if (!BFrenzyModle()) OnUpdatePlantSeedNum();
}

void PlantProxy::OnFieldCropCompound(int source, int target) {
    const auto from = FindField(source), to = FindField(target);
    const auto holdsCrop = [](const auto& field) { return field && field->Unlock && field->Level > 0; };
    // Both crops must be of one level below PlantLevel, on two different open fields. At plant
    // level 3, two crops of level 2 become one of level 3, for which the harvest event is raised;
    // two of level 3 are refused.
    const bool merges =
        holdsCrop(from) && holdsCrop(to) && from != to && from->Level == to->Level && to->Level < PlantLevel;
    if (merges) {
        from->SetIdle();
        to->UpdateLevel();
        if (to->Level == PlantLevel) Raise(Event::Plant_PlantToHarvest, target);
    }
    // A refusal is announced too, because FieldBed ends its drag on this event.
    Raise(Event::Plant_UpdateFieldCropCompoundInfo, merges);
}

void PlantProxy::OnFieldCropHarvest(int fieldId) {
    const auto field = FindField(fieldId);
    // A repeated request finds the field empty and pays nothing, as Harvest sets its level to 0.
    if (!field || field->Level != PlantLevel) return;
    field->Harvest();
    UserDataManager::Instance().SerializePlantData();
}

}  // namespace Game
