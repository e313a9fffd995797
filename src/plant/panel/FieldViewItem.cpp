/*
 * Draws one field of the bed from a shared record and plays the effects of sowing, merging and
 * harvest. SetData keeps the record, and InitComplete paints from it, so it needs one to be there.
 * Later changes come through FieldShowUpdate, which repaints first and then picks an effect by the
 * kind of change. The record has to hold its new state before that call, since the crop, the lock
 * and the choice of harvest are read from it.
 */
#include "plant/panel/FieldViewItem.h"

#include "config/FurnishTables.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysPathDefine.h"
#include "core/events/EventCenter.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/LentEffect.h"
#include "engine/ui/Ui.h"
#include "plant/PlantPackage.h"

namespace Game {
namespace {

constexpr int OpensAtLevelTip = 7010268;
constexpr int FieldsInARow = 6;

constexpr const char* PlantingEffect = "CJ_tudi_tx";
constexpr const char* LevelUpEffect = "CJ_CombineGlow_new";
constexpr const char* HarvestEffect = "CJ_CombineGlow_gain";

}  // namespace

void FieldViewItem::GetUIElement() {
    SetFieldLight(false);
    _viewItem->OnClick().Set(Bind(this, &FieldViewItem::OnFiledViewItemClick));
}

void FieldViewItem::SetData(int id, std::shared_ptr<const FieldData> data, int plantLevel) {
    id_ = id;
    _data = std::move(data);
    _plantLevel = plantLevel;
    if (_data) SetDataComplete();
}

void FieldViewItem::InitComplete() {
    _viewItem->GetController("m_type")->SetPage(CheckDarkLand(id_) ? 1 : 0);
    ShowPlantInfo();
}

bool FieldViewItem::CheckDarkLand(int id) {
    // Ids count from 1, so one is taken off before row and column are split. The sum of both
    // alternates like a chessboard: field 1 gives 0 + 0 and is dark, field 2 gives 0 + 1 and is
    // light, and field 7, below field 1, gives 1 + 0 and is light too.
    return ((id - 1) / FieldsInARow + (id - 1) % FieldsInARow) % 2 == 0;
}

void FieldViewItem::ShowPlantInfo() {
    _viewItem->GetController("lock_state")->SetPage(_data->Unlock ? 1 : 0);
    SetFruitVisible(true);
    Child<UI::Loader>("m_fruit")->SetAddress(CropIcon(Level()));
    Child<UI::Text>("m_level")->SetText(CropName(Level()));
}

void FieldViewItem::SetFruitVisible(bool visible) {
    // A locked field counts as level 0, so it shows no fruit even when asked to.
    _viewItem->GetController("state")->SetPage(visible && Level() > 0 ? 1 : 0);
}

void FieldViewItem::SetFieldLight(bool on) {
    Child("m_light")->SetVisible(on);
}

void FieldViewItem::FieldShowUpdate(FieldInfoUpdateType type) {
    if (!_data) return;
    ShowPlantInfo();
    if (type == FieldInfoUpdateType::SetIdle) return;

    const int front = _viewItem->ChildCount() - 1;
    if (type == FieldInfoUpdateType::Compound) {
        AudioManager::Instance().Play(AudioRes::PlantCompound);
        SetFieldLight(false);
        // With a plant level of 8, a merge that leaves level 8 is harvested, while one that leaves
        // 7 goes on to the level-up effect below.
        if (Level() == _plantLevel) {
            ShowHarvest();
            return ShowEffect(HarvestEffect, front);
        }
    }
    UI::Play(_viewItem->GetTransition("m_show"));
    type == FieldInfoUpdateType::Plant ? ShowEffect(PlantingEffect, 1) : ShowEffect(LevelUpEffect, front);
}

// The field is empty again at once, so a picture of the ripe crop rises from it, with what it has paid.
void FieldViewItem::ShowHarvest() {
    const auto seed = SeedCfgManager::Instance().GetConfigByID(Level());
    Child<UI::Loader>("ripe")->SetAddress(CropIcon(Level()));
    Child<UI::Text>("gain")->Format(seed ? seed->rewardNum : 0);
    UI::Play(_viewItem->GetTransition("harvest"));
}

void FieldViewItem::ShowEffect(const char* name, int childIndex) {
    const Ref<UI::Component> bed = _viewItem->Parent();
    bed->SetChildIndex(_viewItem, bed->ChildCount() - 1);  // it reaches over the neighbours
    const auto holder = Child<UI::Graph>("m_effetHolder");
    // Index 1 keeps the sowing effect low among the field's children; the other effects pass the
    // last index and lie in front.
    _viewItem->SetChildIndex(holder, childIndex);
    ShowLentEffect(Format(SysPathDefine::PLANT_TEMPLETE_PATH, name), holder, /*destoryCache=*/true);
}

void FieldViewItem::OnFiledViewItemClick() const {
    // An open field ignores the press; a locked one tells at which level it opens.
    if (!_data || _data->Unlock) return;
    Raise(GameEventType::UICommon_ShowMiddleAlertTip,
          Format(CommonMethods::ClientString(OpensAtLevelTip), _data->GetUnlockMatchLevel()));
}

}  // namespace Game
