#pragma once

#include <vector>

#include "core/Prelude.h"
#include "engine/scene/Component.h"
#include "userdata/records/WorldRecords.h"

namespace Game {

class FacilityLook;
class FacilityParticles;

/// One building, tree, path or prop of the home world: it grows into view, answers a tap, glints while its styles are
/// tried, and vanishes. `WorldFacilityController` puts it on a copy of the facility's template, with which it goes.
class FacilityComponent final : public Component {
public:
    enum class FacilityType { None = 0, Interactive = 1, LandFacility = 2 };
    enum class AssetType { Skeleton = 0, Texture = 1 };

    FacilityComponent();
    ~FacilityComponent() override;

    /// Makes the object what the record says: its place, depth and size, the box that takes taps, and whether it
    /// shows. What a story creates grows into view.
    void InitFacility(const MapFacilityData& record, bool bStoryCreated);

    /// A picture grows into view again.
    void NewShowFacility();
    void ReShowFacility();
    void HideFacility();
    /// The only one of these that the player's records hear of.
    void SetFacilityActive(bool isShow);
    void PlayFacilityBirthAnimation();

    void OnClickFacility();
    /// Until it is cancelled.
    void FacilityGlint();
    void FacilityGlintCancel();
    /// Releases the object: at once if `bDirectly` or if nobody sees it, else when it has vanished.
    void DestoryFacility(bool bDirectly);

    /// As it was set up: the near corner of its box, or a world point for a land facility.
    Vec3 ISOPosition() const { return position_; }
    /// Round the outline of its box, in the world; (x, y) is the lower left corner.
    Rect WorldBounds() const;

    bool IsHide = false;
    int GroupId = 0;
    int OptionId = 0;
    int ModelGUID = 0;
    FacilityType TheFacilityType = FacilityType::None;
    AssetType TheAssetType = AssetType::Texture;

private:
    void Place(const MapFacilityData& record);
    void PlayClickSound();
    void Release();

    Vec3 position_, _ISOSize;
    std::string _clickSound;
    Own<FacilityLook> look_;
    Own<FacilityParticles> particles_;
    Ref<Component> tapBox_;
    bool isClickSoundResting_ = false;
    int _timerGUID = 0;  // of the glint
    int _facilityHideTimer = 0;
};

/// Those that have not gone with their scene.
inline std::vector<Ref<FacilityComponent>> Living(std::vector<Ref<FacilityComponent>> facilities) {
    std::erase_if(facilities, [](const auto& facility) { return !facility; });
    return facilities;
}

}  // namespace Game
