/*
 * Moves a character along a path, one step a tick. SetRoleMoveData has to come first: it builds
 * the walk, which OnTick then asks for the next aim until the last leg is done or the wait has
 * been too long. The nodes of different characters read each other's Velocity to keep out of the
 * way, and it counts only while the animator is moving.
 */
#include "world/characters/RoleMoveAction.h"

#include "engine/ai/BehaviourTree.h"
#include "engine/anim/Animator.h"
#include "engine/base/Clock.h"
#include "engine/iso/Iso.h"
#include "engine/iso/IsoObject.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/records/FacilityGround.h"
#include "world/MoveSpeed.h"
#include "world/RoleAndNPCController.h"
#include "world/RoleComponent.h"
#include "world/characters/RoleAIState.h"

namespace Game {
namespace {

constexpr double MostSecondsWaited = 10;

}  // namespace

void RoleMoveAction::SetRoleMoveData(std::string incidentalActionName, const std::vector<Vec2>& targetWorldPath,
                                     Delegate<bool> callback) {
    _animator = Tree().Owner().Find<Animator>();
    _roleComponent = Tree().Owner().Find<RoleComponent>();
    _actionName = std::move(incidentalActionName);
    _moveCallBack = std::move(callback);
    const bool flies = _roleComponent->RoleUnitType() == RoleComponent::UnitType::Butterfly;
    _moveSpeed =
        MoveSpeed::GetRoleMoveSpeed(flies ? RoleMoveSpeedType::ButterflyFly : RoleMoveSpeedType::WomanSlowlyWalk);

    std::vector<Vec2> way;
    // Walls and positions are in iso units, so the path has to be as well.
    for (const Vec2 point : targetWorldPath) way.push_back(Iso::FromWorld(point).XY());
    std::vector<Rect> walls;
    for (const auto& [guid, facility] : PlayerFacilityInfo::FacilityModelDict()) {
        // Facilities that are hidden or have no ground do not block. The walls are gathered once,
        // so changes during the walk are not noticed.
        if (const auto ground = GroundOf(*facility); ground && !facility->IsHide) walls.push_back(*ground);
    }
    walk_ = flies ? Walk::Flight(way) : Walk(way, _moveSpeed, std::move(walls));
    velocity_ = {};
    waitedFrames_ = 0;
    SetAIState(Tree(), RoleAIState::Move);
}

void RoleMoveAction::CancelMoveAction() {
    SetAIState(Tree(), RoleAIState::Default);
    velocity_ = {};
    // Looked up anew, as `_animator` is empty until a first path is set. The walk and its callback
    // are kept, and a later tick goes on with them.
    const Ref<Animator> animator = Tree().Owner().Find<Animator>();
    if (!animator->IsMoving()) return;
    animator->SetMoving(false);
    animator->Play(Animator::Idle);
}

Vec2 RoleMoveAction::Velocity() const {
    // Characters that have never walked have no animator here and count as standing.
    return _animator && _animator->IsMoving() ? velocity_ : Vec2{};
}

NodeStatus RoleMoveAction::OnTick() {
    using State = RoleComponent::CharacterBehaviourState;
    if (!_roleComponent || _roleComponent->CurrentBehaviourState() != State::CharacterAIState) {
        return NodeStatus::Failure;
    }
    const Vec3 place = _roleComponent->IsometricComponent()->Position();
    const std::optional<Vec2> aim = walk_.Next(place.XY(), Others());
    if (!aim) {
        // Only frames in a row count, since any aim resets the number. At 30 frames a second, for
        // example, the limit is 300, and the 301st frame gives up.
        if (++waitedFrames_ > Clock::FramesIn(MostSecondsWaited)) return Finish(false);
        velocity_ = {};
        SetLegsMoving(false);
        return NodeStatus::Running;
    }
    waitedFrames_ = 0;
    SetLegsMoving(true);
    const bool isThere = _roleComponent->StepTowards({aim->x, aim->y, 0}, _moveSpeed);
    // Measured from the step really made, not from `_moveSpeed`: 0.1 units in a frame of 0.05
    // seconds make 2 a second.
    velocity_ = (_roleComponent->IsometricComponent()->Position() - place).XY() / float(Clock::FrameSeconds);
    // Reaching a corner before the last leg only leads to the next aim.
    return isThere && walk_.IsOnLastLeg() ? Finish(true) : NodeStatus::Running;
}

// Butterflies are not in anybody's way. Whoever walks for a story counts as standing where it is.
std::vector<Walk::Other> RoleMoveAction::Others() const {
    std::vector<Walk::Other> others;
    for (const Ref<RoleComponent>& role : RoleAndNPCController::Instance().Everybody()) {
        if (role == _roleComponent || role->RoleUnitType() == RoleComponent::UnitType::Butterfly) continue;
        // Every character but the butterflies must have a tree with this node.
        const auto move = role->Owner().Find<BehaviourTree>()->FindNode<RoleMoveAction>();
        others.push_back({role->IsometricComponent()->Position().XY(), move->Velocity()});
    }
    return others;
}

// They move at the start, and again after a wait or a double tap has stopped them.
void RoleMoveAction::SetLegsMoving(bool areMoving) {
    // Without this the animation would be started again each frame.
    if (_animator->IsMoving() == areMoving) return;
    _animator->SetMoving(areMoving);
    _animator->Play(areMoving ? _actionName : std::string(Animator::Idle));
}

NodeStatus RoleMoveAction::Finish(bool hasArrived) {
    velocity_ = {};
    _animator->SetMoving(false);
    // Emptied before the call, so the callback may set a new path with its own callback. The node
    // succeeds even after giving up; only the argument tells the difference.
    std::exchange(_moveCallBack, {})(hasArrived);
    return NodeStatus::Success;
}

}  // namespace Game
