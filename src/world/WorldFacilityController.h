#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <vector>

#include "core/Singleton.h"
#include "engine/scene/SceneObject.h"
#include "userdata/PlayerFacilityInfo.h"
#include "world/StylePreview.h"

namespace Game {

/// The keeper of the home world's facilities, for the run. It builds them from the player's records, and shows and
/// hides single ones for stories. It shares the records with the store, but has tables of its own: emptying the store's
/// map would lose the facilities and stop every whole save.
class WorldFacilityController : public Singleton<WorldFacilityController> {
public:
    static constexpr int AREA_MAX_INDEX = 7;

    void InitWorldFacilityController(Ref<SceneObject> mountNode, Ref<SceneObject> landNode);
    /// Builds what shows of one area. After the last it raises `SwitchScene_LoadFacilityComplete`.
    void LoadWorldFacilityBySceneIndex(int areaIndex);
    /// For leaving the world, whose objects go with their scene.
    void ClearWorldFacilityCache();
    void DestoryAllModelObjects();

    // Groups, by their full ids.

    /// The first group that lists it, or 0.
    static int GetFacilityGroupIDByOption(int optionId);
    /// 0 for a group without one.
    int GetCurOptionId(int groupId) const;
    std::vector<Ref<FacilityComponent>> CurrentFacilitiesOf(int groupID) const;
    /// The iso position of its first facility. (99, 99, 99) and a console line for a group without a current option;
    /// negative infinity when nothing of that option stands.
    Vec3 GetGroupModelPosition(int groupID) const;
    /// The same in the world. In both of those cases false, and negative infinity.
    bool GetModelWorldPos(int groupID, Vec3& pos) const;
    /// Round the boxes of all its facilities, in the world; (x, y) is the lower left corner.
    std::optional<Rect> GetGroupBounds(int groupID) const;

    /// Builds its current style where that does not stand yet.
    std::vector<Ref<FacilityComponent>> BuildCurrentStyle(int groupID);
    /// Another one, beside it.
    std::vector<Ref<FacilityComponent>> BuildStyle(int optionId);
    /// Makes these the group's current style, in the player's records too.
    void KeepStyle(int groupID, int optionId, std::vector<Ref<FacilityComponent>> facilities);
    StylePreview& Preview() { return preview_; }

    // For stories. They change the player's records and leave the saving to others; an unknown GUID changes nothing.

    void ShowStoryFacility(int GUID);
    void HideStoryFacility(int GUID);
    void ChangeStoryFacility(int GUID, bool bShow) { bShow ? ShowStoryFacility(GUID) : HideStoryFacility(GUID); }
    /// The old one must belong to a current style.
    void ChangeWorldFacility(int oldGUID, int newGUID);

private:
    using Facility = Ref<FacilityComponent>;
    using Facilities = std::vector<Facility>;
    using Record = std::shared_ptr<MapFacilityData>;

    bool CheckFacilityContainedInCache(const MapFacilityData& record) const;
    void LoadWorldFacility(const Record& record);
    /// None, and a console line, when its template is missing. The player's records have it afterwards in any case.
    Facility CreateFacilityItem(const Record& record, bool bStoryCreated);
    /// The same for one that is to show, whatever its record has said so far.
    Facility CreateShownFacility(const Record& record, bool bStoryCreated);
    /// Among the player's records, else in the template: a restart drops the hidden ones from the former.
    Record FindRecord(int GUID);

    void ShowFacilityOfOption(const Record& record);
    void ShowFacilityWithoutGroup(const Record& record, bool bStoryCreated);

    Ref<SceneObject> _landNode;
    Ref<SceneObject> _mountNode;
    PlayerFacilityInfo::FacilityMap _mapFacilityDataDict;
    std::optional<std::map<int, Record>> _originalFacilityDataList;  ///< the template, read at the first need
    std::set<int> _loadedFacilityGUIDs;
    std::map<int, int> _groupCurrentOptionDict;
    std::map<int, Facility> _storyFacilityDict;          ///< those without a group, by GUID
    std::map<int, Facilities> _curOptionFacilitiesDict;  ///< by option
    StylePreview preview_{*this};
};

}  // namespace Game
