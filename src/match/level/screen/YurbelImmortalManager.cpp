/*
 * Plays a skeleton's reaction animations once each and then returns it to a looping mood chosen
 * from the steps left. `SetSkeleton` has to find a player first; until then, reactions and loops
 * do nothing.
 */
#include "match/level/screen/YurbelImmortalManager.h"

#include <array>

#include "engine/scene/SceneObject.h"
#include "match/MatchProxy.h"

namespace Game {
namespace {

std::string_view AnimationOf(ImmortalAnimState state) {
    // Indexed by the state's numeric value, so the order must follow `ImmortalAnimState`; states 4
    // and 5 share "shifa".
    constexpr std::array names = {"sikao", "kaixin", "guzhang", "xingxingyan", "shifa", "shifa", "jiaoji", "jusang"};
    const auto index = static_cast<size_t>(state);
    return index < names.size() ? names[index] : "";
}

}  // namespace

void YurbelImmortalManager::SetSkeleton(const Ref<SceneObject>& mascot) {
    _yurbelSkeletonAnim = mascot ? mascot->FindBelow<SkeletonPlayer>() : nullptr;
    Loop(ImmortalAnimState::Idle);
}

void YurbelImmortalManager::PlayAnimation(ImmortalAnimState animState) {
    const std::string_view name = AnimationOf(animState);
    if (!_yurbelSkeletonAnim || !_yurbelSkeletonAnim->HasAnimation(name)) return;

    const Ref<MatchProxy> level = MatchProxy::Find();
    if (level->IsDownTo(0)) return Loop(ImmortalAnimState::StepOver);
    const Ref<SkeletonPlay> play = _yurbelSkeletonAnim->Play(0, name, false);
    if (level->IsPassCurrentInstance()) return;
    // The mood is settled when the reaction starts, not when it completes.
    const auto mood = level->IsDownTo(MatchProxy::FewSteps) ? ImmortalAnimState::StepLimit : ImmortalAnimState::Idle;
    play->OnComplete().Add(Bind(this, &YurbelImmortalManager::Loop, mood));
}

void YurbelImmortalManager::Loop(ImmortalAnimState mood) const {
    if (_yurbelSkeletonAnim) _yurbelSkeletonAnim->Play(0, AnimationOf(mood), true);
}

}  // namespace Game
