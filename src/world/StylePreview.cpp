/*
 * Holds the facilities of every style on trial in one map by option, and shows or hides whole
 * options at a time. Loading fills the map, changing picks the visible option, and either setting
 * or resetting settles which option survives and destroys the rest. Both then clear the map and
 * the ids, which ends the preview.
 */
#include "world/StylePreview.h"

#include "config/WorldTables.h"
#include "userdata/UserDataManager.h"
#include "world/FacilityComponent.h"
#include "world/WorldFacilityController.h"

namespace Game {

void StylePreview::LoadFacilityGroupOption(int selectedGroupID, bool bStoryOpened) {
    if (selectedGroupID < 1) return;
    // Comes before the new values are set, because it clears the fields of the preview that it
    // ends.
    ResetOptionAllFacilityStyle();
    isStoryOpenedBuilding_ = bStoryOpened;
    _currentChangeGroupId = selectedGroupID;
    const auto group = FacilityGroupCfgManager::Instance().GetConfigByID(selectedGroupID);
    if (!group) return;

    auto& standing = _allOptionFacilitiesTempDict[world_.GetCurOptionId(selectedGroupID)];
    standing = world_.BuildCurrentStyle(selectedGroupID);
    for (const auto& facility : standing) facility->FacilityGlint();
    for (const int option : group->changeList) {
        // The current option is in the map already, so it is neither built twice nor hidden: with
        // 2 current and a list of 1, 2, 3, only 1 and 3 are built here.
        if (_allOptionFacilitiesTempDict.contains(option)) continue;
        const auto& facilities = _allOptionFacilitiesTempDict[option] = world_.BuildStyle(option);
        for (const auto& facility : facilities) facility->HideFacility();
    }
}

void StylePreview::ChangeOptionAllFacilityStyle(int optionId) {
    if (_currentChangeGroupId == 0) return;
    _currentGroupOptionId = optionId;
    for (const auto& [option, facilities] : _allOptionFacilitiesTempDict) {
        for (const auto& facility : Living(facilities)) {
            facility->HideFacility();
            if (option != optionId) continue;
            facility->FacilityGlint();
            facility->NewShowFacility();
        }
    }
}

void StylePreview::SetOptionAllFacilityStyle() {
    const int group = _currentChangeGroupId, chosen = _currentGroupOptionId;
    if (group == 0 || chosen == 0) return;
    for (const auto& [option, facilities] : _allOptionFacilitiesTempDict) {
        for (const auto& facility : Living(facilities)) {
            facility->FacilityGlintCancel();
            option == chosen ? facility->PlayFacilityBirthAnimation() : facility->DestoryFacility(/*bDirectly=*/false);
        }
    }
    // The style must be handed over before the map is cleared, and saving comes last so that it
    // includes the new choice.
    world_.KeepStyle(group, chosen, _allOptionFacilitiesTempDict[chosen]);
    ReleaseCurrentGroup();
    UserDataManager::Instance().SerializeFacilityUserData();
}

void StylePreview::ResetOptionAllFacilityStyle() {
    // Asks the world, not the option last tried, since trying a style records nothing there.
    const int current = world_.GetCurOptionId(_currentChangeGroupId);
    for (const auto& [option, facilities] : _allOptionFacilitiesTempDict) {
        for (const auto& facility : Living(facilities)) {
            facility->FacilityGlintCancel();
            option == current ? facility->ReShowFacility() : facility->DestoryFacility(/*bDirectly=*/false);
        }
    }
    ReleaseCurrentGroup();
}

void StylePreview::Forget(const Ref<FacilityComponent>& facility) {
    // Once out of the lists, the facility is no longer shown, hidden or destroyed by the preview.
    for (auto& [option, facilities] : _allOptionFacilitiesTempDict) std::erase(facilities, facility);
}

void StylePreview::ReleaseCurrentGroup() {
    _currentChangeGroupId = 0;
    _currentGroupOptionId = 0;
    _allOptionFacilitiesTempDict.clear();
    isStoryOpenedBuilding_ = false;
}

}  // namespace Game
