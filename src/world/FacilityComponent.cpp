/*
 * Turns a map record into a working scene object and runs its life until release. InitFacility
 * comes first, since it makes the look, the particles and the tap box that the other methods use
 * without a check. Taps, glints and growth are passed on to the look, which is a skeleton or a
 * picture, while this class keeps the timers, the click sound and the hidden flag. DestoryFacility
 * ends it, at once or after the look's vanishing time, through Release.
 */
#include "world/FacilityComponent.h"

#include "config/WorldTables.h"
#include "core/audio/AudioManager.h"
#include "core/resources/ObjectManager.h"
#include "core/time/TimeHelper.h"
#include "engine/assets/Bundle.h"
#include "engine/iso/Iso.h"
#include "engine/iso/IsoBox.h"
#include "engine/iso/IsoObject.h"
#include "engine/scene/Box.h"
#include "engine/scene/Renderer.h"
#include "userdata/PlayerFacilityInfo.h"
#include "world/FacilityUtils.h"
#include "world/facilities/FacilityParticles.h"
#include "world/facilities/PictureLook.h"
#include "world/facilities/SkeletonLook.h"

namespace Game {
namespace {

// Taps that follow within this many seconds still animate but make no sound.
constexpr double ClickSoundRest = 0.8;
constexpr double GlintPeriod = 2 * FacilityLook::ChangeDuration + 0.4;

// A list of fewer than three numbers gives the zero vector; numbers past the third are ignored.
Vec3 VectorOf(const std::vector<float>& list) {
    return list.size() < 3 ? Vec3() : Vec3{list[0], list[1], list[2]};
}

}  // namespace

FacilityComponent::FacilityComponent() = default;
FacilityComponent::~FacilityComponent() = default;

// The order matters: Place sets _ISOSize, from which the effect's position is derived, and the
// particles must exist before SkeletonLook takes a reference to them.
void FacilityComponent::InitFacility(const MapFacilityData& record, bool bStoryCreated) {
    ModelGUID = record.GUID;
    GroupId = record.GroupId;
    OptionId = record.FacilityOption;
    IsHide = record.IsHide;
    TheFacilityType = static_cast<FacilityType>(record.FacilityType);
    TheAssetType = static_cast<AssetType>(record.AssetType);
    Place(record);

    const auto row = ModelStyleCfgManager::Instance().GetConfigByID(record.FacilityConfigId);
    // An id without a row gets a default style, so the facility is still set up.
    const ModelStyleConfig style = row ? *row : ModelStyleConfig();
    const bool isSkeleton = TheAssetType == AssetType::Skeleton;
    // Without an authored position the effect sits above the origin by the box's y size: a size of
    // 2 puts it at 2 for a skeleton and at 3 for a picture.
    const Vec3 effectPosition =
        style.effPos.size() == 3 ? VectorOf(style.effPos) : Vec3{0, _ISOSize.y * (isSkeleton ? 1 : 1.5f), 0};
    _clickSound = style.clickFX;
    particles_ = MakeOwn<FacilityParticles>(Owner(), style.clickEffect, effectPosition);
    if (isSkeleton) {
        look_ = MakeOwn<SkeletonLook>(Owner(), *particles_);
    } else {
        look_ = MakeOwn<PictureLook>(Owner(), style);
    }
    if (const Ref<Renderer> renderer = look_->MainRenderer()) {
        renderer->SetSortingLayer(record.SortingLayer);
        renderer->SetSortingOrder(record.OrderinLayer);
    }

    Owner().SetActive(!IsHide);
    bStoryCreated ? look_->Grow() : look_->Idle();
}

void FacilityComponent::Place(const MapFacilityData& record) {
    SceneObject& object = Owner();
    position_ = VectorOf(record.FacilityPosition);
    // A land facility is placed in world units and gets no IsoObject, so its _ISOSize stays zero.
    // The others take their place from iso coordinates.
    if (TheFacilityType == FacilityType::LandFacility) {
        object.SetPosition(position_);
        tapBox_ = object.Add<FlatBox>();
    } else {
        _ISOSize = VectorOf(record.FacilitySize);
        // One that the object already carries is used again, so that two never compete for its
        // position.
        Ref<IsoObject> iso = object.Find<IsoObject>();
        if (!iso) iso = object.Add<IsoObject>();
        iso->SetSize(_ISOSize);
        iso->SetPosition(position_);
        tapBox_ = object.Add<IsoBox>(_ISOSize, _ISOSize * 0.5f);
    }
    const Vec3 rotation = VectorOf(record.FacilityRotation);
    object.SetLocalScale(VectorOf(record.FacilityScale));
    object.SetLocalRotation({rotation.x, rotation.y, rotation.z, 0});
    // Comes after the positioning above, because SetPosition has written a z of its own; only z is
    // replaced here.
    FacilityUtils::SetPosZ(object, record.depthZ);
}

// A land facility gives a rectangle without extent at its point. For a box, the y side runs left
// from the near corner and the x side right: a size of 2 by 1 starts 1 Across to the left and is 3
// Across wide.
Rect FacilityComponent::WorldBounds() const {
    if (TheFacilityType == FacilityType::LandFacility) return {position_.x, position_.y, 0, 0};
    const Vec2 near = Iso::ToWorld(position_);
    return {near.x - _ISOSize.y * Iso::Across, near.y, (_ISOSize.x + _ISOSize.y) * Iso::Across,
            Iso::ToWorld(_ISOSize).y};
}

void FacilityComponent::NewShowFacility() {
    ReShowFacility();
    if (TheAssetType != AssetType::Skeleton) look_->Grow();
}

void FacilityComponent::ReShowFacility() {
    Owner().SetActive(true);
    IsHide = false;
}

// Leaves IsHide as it is, unlike SetFacilityActive, so the flag doesn't tell of this kind of
// hiding.
void FacilityComponent::HideFacility() {
    Owner().SetActive(false);
}

void FacilityComponent::SetFacilityActive(bool isShow) {
    // With no change there is neither an animation nor a write to the player's records.
    if (Owner().IsActive() == isShow) return;
    IsHide = !isShow;
    Owner().SetActive(isShow);
    look_->Grow();
    PlayerFacilityInfo::ChangeFacilityActive(ModelGUID, IsHide);
}

void FacilityComponent::PlayFacilityBirthAnimation() {
    look_->Grow();
}

void FacilityComponent::OnClickFacility() {
    look_->Click();
    PlayClickSound();
    particles_->PlayClickParticle();
}

void FacilityComponent::PlayClickSound() {
    // Reads the flag and sets it in one step. The rest begins even when the style has no sound,
    // and the timer ends it.
    if (std::exchange(isClickSoundResting_, true)) return;
    TimeHelper::AddTimer(Bind(this, [this] { isClickSoundResting_ = false; }), ClickSoundRest, TimeUnit::Second, 1);
    if (!_clickSound.empty()) AudioManager::Instance().Play(_clickSound);
}

void FacilityComponent::FacilityGlint() {
    // A timer id of 0 means that no glint is running; a second call must not start another timer,
    // whose id would replace the first and leave that one beyond cancelling.
    if (_timerGUID != 0) return;
    // The first glint is shown now, as the timer brings the next only after a whole period.
    look_->Glint();
    _timerGUID = TimeHelper::AddTimer(Bind(this, [this] { look_->Glint(); }), GlintPeriod, TimeUnit::Second, 0);
}

void FacilityComponent::FacilityGlintCancel() {
    // The id goes back to 0 so that FacilityGlint can start again.
    TimeHelper::CancelTimer(std::exchange(_timerGUID, 0));
    look_->EndGlint();
}

void FacilityComponent::DestoryFacility(bool bDirectly) {
    // A repeated call drops the release that is pending, so a direct one can cut short a slow
    // vanishing.
    TimeHelper::CancelTimer(std::exchange(_facilityHideTimer, 0));
    // No more taps from here on, even while the look is still vanishing.
    tapBox_->SetEnabled(false);
    // Disappear is only started for an object that is active and not to go directly; it returns
    // the seconds to wait.
    const double seconds = bDirectly || !Owner().IsActive() ? 0 : look_->Disappear();
    if (seconds <= 0) return Release();
    _facilityHideTimer = TimeHelper::AddTimer(Bind(this, &FacilityComponent::Release), seconds, TimeUnit::Second, 1);
}

void FacilityComponent::Release() {
    // The effect is cleared while this component still has its object, which the next line gives
    // away.
    particles_->ClearClickFacilityEffect();
    ObjectManager::Instance().ReleaseObject(&Owner(), /*destoryCache=*/true);
    // The templates keep every style's bundle open, and this frame's sweep still finds the pictures in use.
    TimeHelper::AddFramer(Bind(&Bundle::ReleaseUnused), 2, 1);
}

}  // namespace Game
