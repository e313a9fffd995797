#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/Prelude.h"
#include "engine/ai/Seeker.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class Animator;
class BehaviourTree;
class IsoObject;
}  // namespace Engine

namespace Game {

class HeadBubbles;
class RoleMoveAction;
class RoleNormalAction;
struct NpcActConfig;

/// A character of the home world. It carries out the commands of stories, answers taps, and otherwise does what its
/// behaviour tree chooses. `RoleAndNPCController` creates it; it goes with the scene.
///
/// A command takes the character from whatever it was doing. Each callback runs once: at the command's end, or in the
/// frame after another command has replaced it or the character has been hidden. Positions are isometric.
class RoleComponent final : public Component {
public:
    enum class CharacterBehaviourState {
        None,
        CharacterMoveState,
        CharacterRotateState,
        CharacterActState,
        CharacterAIState,
    };
    enum class UnitType { Human, Butterfly };

    /// The offset that puts a bubble's tip just above the head, however tall the figure is.
    static constexpr Vec3 AboveHead{0, 1.8f, 0};

    struct Authored {
        UnitType unitType = UnitType::Human;

        static Authored Read(ComponentReader& reader);
    };

    explicit RoleComponent(const Authored& authored);
    ~RoleComponent() override;

    /// Before all else; harmless when repeated. Throws for a template that lacks one of a character's components.
    void InitCharacter();
    int GetRoleId() const { return _roleId; }
    void SetRoleId(int roleId);
    UnitType RoleUnitType() const { return _unitType; }
    CharacterBehaviourState CurrentBehaviourState() const { return state_; }
    const Ref<IsoObject>& IsometricComponent() const { return _isometricComponent; }
    /// At once, with the depth of that place.
    void PlaceAt(Vec3 position);

    // For stories.

    /// Straight there, but only while a story has the characters (`CharacterMode`).
    void CharacterMove(Vec3 target, float speed, std::string_view incidentalActionName, Delegate<> callback);
    /// It stands at the target at once.
    void CharacterMoveCancel(Vec3 target);
    /// `turn` is relative. Only its y is animated, in half a second for a duration of 0.
    void CharacterRotate(Vec3 turn, float duration, std::string_view incidentalActionName, Delegate<> callback);
    /// A turn under way ends at once and calls back; without one the character is turned by `turn`.
    void CharacterRotateCancel(Vec3 turn);
    /// A state of the role's `actionCycle` lasts `duration`, any other one pass. An empty name does nothing, and never
    /// calls back.
    void CharacterAct(std::string_view actionName, float duration, Delegate<> callback = {});
    /// Drops the act's callback.
    void CharacterActCancel();
    /// Calls back at once. A butterfly keeps its angles.
    void RoleDoSetAngle(Vec3 angles, const Delegate<>& callback = {});
    void ReleaseTheStoryOfRole();

    /// Calls back when it has gone again; in the next frame when it is replaced or cannot be shown.
    void Show3DHeadBubble(const std::string& bubbleText, Vec3 headBubblePos, float duration, Delegate<> callback = {});
    /// Marks the speaker of a conversation, until somebody else speaks. Calls back once it shows.
    void Show2DHeadBubble(Vec3 headBubblePos, Delegate<> callback = {});
    void FallSilent();

    // For the camera.

    void CharacterSingleClick();
    void CharacterDoubleClick();

    // For the behaviour tree.

    /// Walks to the spot of that NpcAct row and plays it there. An unknown id does nothing.
    void CharacterLaunchAI(int AIActConfigID);
    /// Ends the act of its own choice, wherever that has got to.
    void StopCharacterAIBehavior();
    /// The act that was launched last; none before the first.
    const std::shared_ptr<const NpcActConfig>& GetRoleActConfig() const { return _currentNPCActConfig; }
    /// One frame of a straight way. True, and it stands there, once it is as good as at the target.
    bool StepTowards(Vec3 target, float speed);

private:
    using State = CharacterBehaviourState;

    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    void BeginCommand(State state, Delegate<> callback);
    void FinishCommand();
    void PlayWhileMoving(std::string_view actionName);
    void Face(Vec3 target);
    void DoFlip(Vec3 way);
    Vec3 AnglesAfter(Vec3 turn) const;
    void StepMove();
    void StepRotation();
    void StepAct();

    void Say(int languageId, float seconds, Delegate<> callback = {});
    bool HasRoomToTalk(const std::string& line) const;
    void SayLineOfAct();
    void ResumeAfterDoubleClick(int click);
    void OnPathFound(Vec3 spot, const Seeker::Path& path);
    void OnCharacterAICompleteCB(bool isAtSpot);
    void RoleDoAllAIAction(std::size_t index);
    void EndAIAct();
    void SavePlace() const;

    int _roleId = 0;
    UnitType _unitType;
    Ref<BehaviourTree> RoleTree;
    Ref<Animator> _animator;
    Ref<RoleMoveAction> _moveAction;
    Ref<RoleNormalAction> normalAction_;
    Ref<Seeker> _characterMoveSeeker;
    Ref<IsoObject> _isometricComponent;
    Own<HeadBubbles> bubbles_;

    State state_ = State::None;
    Delegate<> onCommandDone_;
    Vec3 _moveTargetPosition;
    float _moveSpeed = 0;
    Vec3 _rotateTargetRotation, _calculatedCharacterRotation;
    float _rotateSpeed = 0, _rotationAccumulation = 0;
    bool _isCyclicAction = false;
    double _actionEndTime = 0;  // in game time

    std::shared_ptr<const NpcActConfig> _currentNPCActConfig;
    int doubleClicks_ = 0;
};

}  // namespace Game
