/*
 * Fills one look's row from its config: icon, cost, and the page that tells an owned look from a
 * locked one. An id without a config stops in SetData, before SetDataComplete.
 */
#include "furnish/options/FurnishOptionItemView.h"

#include "config/FurnishTables.h"
#include "engine/ui/Loader.h"
#include "engine/ui/Text.h"
#include "furnish/FurnishPackage.h"
#include "userdata/PlayerFurnishInfo.h"

namespace Game {

void FurnishOptionItemView::SetData(int id) {
    _itemId = id;
    _config = FurnitureChooseCfgManager::Instance().GetConfigByID(id);
    if (!_config) return;
    ItemType = static_cast<FurnitureItemType>(_config->type);
    CostType = static_cast<ResourceType>(_config->costType);
    CostNum = _config->num;
    SetDataComplete();
}

void FurnishOptionItemView::InitComplete() {
    Child<UI::Loader>("icon")->SetAddress(FurnishPicture(_config->smallPic));
    Child<UI::Loader>("m_ricon")->SetAddress(GetCommonResIcon(CostType, true));
    Child<UI::Text>("title")->SetText(Format("x{0}", CostNum));
    UpdateState();
}

// A free look counts as owned without any purchase record.
bool FurnishOptionItemView::IsOwned() const {
    return !IsSpecial() || PlayerFurnishInfo::HadBoughtFurniture(_itemId);
}

void FurnishOptionItemView::UpdateState() {
    // Page 0 stands for an owned look; otherwise Gold (2) gives page 1 and AD (3) page 2.
    _viewItem->GetController("m_type")->SetPage(IsOwned() ? 0 : static_cast<int>(ItemType) - 1);
}

}  // namespace Game
