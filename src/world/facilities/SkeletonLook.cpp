/*
 * Plays a facility's animations by name on track 0 and makes it glint through a fill effect. The
 * animations are checked with Has first, so a facility that lacks a skeleton or an animation just
 * keeps still there. Growing and tapping share PlayIntoIdle, which puts the idle loop behind the
 * single run.
 */
#include "world/facilities/SkeletonLook.h"

#include <algorithm>

#include "engine/anim/SkeletonPlayer.h"
#include "engine/base/Random.h"
#include "engine/tween/SceneTweens.h"
#include "engine/tween/Sequence.h"
#include "world/facilities/FacilityParticles.h"

namespace Game {
namespace {

constexpr std::string_view IdleAnimation = "idle", DisappearAnimation = "xiaoshi";
/// So that facilities which are built together don't move in step.
constexpr float LongestIdleDelay = 3;
constexpr float GlintFill = 0.3f;

}  // namespace

SkeletonLook::SkeletonLook(SceneObject& facility, FacilityParticles& particles)
    : _skeletonAnimation(facility.FindBelow<SkeletonPlayer>()), particles_(particles) {}

Ref<Renderer> SkeletonLook::MainRenderer() const {
    return _skeletonAnimation;
}

void SkeletonLook::Idle() {
    if (!Has(IdleAnimation)) return;
    _skeletonAnimation->Queue(0, IdleAnimation, /*loop=*/true, Random::Looks().Float(0, LongestIdleDelay));
}

void SkeletonLook::Glint() {
    Sequence(this)
        .Append(TweenEffect(_skeletonAnimation, MaterialEffect::FillPhase, GlintFill, ChangeDuration))
        .Append(TweenEffect(_skeletonAnimation, MaterialEffect::FillPhase, 0, ChangeDuration));
}

double SkeletonLook::Disappear() {
    // Comes before the check, so that the particles show even without a disappearing animation.
    const float particleSeconds = particles_.ShowFacilityDisappearParticle();
    if (!Has(DisappearAnimation)) return particleSeconds;
    _skeletonAnimation->Play(0, DisappearAnimation, /*loop=*/false);
    // The longer of the two counts: particles of 1.2 seconds and an animation of 0.8 give 1.2.
    return std::max(particleSeconds, _skeletonAnimation->LengthOf(DisappearAnimation));
}

bool SkeletonLook::Has(std::string_view animation) const {
    return _skeletonAnimation && _skeletonAnimation->HasAnimation(animation);
}

void SkeletonLook::PlayIntoIdle(std::string_view animation) {
    if (!Has(animation)) return;
    _skeletonAnimation->Play(0, animation, /*loop=*/false);
    // Queued rather than played, or it would cut off the animation just started.
    if (Has(IdleAnimation)) _skeletonAnimation->Queue(0, IdleAnimation, /*loop=*/true);
}

}  // namespace Game
