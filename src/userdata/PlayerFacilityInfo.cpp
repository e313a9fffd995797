/*
 * Looks up and changes placed facilities by GUID and chosen options by group id; an unknown key
 * yields nullptr or 0 and creates no entry.
 */
#include "userdata/PlayerFacilityInfo.h"

#include "core/defines/SysConfigDefine.h"

namespace Game {

std::shared_ptr<MapFacilityData> PlayerFacilityInfo::GetFacilityModel(int guid) {
    const auto* facility = FacilityModelDict().TryGet(guid);
    return facility ? *facility : nullptr;
}

void PlayerFacilityInfo::AddWorldFacilityItem(int guid, std::shared_ptr<MapFacilityData> mapFacilityData) {
    // Null is kept out, so a nullptr from GetFacilityModel means that there is no such facility.
    if (mapFacilityData) Data()._facilityModelDict.try_emplace(guid, std::move(mapFacilityData));
}

void PlayerFacilityInfo::ChangeFacilityActive(int guid, bool isHide) {
    if (const auto facility = GetFacilityModel(guid)) facility->IsHide = isHide;
}

int PlayerFacilityInfo::GetFacilityCurrentOptionID(int groupID) {
    const int* option = FacilityGroupOptionDict().TryGet(groupID);
    return option ? *option : 0;
}

void PlayerFacilityInfo::AddCurrentOptionForGroup(int optionID, int groupID) {
    // The base id itself is excluded: 4020000 is ignored, and 4020001 is the first group that is
    // stored.
    if (groupID > SysConfigDefine::FacilityGroupBaseId) Data()._facilityGroupOptionDict[groupID] = optionID;
}

}  // namespace Game
