/*
 * Plays one animation and calls back after a full pass. The stored callback also marks the node as
 * busy: without one, a tick fails.
 */
#include "world/characters/RoleNormalAction.h"

#include "engine/anim/Animator.h"
#include "engine/scene/SceneObject.h"
#include "world/characters/RoleAIState.h"

namespace Game {

void RoleNormalAction::RolePlayNormalAction(std::string_view actionName, Delegate<> callback) {
    SetAIState(Tree(), RoleAIState::DoAction);
    _animator = Tree().Owner().Find<Animator>();
    if (!_animator->HasState(actionName)) return callback();
    _normalActionCallBack = std::move(callback);
    _animator->Play(actionName);
}

NodeStatus RoleNormalAction::OnTick() {
    if (!_normalActionCallBack) return NodeStatus::Failure;
    if (_animator->NormalizedTime() < 1) return NodeStatus::Running;
    // Emptied before the call, so the callback may start the next action.
    std::exchange(_normalActionCallBack, {})();
    return NodeStatus::Success;
}

}  // namespace Game
