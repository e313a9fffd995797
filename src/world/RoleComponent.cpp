/*
 * Moves, turns and animates one character on command, one command at a time. InitCharacter must
 * come first, as it finds the parts that the rest use unchecked. BeginCommand stops the
 * character's own behaviour, stores the callback and sets the state; OnFrame then advances that
 * state until FinishCommand clears it and calls back. A command that is displaced, or cut off by
 * disabling, still has its callback handed to CallNextFrame. PlaceAt is the one way to a new
 * position, so that depth always follows place.
 */
#include "world/RoleComponent.h"

#include <fmt/core.h>

#include <algorithm>
#include <stdexcept>

#include "config/WorldTables.h"
#include "engine/ai/BehaviourTree.h"
#include "engine/anim/Animator.h"
#include "engine/base/Clock.h"
#include "engine/iso/Iso.h"
#include "engine/iso/IsoObject.h"
#include "engine/scene/ComponentKinds.h"
#include "engine/scene/Renderer.h"
#include "world/FacilityUtils.h"
#include "world/RoleAndNPCController.h"
#include "world/RoleAndNPCUtils.h"
#include "world/characters/CallNextFrame.h"
#include "world/characters/HeadBubbles.h"
#include "world/characters/RoleMoveAction.h"
#include "world/characters/RoleNormalAction.h"

namespace Game {
namespace {

// In iso units; StepTowards counts anything this near as arrived.
constexpr float ArrivalDistance = 0.01f;
constexpr float MostDegreesPerFrame = 30;
constexpr float UsualTurnSeconds = 0.5f;
constexpr auto FrameSeconds = static_cast<float>(Clock::FrameSeconds);

/// Into -180 to 180.
float Folded(float degrees) {
    const float rest = std::fmod(degrees, 360.0f);
    if (rest < -180) return rest + 360;
    return rest > 180 ? rest - 360 : rest;
}

}  // namespace

RoleComponent::Authored RoleComponent::Authored::Read(ComponentReader& reader) {
    return {
        reader.Choice("unitType", {{"Human", UnitType::Human}, {"Butterfly", UnitType::Butterfly}}, UnitType::Human)};
}

RoleComponent::RoleComponent(const Authored& authored) : _unitType(authored.unitType) {}
RoleComponent::~RoleComponent() = default;

void RoleComponent::InitCharacter() {
    // The bubbles double as the sign that setup is done.
    if (bubbles_) return;
    _isometricComponent = Owner().Find<IsoObject>();
    _animator = Owner().Find<Animator>();
    _characterMoveSeeker = Owner().Find<Seeker>();
    RoleTree = Owner().Find<BehaviourTree>();
    // Without a tree both nodes stay null, so the check below covers the tree as well.
    _moveAction = RoleTree ? RoleTree->FindNode<RoleMoveAction>() : nullptr;
    normalAction_ = RoleTree ? RoleTree->FindNode<RoleNormalAction>() : nullptr;
    // Thrown before the bubbles are made, so a failed setup does not pass for a finished one at
    // the next call.
    if (!_isometricComponent || !_animator || !_characterMoveSeeker || !_moveAction || !normalAction_) {
        throw std::runtime_error(fmt::format("The template {} is not built on Character.prefab", Owner().Name()));
    }
    RoleTree->SetEnabled(true);

    bubbles_ = MakeOwn<HeadBubbles>();
    if (_unitType == UnitType::Butterfly) {
        _characterMoveSeeker->LimitTo("ButterflyRP");
        if (const auto figure = Owner().FindBelow<Renderer>()) figure->SetAlwaysOnTop(true);
    } else {
        _characterMoveSeeker->LimitTo("RoleRP");
        bubbles_->CreateRoleUI(Owner());
    }
}

void RoleComponent::OnDestroyed() {
    bubbles_ = nullptr;
}

void RoleComponent::SetRoleId(int roleId) {
    _roleId = roleId;
    bubbles_->SetRoleId(roleId);
}

void RoleComponent::Show3DHeadBubble(const std::string& bubbleText, Vec3 headBubblePos, float duration,
                                     Delegate<> callback) {
    bubbles_->Show3D(bubbleText, headBubblePos, duration, std::move(callback));
}

void RoleComponent::Show2DHeadBubble(Vec3 headBubblePos, Delegate<> callback) {
    // The given height is ignored in favour of the fixed one above the head.
    bubbles_->Show2D({headBubblePos.x, AboveHead.y, headBubblePos.z}, std::move(callback));
}

void RoleComponent::FallSilent() {
    bubbles_->CutShort();
}

void RoleComponent::PlaceAt(Vec3 position) {
    _isometricComponent->SetPosition(position);
    FacilityUtils::SetRoleSimulateZ(Owner());
}

bool RoleComponent::StepTowards(Vec3 target, float speed) {
    const Vec3 from = _isometricComponent->Position(), way = target - from;
    const float distance = way.Length(), step = speed * FrameSeconds;
    const bool isThere = distance <= ArrivalDistance;
    if (!isThere) Face(target);
    // A step that would overshoot lands exactly on the target. The division is reached only with a
    // distance above ArrivalDistance.
    PlaceAt(isThere || step >= distance ? target : from + way * (step / distance));
    return isThere;
}

void RoleComponent::Face(Vec3 target) {
    const Vec3 from = _isometricComponent->Position();
    const float heading = RoleAndNPCUtils::GetRotateY(target, from);
    // GetRotateY gives 0 when the target is this very point, which leaves no direction to face.
    if (heading == 0) return;
    if (_unitType == UnitType::Butterfly) return DoFlip(target - from);
    const float now = Owner().LocalAngles().y;
    // Folding picks the shorter way and the clamp spreads a large turn over frames: from 10
    // towards 285 the difference of 275 becomes -85, and this frame turns by -30 to -20.
    const float turn = std::clamp(Folded(heading - now), -MostDegreesPerFrame, MostDegreesPerFrame);
    Owner().SetLocalAngles({0, Folded(now + turn), 0});
}

void RoleComponent::DoFlip(Vec3 way) {
    // Without it, rounding would flip one that flies straight up the screen to and fro.
    constexpr float Slack = 0.01f;
    // Left must make up more than a hundredth of the way's length; anything less, straight up
    // included, faces right.
    const bool fliesLeft = Iso::ToWorld(way).x < -Slack * way.Length();
    // A butterfly is mirrored by its scale alone, so a rotation left from elsewhere is cleared.
    Owner().SetLocalAngles({});
    Owner().SetLocalScale({fliesLeft ? -1.0f : 1.0f, 1, 1});
}

void RoleComponent::OnFrame() {
    switch (state_) {
        case State::CharacterMoveState: return StepMove();
        case State::CharacterRotateState: return StepRotation();
        case State::CharacterActState: return StepAct();
        case State::None:
        case State::CharacterAIState: return;
    }
}

// A hidden character takes no more steps, so whoever waits for it would wait for good.
void RoleComponent::OnDisabled() {
    state_ = State::None;
    CallNextFrame(this, std::exchange(onCommandDone_, {}));
}

void RoleComponent::BeginCommand(State state, Delegate<> callback) {
    StopCharacterAIBehavior();
    // The new callback goes in as the old one comes out, so whoever waited for the displaced
    // command still hears of its end.
    CallNextFrame(this, std::exchange(onCommandDone_, std::move(callback)));
    state_ = state;
}

// The callback comes last: it may give the next command.
void RoleComponent::FinishCommand() {
    state_ = State::None;
    _animator->SetMoving(false);
    // Emptied before it is called, so that a command given inside the callback keeps the callback
    // it brings.
    std::exchange(onCommandDone_, {})();
}

void RoleComponent::PlayWhileMoving(std::string_view actionName) {
    // Without a name the animator goes on with what it plays.
    if (actionName.empty()) return;
    _animator->SetMoving(true);
    _animator->Play(actionName);
}

void RoleComponent::CharacterMove(Vec3 target, float speed, std::string_view incidentalActionName,
                                  Delegate<> callback) {
    BeginCommand(State::CharacterMoveState, std::move(callback));
    _moveTargetPosition = target;
    _moveSpeed = speed;
    PlayWhileMoving(incidentalActionName);
}

void RoleComponent::StepMove() {
    const CharacterMode mode = RoleAndNPCController::Instance().CurrentCharacterMode;
    // In other modes the move is only held up: state and target stay, and it goes on when the mode
    // returns.
    if (mode != CharacterMode::InScenarioMode && mode != CharacterMode::InPlantMode) return;
    if (StepTowards(_moveTargetPosition, _moveSpeed)) FinishCommand();
}

void RoleComponent::CharacterMoveCancel(Vec3 target) {
    // Ends any command under way and passes its callback on, then leaves the character without a
    // state.
    BeginCommand(State::None, {});
    _animator->Play(Animator::Idle);
    PlaceAt(target);
}

Vec3 RoleComponent::AnglesAfter(Vec3 turn) const {
    const Vec3 now = Owner().LocalAngles();
    // Only y is folded: 170 turned by 20 gives -170.
    return {now.x + turn.x, Folded(Folded(now.y) + turn.y), now.z + turn.z};
}

void RoleComponent::CharacterRotate(Vec3 turn, float duration, std::string_view incidentalActionName,
                                    Delegate<> callback) {
    BeginCommand(State::CharacterRotateState, std::move(callback));
    _rotateTargetRotation = turn;
    // The speed comes from the y turn alone: 90 degrees in 2 seconds make 45 a second. A duration
    // of zero or less takes the usual half second, so 90 degrees make 180 a second.
    _rotateSpeed = std::abs(turn.y) / (duration > 0 ? duration : UsualTurnSeconds);
    _rotationAccumulation = 0;
    // Fixed before the first step, so the end can set exact angles, free of the rounding that the
    // steps add up. It also brings in the x and z turns, which the steps leave out.
    _calculatedCharacterRotation = AnglesAfter(turn);
    PlayWhileMoving(incidentalActionName);
}

void RoleComponent::StepRotation() {
    const float left = std::abs(_rotateTargetRotation.y) - _rotationAccumulation;
    // Written as a negation so that NaN ends the turn too. A turn of zero ends at its first step.
    if (!(left > 0)) return CharacterRotateCancel({});
    const float step = _rotateSpeed * FrameSeconds;
    _rotationAccumulation += step;
    // The last step is cut to what is left, and the sign of the wanted turn gives the direction.
    Owner().Turn({0, 1, 0}, std::copysign(std::min(step, left), _rotateTargetRotation.y));
}

void RoleComponent::CharacterRotateCancel(Vec3 turn) {
    // During a rotation the argument is ignored and the character jumps to the end already worked
    // out. Otherwise the turn is added to the angles of now.
    if (state_ != State::CharacterRotateState) {
        BeginCommand(State::None, {});
        _calculatedCharacterRotation = AnglesAfter(turn);
    }
    Owner().SetLocalAngles(_calculatedCharacterRotation);
    FinishCommand();
}

void RoleComponent::CharacterAct(std::string_view actionName, float duration, Delegate<> callback) {
    if (actionName.empty()) return;
    BeginCommand(State::CharacterActState, std::move(callback));
    const auto role = RoleCfgManager::Instance().GetConfigByID(_roleId);
    // Acts listed as cyclic for the role would repeat without end, so StepAct stops them by the
    // clock; the others end with their animation, whatever duration was asked for.
    _isCyclicAction = role && std::ranges::count(role->actionCycle, actionName) > 0;
    _actionEndTime = Clock::GameTime() + duration;
    _animator->SetMoving(_isCyclicAction);
    _animator->Play(actionName);
}

void RoleComponent::StepAct() {
    if (_isCyclicAction) {
        // The tolerance keeps a rounding error in the clock from costing one more frame.
        if (Clock::GameTime() + Clock::Tolerance < _actionEndTime) return;
        _animator->Play(Animator::Idle);
    } else if (_animator->NormalizedTime() < 1) {
        return;
    }
    FinishCommand();
}

void RoleComponent::CharacterActCancel() {
    if (state_ != State::CharacterActState) return;
    _isCyclicAction = false;
    // Dropped without being called, unlike the callback of a command displaced through
    // BeginCommand.
    onCommandDone_ = {};
    _animator->SetMoving(false);
    _animator->Play(Animator::Idle);
}

void RoleComponent::RoleDoSetAngle(Vec3 angles, const Delegate<>& callback) {
    // A butterfly keeps its angles, as its direction lies in its scale. The callback runs at once
    // for either kind.
    if (_unitType == UnitType::Human) Owner().SetLocalAngles(angles);
    callback();
}

}  // namespace Game
