#pragma once

#include <map>
#include <vector>

#include "core/Prelude.h"
#include "engine/base/Ref.h"

namespace Game {

class FacilityComponent;
class WorldFacilityController;

/// Lets the player try the styles of a group of facilities, one group at a time. The `WorldFacilityController` owns it.
class StylePreview {
public:
    explicit StylePreview(WorldFacilityController& world) : world_(world) {}

    /// Builds all its styles, hidden, and lets the current one glint.
    void LoadFacilityGroupOption(int selectedGroupID, bool bStoryOpened);
    /// Shows that style in place of the others.
    void ChangeOptionAllFacilityStyle(int optionId);
    /// Keeps the style that was tried last, saves, and ends the preview. Nothing happens when none was tried.
    void SetOptionAllFacilityStyle();
    /// Ends the preview with the style that it began with.
    void ResetOptionAllFacilityStyle();
    /// While a preview runs that a story or a task has opened.
    bool IsStoryOpenedBuilding() const { return isStoryOpenedBuilding_; }

    /// A story takes it away.
    void Forget(const Ref<FacilityComponent>& facility);
    /// Ends the preview and leaves all facilities as they are.
    void ReleaseCurrentGroup();

private:
    WorldFacilityController& world_;
    int _currentChangeGroupId = 0;                                                    ///< 0 while no preview runs
    int _currentGroupOptionId = 0;                                                    ///< 0 until a style is tried
    std::map<int, std::vector<Ref<FacilityComponent>>> _allOptionFacilitiesTempDict;  ///< by option
    bool isStoryOpenedBuilding_ = false;
};

}  // namespace Game
