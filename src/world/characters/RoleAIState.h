#pragma once

#include <string_view>

#include "core/Prelude.h"
#include "engine/ai/BehaviourTree.h"

namespace Game {

/// An act goes from `Default` over `Move` and `DoAction` back to `Default`.
enum class RoleAIState { None, Default, Move, Rotate, DoAction, Talk };

/// The variables of a character's tree.
namespace RoleVariable {
inline constexpr std::string_view AIState = "roleAIState";
inline constexpr std::string_view StartAIFlag = "startAIFlag";  ///< from the choice of an act to its end
inline constexpr std::string_view PauseAI = "pauseAI";
inline constexpr std::string_view StartStory = "startStory";
}  // namespace RoleVariable

inline RoleAIState AIStateOf(const BehaviourTree& tree) {
    return static_cast<RoleAIState>(tree.Get(RoleVariable::AIState));
}

inline void SetAIState(BehaviourTree& tree, RoleAIState state) {
    tree.Set(RoleVariable::AIState, static_cast<int>(state));
}

}  // namespace Game
