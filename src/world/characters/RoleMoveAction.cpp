#include "world/characters/RoleMoveAction.h"

#include "engine/anim/Animator.h"
#include "engine/iso/Iso.h"
#include "world/MoveSpeed.h"
#include "world/RoleComponent.h"
#include "world/characters/RoleAIState.h"

namespace Game {

void RoleMoveAction::SetRoleMoveData(std::string incidentalActionName, const std::vector<Vec2>& targetWorldPath,
                                     Delegate<> callback) {
    _animator = Tree().Owner().Find<Animator>();
    _roleComponent = Tree().Owner().Find<RoleComponent>();
    _actionName = std::move(incidentalActionName);
    _moveCallBack = std::move(callback);
    const bool flies = _roleComponent->RoleUnitType() == RoleComponent::UnitType::Butterfly;
    _moveSpeed =
        MoveSpeed::GetRoleMoveSpeed(flies ? RoleMoveSpeedType::ButterflyFly : RoleMoveSpeedType::WomanSlowlyWalk);

    _isometricPath.clear();
    _isoPassPath.clear();
    for (std::size_t i = targetWorldPath.size(); i > 1; --i) {
        _isometricPath.push_back(Iso::FromWorld(targetWorldPath[i - 1]));
    }
    SetAIState(Tree(), RoleAIState::Move);
}

void RoleMoveAction::CancelMoveAction() {
    SetAIState(Tree(), RoleAIState::Default);
    const Ref<Animator> animator = Tree().Owner().Find<Animator>();
    if (!animator->IsMoving()) return;
    animator->SetMoving(false);
    animator->Play(Animator::Idle);
}

NodeStatus RoleMoveAction::OnTick() {
    using State = RoleComponent::CharacterBehaviourState;
    if (!_roleComponent || _roleComponent->CurrentBehaviourState() != State::CharacterAIState) {
        return NodeStatus::Failure;
    }
    if (_isometricPath.empty()) {
        _animator->SetMoving(false);
        std::exchange(_moveCallBack, {})();
        return NodeStatus::Success;
    }
    // At the start, and again after a double tap has stopped the legs.
    if (!_animator->IsMoving()) {
        _animator->SetMoving(true);
        _animator->Play(_actionName);
    }
    if (_roleComponent->StepTowards(_isometricPath.back(), _moveSpeed)) {
        _isoPassPath.push_back(_isometricPath.back());
        _isometricPath.pop_back();
    }
    return NodeStatus::Running;
}

}  // namespace Game
