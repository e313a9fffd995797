/*
 * Builds the home world's facilities from the player's records and keeps those that stand in two
 * tables: by option for facilities of a group, by GUID for those without one.
 * InitWorldFacilityController must run first, since area loading reads its records and its table
 * of current options. A set of GUIDs keeps an area load from building twice what a story or a kept
 * style has already put up. Lists may hold empty entries from failed builds, so readers go through
 * Living or FindIn.
 */
#include "world/WorldFacilityController.h"

#include <fmt/core.h>

#include <algorithm>
#include <limits>

#include "config/WorldTables.h"
#include "core/defines/SysConfigDefine.h"
#include "core/events/EventCenter.h"
#include "core/events/GameEventType.h"
#include "core/resources/ObjectManager.h"
#include "engine/base/Console.h"
#include "engine/base/Guard.h"
#include "userdata/WorldFacilityTemplate.h"
#include "world/FacilityComponent.h"

namespace Game {
namespace {

// CameraPlaceForGroup compares against the same value to recognise a group without an option, so
// the two constants have to change together.
constexpr Vec3 PositionWithoutOption{99, 99, 99};
// Serves as the start value for maxima, and negated for minima. As a position it has an infinite
// length, which CameraPlaceForGroup tests for and rejects.
constexpr float Never = -std::numeric_limits<float>::infinity();
constexpr Vec3 Nowhere{Never, Never, Never};

// Two values mean "no group": 0 and the bare base id. Both lead to the table by GUID.
bool HasGroup(const MapFacilityData& record) {
    return record.GroupId != 0 && record.GroupId != SysConfigDefine::FacilityGroupBaseId;
}

// Empty entries are passed over, because a failed build leaves one in its list.
Ref<FacilityComponent> FindIn(const std::vector<Ref<FacilityComponent>>& facilities, int guid) {
    const auto found = std::ranges::find_if(facilities, [=](const auto& one) { return one && one->ModelGUID == guid; });
    return found == facilities.end() ? nullptr : *found;
}

}  // namespace

void WorldFacilityController::InitWorldFacilityController(Ref<SceneObject> mountNode, Ref<SceneObject> landNode) {
    _mountNode = std::move(mountNode);
    _landNode = std::move(landNode);
    _mapFacilityDataDict = PlayerFacilityInfo::FacilityModelDict();
    for (const auto& [guid, record] : _mapFacilityDataDict) {
        const int group = GetFacilityGroupIDByOption(record->FacilityOption);
        const int option = PlayerFacilityInfo::GetFacilityCurrentOptionID(group);
        // The first record of a group sets its entry; later ones of the same group leave it as it
        // is.
        _groupCurrentOptionDict.try_emplace(group, option);
        // The empty list is a place for the area loads to fill.
        _curOptionFacilitiesDict.try_emplace(option);
    }
}

void WorldFacilityController::LoadWorldFacilityBySceneIndex(int areaIndex) {
    const std::string mark = fmt::format("CJ_{}", areaIndex);
    for (const auto& [guid, record] : _mapFacilityDataDict) {
        const bool isOfArea = record->PrefabName.find(mark) != std::string::npos;
        if (isOfArea && !CheckFacilityContainedInCache(*record)) LoadWorldFacility(record);
    }
    // No count of finished areas is kept, so the caller has to load the highest index last. The
    // event comes even when this area built nothing.
    if (areaIndex >= AREA_MAX_INDEX) {
        Raise(GameEventType::SwitchScene_LoadFacilityComplete);
    }
}

// True for what is not to be built: it stands already, is hidden, or is of another style.
bool WorldFacilityController::CheckFacilityContainedInCache(const MapFacilityData& record) const {
    if (_loadedFacilityGUIDs.contains(record.GUID) || record.IsHide) return true;
    // With 12 as the group's current option, a record of option 11 is held back and one of 12
    // passes. A group that is not in the table holds nothing back.
    const auto current = _groupCurrentOptionDict.find(record.GroupId);
    return current != _groupCurrentOptionDict.end() && current->second != record.FacilityOption;
}

void WorldFacilityController::LoadWorldFacility(const Record& record) {
    // Marked before the build, so a facility whose template is missing is not tried again by the
    // next area load.
    _loadedFacilityGUIDs.insert(record->GUID);
    const Facility facility = CreateFacilityItem(record, /*bStoryCreated=*/false);
    if (!facility) return;
    if (!HasGroup(*record)) {
        _storyFacilityDict.try_emplace(record->GUID, facility);
    } else if (_groupCurrentOptionDict.contains(record->GroupId)) {
        _curOptionFacilitiesDict[record->FacilityOption].push_back(facility);
    }
}

Ref<FacilityComponent> WorldFacilityController::CreateFacilityItem(const Record& record, bool bStoryCreated) {
    PlayerFacilityInfo::AddWorldFacilityItem(record->GUID, record);
    const Ref<SceneObject> object = ObjectManager::Instance().InstantiateObject(
        fmt::format(SysPathDefine::WORLD_FACILITY_TEMPLATE_PATH, record->PrefabName));
    if (!object) return {};
    const bool isLand = record->FacilityType == static_cast<int>(FacilityComponent::FacilityType::LandFacility);
    object->SetParent(isLand ? _landNode : _mountNode, Keep::Local);
    const Facility facility = object->Add<FacilityComponent>();
    facility->InitFacility(*record, bStoryCreated);
    return facility;
}

// The facilities are not told to go here; only the tables let go of them. The template list stays,
// as it does not depend on the player's records. Nothing can be loaded by area until
// InitWorldFacilityController has filled the records again.
void WorldFacilityController::ClearWorldFacilityCache() {
    _storyFacilityDict.clear();
    _mapFacilityDataDict.clear();
    _loadedFacilityGUIDs.clear();
    _groupCurrentOptionDict.clear();
    _curOptionFacilitiesDict.clear();
    preview_.ReleaseCurrentGroup();
}

void WorldFacilityController::DestoryAllModelObjects() {
    for (const auto& [option, facilities] : _curOptionFacilitiesDict) {
        for (const Facility& facility : Living(facilities)) facility->DestoryFacility(/*bDirectly=*/true);
    }
    for (const auto& [guid, facility] : _storyFacilityDict) {
        if (facility) facility->DestoryFacility(/*bDirectly=*/true);
    }
    // Has to come last: the loops above reach the facilities through the tables that this empties.
    ClearWorldFacilityCache();
}

// Groups.

int WorldFacilityController::GetFacilityGroupIDByOption(int optionId) {
    // Option 0 stands for none, so it belongs to group 0 without a search through the lists.
    if (optionId <= 0) return 0;
    for (const auto& [id, group] : FacilityGroupCfgManager::Instance().TableDataDict()) {
        if (std::ranges::count(group->changeList, optionId) > 0) return id;
    }
    return 0;
}

int WorldFacilityController::GetCurOptionId(int groupId) const {
    const auto current = _groupCurrentOptionDict.find(groupId);
    return current == _groupCurrentOptionDict.end() ? 0 : current->second;
}

WorldFacilityController::Facilities WorldFacilityController::CurrentFacilitiesOf(int groupID) const {
    const auto found = _curOptionFacilitiesDict.find(GetCurOptionId(groupID));
    // GetCurOptionId answers 0 for an unknown group, and a list may exist under key 0 from the
    // records without an option. The test for 0 keeps those from passing as the group's own.
    return found == _curOptionFacilitiesDict.end() || found->first == 0 ? Facilities() : Living(found->second);
}

Vec3 WorldFacilityController::GetGroupModelPosition(int groupID) const {
    if (GetCurOptionId(groupID) == 0) {
        Console::Error("cannot find the right position by groupID：{}", groupID);
        return PositionWithoutOption;
    }
    const Facilities facilities = CurrentFacilitiesOf(groupID);
    return facilities.empty() ? Nowhere : facilities.front()->ISOPosition();
}

bool WorldFacilityController::GetModelWorldPos(int groupID, Vec3& pos) const {
    const Facilities facilities = CurrentFacilitiesOf(groupID);
    // The position is written in both cases, so a caller that ignores the answer gets negative
    // infinity and not its old value.
    pos = facilities.empty() ? Nowhere : facilities.front()->Owner().Position();
    return !facilities.empty();
}

std::optional<Rect> WorldFacilityController::GetGroupBounds(int groupID) const {
    const Facilities facilities = CurrentFacilitiesOf(groupID);
    if (facilities.empty()) return std::nullopt;
    // The box starts inside out, low at plus and high at minus infinity, so the first facility
    // replaces both. Boxes at x 2 with width 3 and x 4 with width 5 give low 2 and high 9, hence
    // width 7. Without facilities the infinities would remain, which is why that case has returned
    // above.
    Vec2 low{-Never, -Never}, high{Never, Never};
    for (const Facility& facility : facilities) {
        const Rect box = facility->WorldBounds();
        low = {std::min(low.x, box.x), std::min(low.y, box.y)};
        high = {std::max(high.x, box.x + box.width), std::max(high.y, box.y + box.height)};
    }
    return Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

WorldFacilityController::Facilities WorldFacilityController::BuildCurrentStyle(int groupID) {
    const int current = GetCurOptionId(groupID);
    // An entry counts as built even when its list is empty, so a style whose facilities a story
    // has hidden is not put up again here.
    if (current > 0 && !_curOptionFacilitiesDict.contains(current)) {
        Facilities& facilities = _curOptionFacilitiesDict[current];
        for (const auto& [guid, record] : _mapFacilityDataDict) {
            if (record->FacilityOption == current) facilities.push_back(CreateFacilityItem(record, false));
        }
    }
    return CurrentFacilitiesOf(groupID);
}

// The result goes into no table: until KeepStyle takes it over, the caller alone keeps track of
// it. GUIDs that the player's records lack are left out.
WorldFacilityController::Facilities WorldFacilityController::BuildStyle(int optionId) {
    const auto option = FacilityChangeCfgManager::Instance().GetConfigByID(optionId);
    if (!option) return {};
    Facilities facilities;
    for (const int guid : option->facilityList) {
        if (const Record* record = _mapFacilityDataDict.TryGet(guid)) {
            facilities.push_back(CreateFacilityItem(*record, /*bStoryCreated=*/false));
        }
    }
    return Living(std::move(facilities));
}

void WorldFacilityController::KeepStyle(int groupID, int optionId, Facilities facilities) {
    // Marks them as standing, so that an area load does not build them again. It has to run before
    // the list is moved away below.
    for (const Facility& facility : Living(facilities)) _loadedFacilityGUIDs.insert(facility->ModelGUID);
    // The old option must be looked up before the group's entry is overwritten. Going from 11 to
    // 12 drops list 11, stores list 12 and points the group at 12. The old facilities are only
    // dropped from the table; taking them down is up to the caller.
    _curOptionFacilitiesDict.erase(GetCurOptionId(groupID));
    _curOptionFacilitiesDict[optionId] = std::move(facilities);
    _groupCurrentOptionDict[groupID] = optionId;
    PlayerFacilityInfo::AddCurrentOptionForGroup(optionId, groupID);
}

// Stories.

WorldFacilityController::Record WorldFacilityController::FindRecord(int GUID) {
    if (const Record* own = _mapFacilityDataDict.TryGet(GUID)) return *own;
    if (!_originalFacilityDataList) {
        // Set before the reading, so a read that fails midway leaves what it has got so far and is
        // not repeated. Of records with the same GUID the first one counts.
        _originalFacilityDataList.emplace();
        Guard([this] {
            for (const Record& record : LoadWorldFacilityTemplate()) {
                _originalFacilityDataList->try_emplace(record->GUID, record);
            }
        });
    }
    const auto found = _originalFacilityDataList->find(GUID);
    return found == _originalFacilityDataList->end() ? nullptr : found->second;
}

Ref<FacilityComponent> WorldFacilityController::CreateShownFacility(const Record& record, bool bStoryCreated) {
    const Facility facility = CreateFacilityItem(record, bStoryCreated);
    if (facility && facility->IsHide) facility->NewShowFacility();
    // Comes after the build, because CreateFacilityItem is what puts the record into the player's
    // records.
    PlayerFacilityInfo::ChangeFacilityActive(record->GUID, /*isHide=*/false);
    return facility;
}

void WorldFacilityController::ShowStoryFacility(int GUID) {
    const Record record = FindRecord(GUID);
    if (!record) return;
    // The option decides first: a record that has one goes to that option's list, whatever its
    // group id says.
    if (record->FacilityOption != 0) {
        ShowFacilityOfOption(record);
    } else if (!HasGroup(*record)) {
        ShowFacilityWithoutGroup(record, /*bStoryCreated=*/true);
    }
    // Keeps a later area load from building it a second time.
    _loadedFacilityGUIDs.insert(GUID);
}

void WorldFacilityController::ShowFacilityOfOption(const Record& record) {
    Facilities& facilities = _curOptionFacilitiesDict[record->FacilityOption];
    if (const Facility standing = FindIn(facilities, record->GUID)) {
        standing->SetFacilityActive(true);
    } else {
        facilities.push_back(CreateShownFacility(record, /*bStoryCreated=*/true));
    }
    // A group not yet in the table gets 0 from the lookup, and this option then becomes its
    // current one. A group that already has an option keeps it in this table.
    if (int& current = _groupCurrentOptionDict[record->GroupId]; current == 0) current = record->FacilityOption;
    PlayerFacilityInfo::AddCurrentOptionForGroup(record->FacilityOption, record->GroupId);
}

void WorldFacilityController::ShowFacilityWithoutGroup(const Record& record, bool bStoryCreated) {
    Facility& facility = _storyFacilityDict[record->GUID];
    if (!facility) facility = CreateShownFacility(record, bStoryCreated);  // what stands already does not grow again
}

void WorldFacilityController::HideStoryFacility(int GUID) {
    const auto takeAway = [&](const Facility& facility) {
        // The preview lets go first, while the facility is still whole.
        preview_.Forget(facility);
        facility->DestoryFacility(/*bDirectly=*/false);
        PlayerFacilityInfo::ChangeFacilityActive(GUID, /*isHide=*/true);
    };
    // Extracting removes the entry from the table, while the node still holds the facility for the
    // calls in takeAway.
    if (const auto entry = _storyFacilityDict.extract(GUID); entry && entry.mapped()) takeAway(entry.mapped());
    for (auto& [option, facilities] : _curOptionFacilitiesDict) {
        // A copy and not a reference into the list, since the entry is erased before takeAway uses
        // it.
        if (const Facility facility = FindIn(facilities, GUID)) {
            std::erase(facilities, facility);
            takeAway(facility);
        }
    }
    // While the GUID stays in the set, area loads take the facility for standing and pass over it.
    _loadedFacilityGUIDs.erase(GUID);
}

void WorldFacilityController::ChangeWorldFacility(int oldGUID, int newGUID) {
    const auto holdsOld = [=](const auto& entry) { return static_cast<bool>(FindIn(entry.second, oldGUID)); };
    // Both conditions are settled before anything is hidden, so a swap that cannot be done leaves
    // the old facility standing.
    const Record record = std::ranges::any_of(_curOptionFacilitiesDict, holdsOld) ? FindRecord(newGUID) : nullptr;
    if (!record) return;
    HideStoryFacility(oldGUID);
    if (record->FacilityOption == 0 && !HasGroup(*record)) {
        return ShowFacilityWithoutGroup(record, /*bStoryCreated=*/false);
    }
    const Facility facility = CreateShownFacility(record, /*bStoryCreated=*/false);
    const auto list = _curOptionFacilitiesDict.find(record->FacilityOption);
    if (list != _curOptionFacilitiesDict.end()) list->second.push_back(facility);
}

}  // namespace Game
