#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/anim/ClipPose.h"

namespace Engine {

class SkeletonPlayer;

/// Keeps its object in one of several named states, each a clip or an animation of the first skeleton on or below the
/// object, and goes from one to the next by itself: a looping state repeats while "Move" is true, a single one goes on
/// to the walking state then, and without "Move" both go to "idle". The change comes one frame after the end of the
/// pass, without blending. It keeps its state and stands still while it is not running; what its clip has changed is
/// then taken back.
///
/// With headings, the object's angle about y only chooses among the versions of a state's animation: "walk_0" to
/// "walk_7" for one picture each, "walk_back" for those that look away, "walk" for the rest. The last two are drawn
/// looking right, and the skeleton's object is mirrored for the left.
class Animator final : public Component {
public:
    static constexpr std::string_view Idle = "idle";

    struct State {
        std::string name;
        bool loops = false;
        std::shared_ptr<const AnimationClip> clip;
        std::string animation;  ///< of the skeleton, when it has no clip
    };
    struct Plan {
        /// Without any, each animation of the skeleton is a state.
        std::vector<State> states;
        std::vector<std::string> loops;  ///< besides "idle" and the walking state
        std::string walk = "walk";
        bool headings = false;
        bool mirrors = true;
    };
    struct Authored {
        std::shared_ptr<const Plan> plan;

        static Authored Read(ComponentReader& reader);
    };

    explicit Animator(const Authored& authored) : plan_(authored.plan) {}

    bool HasState(std::string_view name) const { return FindState(name).has_value(); }
    /// From its start, at once. An unknown state changes nothing.
    void Play(std::string_view name);
    /// It begins in "idle"; empty while it is in none.
    const std::string& StateName() const { return state_.name; }
    /// In passes since the state began: a looping one passes 1 and goes on.
    float NormalizedTime() const;

    /// The bool "Move".
    bool IsMoving() const { return moving_; }
    void SetMoving(bool moving) { moving_ = moving; }
    /// 0 freezes it.
    void SetSpeed(float speed) { speed_ = speed > 0 ? speed : 0; }

    void Describe(std::string& out) const override;

private:
    template <class>
    friend class StepList;

    std::optional<State> FindState(std::string_view name) const;
    Ref<SkeletonPlayer> Figure() const;
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { pose_.Undo(); }
    bool IsAnimating() const { return IsRunning() && !state_.name.empty() && !isResting_; }
    void Advance();
    /// Empty when the state stays.
    std::string_view NextState() const;
    void Show();
    void ChooseVersion(SkeletonPlayer& figure);

    std::shared_ptr<const Plan> plan_;
    mutable Ref<SkeletonPlayer> figure_;  // once it has been found
    ClipPose pose_;
    State state_;
    std::string version_;  // the state's animation that is shown
    int picture_ = -1;     // for which it was chosen
    float length_ = 0, versionLength_ = 0;
    double seconds_ = 0;
    float speed_ = 1;
    bool moving_ = false;
    bool hasEndedPass_ = false;  // in the last step
    bool isResting_ = false;     // a single state has ended, and none can follow
    bool isListed_ = false;
};

}  // namespace Engine
