/*
 * Plays a facility's effects for a tap and for its disappearance, one cycle each. They are found
 * among its children by name; for a tap without such children the shared click effect is made
 * instead. `_clickEffectObj` keeps that one until ClearClickFacilityEffect releases it, so that
 * there is no second meanwhile.
 */
#include "world/facilities/FacilityParticles.h"

#include <fmt/core.h>

#include <algorithm>

#include "core/defines/SysPathDefine.h"
#include "core/resources/ObjectManager.h"
#include "engine/anim/ParticleEmitter.h"

namespace Game {
namespace {

/// Lets an effect play one cycle, after which it switches itself off. Answers the cycle's length.
float PlayOnce(SceneObject& effect) {
    effect.SetActive(true);
    const auto emitter = effect.Find<ParticleEmitter>();
    // An effect without an emitter stays switched on and counts as 0 seconds.
    if (!emitter) return 0;
    emitter->SetLoop(false);
    emitter->SetStopAction(StopAction::Deactivate);
    emitter->SetPlaysWhenActivated(false);
    emitter->Play();
    return emitter->Duration();
}

}  // namespace

void FacilityParticles::PlayClickParticle() {
    std::vector<Ref<SceneObject>> effects = ChildrenNamed("click");
    // This may add an empty reference, which the loop skips.
    if (effects.empty()) effects.push_back(ShowFacilityClickParticle());
    for (const auto& effect : effects) {
        if (effect) PlayOnce(*effect);
    }
}

Ref<SceneObject> FacilityParticles::ShowFacilityClickParticle() {
    if (_clickEffect.empty() || _clickEffectObj) return {};
    _clickEffectObj = ObjectManager::Instance().InstantiateObject(
        fmt::format(SysPathDefine::FACILITY_CLICK_EFFECT_PATH, _clickEffect));
    if (!_clickEffectObj) return {};
    _clickEffectObj->SetParent(&facility_);
    _clickEffectObj->SetLocalPosition(_clickEffPos);
    return _clickEffectObj;
}

void FacilityParticles::ClearClickFacilityEffect() {
    // Emptied at once, so a second call does nothing and a later tap may make the effect anew.
    const Ref<SceneObject> effect = std::exchange(_clickEffectObj, {});
    if (!effect) return;
    effect->SetParent({});
    ObjectManager::Instance().ReleaseObject(effect, /*destoryCache=*/true);
}

float FacilityParticles::ShowFacilityDisappearParticle() {
    float longest = 0;
    // Effects of 0.5 and 1.2 seconds answer 1.2; without any the answer is 0.
    for (const auto& effect : ChildrenNamed("disappear")) longest = std::max(longest, PlayOnce(*effect));
    return longest;
}

std::vector<Ref<SceneObject>> FacilityParticles::ChildrenNamed(std::string_view word) const {
    std::vector<Ref<SceneObject>> children = facility_.Children();
    // The word may stand anywhere in the name, but upper and lower case must match.
    std::erase_if(children, [&](const auto& child) { return child->Name().find(word) == std::string::npos; });
    return children;
}

}  // namespace Game
