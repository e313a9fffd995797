/*
 * Keeps the open ends of a playing story and settles them at loading. A choice is recorded with
 * its price and dropped once its story finishes; a choice that is still in the saved list is paid
 * back instead. Balances have to be loaded before the choices, because `SetResource` would replace
 * a balance that already contains a refund.
 */
#include "userdata/PlayerStoryInfo.h"

#include "config/WorldTables.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

void PlayerStoryInfo::AddAUnfinishedStoryOption(const StroyOptionData& data) {
    if (StroyOptionData* pending = FindBy(Data()._stroyOptionList, &StroyOptionData::StroyId, data.StroyId)) {
        pending->SetData(data.StroyId, data.GroupId, data.ResourceID, data.ResourceNum);
    } else {
        Data()._stroyOptionList.push_back(data);
    }
}

void PlayerStoryInfo::RemoveStoryOption(int storyId) {
    RemoveFirstBy(Data()._stroyOptionList, &StroyOptionData::StroyId, storyId);
}

std::vector<int> PlayerStoryInfo::SetCatchOptionDataList(std::vector<StroyOptionData> list) {
    Data()._stroyOptionList.clear();
    std::vector<int> refundedOptions;
    for (const StroyOptionData& choice : list) {
        if (const int option = StroyOptionDataReturn(choice)) refundedOptions.push_back(option);
    }
    return refundedOptions;
}

// The refund comes before the group check, so a choice without a group is paid back too. With
// group 7, a price of 300 and option 12 in place, 300 is added and 12 returned. If the group has
// no option yet, it gets its default and the answer is 0, even though the price was given back.
int PlayerStoryInfo::StroyOptionDataReturn(const StroyOptionData& data) {
    const bool wasPaid = data.ResourceID != 0 && data.ResourceNum != 0;
    if (wasPaid) PlayerResourceInfo::AddResource(data.ResourceID, data.ResourceNum);
    if (data.GroupId == 0) return 0;

    const int chosen = PlayerFacilityInfo::GetFacilityCurrentOptionID(data.GroupId);
    if (chosen == 0) {
        if (const auto group = FacilityGroupCfgManager::Instance().GetConfigByID(data.GroupId)) {
            PlayerFacilityInfo::AddCurrentOptionForGroup(group->defaultOption, data.GroupId);
        }
    }
    return wasPaid ? chosen : 0;
}

void PlayerStoryInfo::AddAFacilityGUID(int facilityGuid) {
    AddOnce(Data()._storyCreateFacilities, facilityGuid);
}

void PlayerStoryInfo::SetFacilityGUIDList(std::vector<int> guids) {
    Data()._storyCreateFacilities.clear();
    for (const int guid : guids) {
        if (guid != 0) PlayerFacilityInfo::ChangeFacilityActive(guid, false);
    }
}

}  // namespace Game
