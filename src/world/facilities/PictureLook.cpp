/*
 * Moves the sprites and the transform of a facility when it appears, is tapped, glints or leaves.
 * The constructor records the rest position and scale and takes the modes from the style row;
 * later calls pick a clip, a tween or nothing by those modes. The tweens end at the recorded
 * values, so these have to be the facility's real resting ones. Disappear answers how many seconds
 * its motion takes, 0 when nothing plays.
 */
#include "world/facilities/PictureLook.h"

#include <fmt/core.h>

#include "config/WorldTables.h"
#include "core/resources/ResourceManager.h"
#include "engine/anim/AnimationClip.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/iso/IsoObject.h"
#include "engine/scene/SpriteRenderer.h"
#include "engine/tween/SceneTweens.h"
#include "engine/tween/Sequence.h"

namespace Game {
namespace {

constexpr float GlintBrightness = 0.8f;
// Slightly wider and a tenth lower: a facility of scale 1 goes to 1.02 by 0.9 and is back after
// two steps of 0.1 seconds.
constexpr Vec3 Squash{1.02f, 0.9f, 1};
constexpr double SquashSeconds = 0.1;
/// Along both iso axes, which on screen is straight up.
constexpr float FallHeight = 10;
constexpr double FallSeconds = 1;

}  // namespace

PictureLook::PictureLook(SceneObject& facility, const ModelStyleConfig& style)
    : facility_(facility), sprites_(facility.FindAllBelow<SpriteRenderer>()), _modelScale(facility.LocalScale()) {
    if (const auto iso = facility.Find<IsoObject>()) isoPosition_ = iso->Position();
    // Other rows leave all three modes at None, so Grow and Click do nothing and Disappear answers
    // 0.
    if (style.Ispng != 1) return;
    _facilityClickMode = static_cast<TextureFacilityClickMode>(style.tapType);
    _facilityAppearMode = static_cast<TextureFacilityAppearMode>(style.showType);
    _facilityDisappearMode = static_cast<TextureFacilityDisappearMode>(style.outType);
}

// The first sprite stands for the whole facility. Null when it has no sprites.
Ref<Renderer> PictureLook::MainRenderer() const {
    return sprites_.empty() ? nullptr : sprites_.front();
}

void PictureLook::Grow() {
    using enum TextureFacilityAppearMode;
    if (_facilityAppearMode == ShowFromTop) ComeDown();
    if (_facilityAppearMode == ShowAfterParticle || _facilityAppearMode == ShowFromSmall) PlayClip("ShowDirectly");
}

void PictureLook::Click() {
    using enum TextureFacilityClickMode;
    // Both squashes just as Compress does; PlayMode moves nothing here.
    if (_facilityClickMode == Compress || _facilityClickMode == Both) PlayFacilityClickCompressAnima();
    if (_facilityClickMode == Shake) PlayClip("Shake");
}

// By brightness, so that the parts of a facility keep the colours that they were authored with.
void PictureLook::Glint() {
    const auto set = Bind(this, &PictureLook::SetBrightness);
    glint_ = Sequence(this)
                 .Append(TweenNumber(this, 1, GlintBrightness, ChangeDuration, set))
                 .Append(TweenNumber(this, GlintBrightness, 1, ChangeDuration, set));
}

void PictureLook::EndGlint() {
    // Killed before the reset, or the running tween would write its next value over the 1.
    glint_.Kill();
    SetBrightness(1);
}

double PictureLook::Disappear() {
    using enum TextureFacilityDisappearMode;
    if (_facilityDisappearMode == Directly) return PlayClip("DisappearDirectly");
    if (_facilityDisappearMode != FlyToTop) return 0;
    ComeDown();
    // Every renderer below fades, not only the sprites, in the same time as the movement, so the
    // returned second covers both.
    for (const auto& renderer : facility_.FindAllBelow<Renderer>()) TweenAlpha(renderer, 0, FallSeconds);
    return FallSeconds;
}

double PictureLook::PlayClip(std::string_view name) {
    auto& resources = ResourceManager::Instance();
    const auto clip = resources.LoadResource<AnimationClip>(fmt::format(SysPathDefine::ANIMATION_ROOT_PATH, name));
    if (!clip) return 0;
    // A clip needs nothing more of its bundle, so the player's own pointer is enough.
    resources.ReleaseResource(clip);
    const auto player = facility_.Find<ClipPlayer>();
    if (!player) return 0;
    player->SetClip(clip);
    player->Play();
    return clip->Length();
}

void PictureLook::PlayFacilityClickCompressAnima() {
    if (!facility_.IsActive()) return;
    // A quick second tap replaces the running squash. The targets come from the recorded scale,
    // not the current one, so repeated taps cannot add up.
    _tweenSequence.Kill();
    _tweenSequence = Sequence(this)
                         .Append(TweenScale(&facility_, _modelScale * Squash, SquashSeconds))
                         .Append(TweenScale(&facility_, _modelScale, SquashSeconds));
}

void PictureLook::ComeDown() {
    const auto iso = facility_.Find<IsoObject>();
    if (!iso) return;
    // An earlier fall would otherwise go on pulling at the same coordinates.
    KillTweens(iso);
    // A facility that rests at (3, 4) starts at (13, 14) and slides back to (3, 4) within a
    // second.
    iso->SetPosition(isoPosition_ + Vec3{FallHeight, FallHeight, 0});
    TweenIsoX(iso, isoPosition_.x, FallSeconds);
    TweenIsoY(iso, isoPosition_.y, FallSeconds);
}

void PictureLook::SetBrightness(float brightness) {
    for (const auto& sprite : sprites_) {
        if (sprite) sprite->SetEffect(MaterialEffect::Brightness, brightness);
    }
}

}  // namespace Game
