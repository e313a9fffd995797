// What a character does of its own accord, and how it answers the player.

#include <fmt/core.h>

#include <algorithm>
#include <map>

#include "config/SystemTables.h"
#include "config/WorldTables.h"
#include "core/module/Facade.h"
#include "core/types/TutorialSource.h"
#include "engine/ai/BehaviourTree.h"
#include "engine/anim/Animator.h"
#include "engine/assets/NodeReader.h"
#include "engine/base/Console.h"
#include "engine/base/PerRun.h"
#include "engine/base/Random.h"
#include "engine/iso/Iso.h"
#include "engine/iso/IsoObject.h"
#include "userdata/PlayerRoleAndNPCInfo.h"
#include "world/RoleAndNPCUtils.h"
#include "world/RoleComponent.h"
#include "world/characters/HeadBubbles.h"
#include "world/characters/RoleAIAction.h"
#include "world/characters/RoleAIState.h"
#include "world/characters/RoleMoveAction.h"
#include "world/characters/RoleNormalAction.h"
#include "world/styles/BuildingMediator.h"

namespace Game {
namespace {

/// Rounding may leave somebody this far off the spot where it stands.
constexpr float AtSpot = 0.01f;
constexpr float TapTalkSeconds = 2, ActTalkSeconds = 4;
/// The bubbles of two who stand nearer than this on screen, in units, may cover each other.
constexpr Vec2 BubbleReach{9, 4};
/// Each act says its lines in turn, beginning with any. That outlasts the characters, who are made anew after each
/// level.
struct NextLines {
    // Keyed by the id of the act, so characters who play the same act share one place in its
    // lines. The number only grows; it is brought into range when it is read.
    std::map<int, std::size_t> ofActs;
};
constexpr Vec3 TowardsViewer{0, -30, 0};

// A coordinate that is missing or is no number counts as 0: {"3.5", "2"} gives (3.5, 2, 0).
Vec3 SpotOf(const NpcActConfig& act) {
    const auto part = [&](std::size_t index) {
        return index < act.actCoordinate.size() ? ParseNumber(act.actCoordinate[index]).value_or(0) : 0;
    };
    return {part(0), part(1), part(2)};
}

std::string Words(Vec3 point) {
    return fmt::format("{:.2f}, {:.2f}, {:.2f}", point.x, point.y, point.z);
}

}  // namespace

// The act proceeds through callbacks: OnPathFound starts the walk, OnCharacterAICompleteCB takes
// over at the spot, RoleDoAllAIAction plays the names one after another, and EndAIAct lowers the
// flag raised here. An unknown id returns before BeginCommand, so whatever the character was doing
// goes on.
void RoleComponent::CharacterLaunchAI(int AIActConfigID) {
    const auto act = NpcActCfgManager::Instance().GetConfigByID(AIActConfigID);
    if (!act) return;
    BeginCommand(State::CharacterAIState, {});
    // Must be set before the spot is checked, since OnCharacterAICompleteCB reads the act from
    // here and may run within this very call.
    _currentNPCActConfig = act;
    RoleTree->Set(RoleVariable::StartAIFlag, true);

    const Vec3 spot = SpotOf(*act);
    // No path is needed within 0.01 of the spot: from (2, 3, 0) to (2, 3.005, 0) the distance is
    // 0.005, and the act starts at once.
    if ((spot - _isometricComponent->Position()).Length() <= AtSpot) return OnCharacterAICompleteCB(true);
    // The search runs in world coordinates, while acts name their spot in isometric ones, hence
    // the conversion.
    _characterMoveSeeker->Request(Owner().Position().XY(), Iso::ToWorld(spot),
                                  Bind(this, &RoleComponent::OnPathFound, spot));
}

// The spot is bound to the request just for the message on failure; the walk itself follows the
// points of the path.
void RoleComponent::OnPathFound(Vec3 spot, const Seeker::Path& path) {
    if (path.error.empty()) {
        return _moveAction->SetRoleMoveData("walk", path.points, Bind(this, &RoleComponent::OnCharacterAICompleteCB));
    }
    const Vec2 target = Iso::ToWorld(spot);
    Console::Error("{0}---CusPos:{1}/{2}---TargetPos --iosPostion-({3})/worldPostion-({4})", path.error,
                   Words(_isometricComponent->Position()), Words(Owner().Position()), Words(spot),
                   Words({target.x, target.y, 0}));
    // No walk will follow that could end the act, so StartAIFlag has to be lowered here or it
    // would stay raised.
    EndAIAct();
}

// A walk that reports false ends the act without a turn, an action or a line.
void RoleComponent::OnCharacterAICompleteCB(bool isAtSpot) {
    if (!isAtSpot) return EndAIAct();
    const NpcActConfig& act = *_currentNPCActConfig;
    RoleDoSetAngle({0, act.actFace, 0});
    RoleDoAllAIAction(0);
    SayLineOfAct();
}

void RoleComponent::SayLineOfAct() {
    const std::vector<int>& lines = _currentNPCActConfig->actTalk;
    if (lines.empty()) return;
    std::size_t& next = PerRun<NextLines>()
                            .ofActs.try_emplace(_currentNPCActConfig->id, Random::Looks().Range(0, int(lines.size())))
                            .first->second;
    const auto line = LanguageCfgManager::Instance().GetConfigByID(lines[next % lines.size()]);
    // The counter moves on only after the line has been shown, so a line held back for want of
    // room is the next one to be tried.
    if (!line || !HasRoomToTalk(line->simpChinese)) return;
    Show3DHeadBubble(line->simpChinese, AboveHead, ActTalkSeconds);
    ++next;
}

bool RoleComponent::HasRoomToTalk(const std::string& line) const {
    const bool isStyleBeingChosen = Facade::Instance().HasMediator(BuildingMediator::NAME);
    if (isStyleBeingChosen || TutorialOverlay::IsScreenDark() || !bubbles_->HasRoomFor(line, AboveHead)) return false;
    return std::ranges::none_of(Owner().Parent()->FindAllBelow<RoleComponent>(), [this](const auto& other) {
        const Vec3 apart = other->Owner().Position() - Owner().Position();
        // Both distances must be short for bubbles to collide: a talker 8 across and 3 up keeps
        // this one silent, one 8 across and 5 up does not.
        const bool isNear = std::abs(apart.x) < BubbleReach.x && std::abs(apart.y) < BubbleReach.y;
        return isNear && other.Get() != this && other->bubbles_ && other->bubbles_->IsTalking();
    });
}

// Each finished action calls back with the next index. With two names, 0 and 1 play and 2 ends the
// act; with none, the first call ends it. The place is saved on this ending alone, not when the
// path fails or the act is stopped.
void RoleComponent::RoleDoAllAIAction(std::size_t index) {
    const std::vector<std::string>& names = _currentNPCActConfig->ActName;
    if (index < names.size()) {
        normalAction_->RolePlayNormalAction(names[index], Bind(this, &RoleComponent::RoleDoAllAIAction, index + 1));
    } else {
        EndAIAct();
        SavePlace();
    }
}

// Shared by acts that finish, fail or are stopped. It leaves state_ and _currentNPCActConfig as
// they are, so GetRoleActConfig still returns the act afterwards.
void RoleComponent::EndAIAct() {
    RoleTree->Set(RoleVariable::StartAIFlag, false);
    SetAIState(*RoleTree, RoleAIState::Default);
}

void RoleComponent::SavePlace() const {
    const auto record = PlayerRoleAndNPCInfo::GetCharacterData(_roleId);
    if (!record) return;
    const Vec3 position = _isometricComponent->Position(), angles = Owner().LocalAngles();
    record->characterPosition = {position.x, position.y, position.z};
    record->characterRotation = {angles.x, angles.y, angles.z};
}

void RoleComponent::StopCharacterAIBehavior() {
    _characterMoveSeeker->Cancel();
    _moveAction->CancelMoveAction();
    EndAIAct();
}

void RoleComponent::ReleaseTheStoryOfRole() {
    _animator->SetSpeed(1);
    RoleTree->Set(RoleVariable::StartStory, false);
    RoleTree->Set(RoleVariable::PauseAI, false);
    // Also the legs of one who has walked on through the story, or it would tread on the spot until its next act.
    StopCharacterAIBehavior();
}

// Without an entry for the id the callback runs at once, so a double tap lifts its pause even when
// there is nothing to say.
void RoleComponent::Say(int languageId, float seconds, Delegate<> callback) {
    const auto line = LanguageCfgManager::Instance().GetConfigByID(languageId);
    line ? Show3DHeadBubble(line->simpChinese, AboveHead, seconds, std::move(callback)) : callback();
}

void RoleComponent::CharacterSingleClick() {
    Say(RoleAndNPCUtils::GetRandomClickTalk(_roleId), TapTalkSeconds);
}

void RoleComponent::CharacterDoubleClick() {
    if (_unitType == UnitType::Butterfly) return CharacterLaunchAI(RoleAIAction::GetRandomActId(_roleId));

    Owner().SetLocalAngles(TowardsViewer);
    const std::string act = RoleAndNPCUtils::GetRandomDoubleClickAct(_roleId);
    // The angles have been set by now, so a character without this state still turns, but its
    // behaviour tree is not paused.
    if (!_animator->HasState(act)) return;
    RoleTree->Set(RoleVariable::PauseAI, true);
    if (state_ == State::CharacterAIState) _animator->SetMoving(false);
    _animator->Play(act);
    Say(RoleAndNPCUtils::GetRandomClickTalk(_roleId), TapTalkSeconds,
        Bind(this, &RoleComponent::ResumeAfterDoubleClick, ++doubleClicks_));
}

// The bubble of an earlier double tap calls back as soon as a later one replaces it.
void RoleComponent::ResumeAfterDoubleClick(int click) {
    // With a second double tap during the first bubble, click 1 meets a count of 2 and leaves the
    // pause alone; click 2 matches and lifts it.
    if (click == doubleClicks_) RoleTree->Set(RoleVariable::PauseAI, false);
}

}  // namespace Game
