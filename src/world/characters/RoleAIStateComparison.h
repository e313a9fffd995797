/*
 * Lets a character's tree branch on a state: each tick compares a variable of the tree with one
 * authored state and answers success or failure, never running.
 */
#pragma once

#include "engine/scene/ComponentKinds.h"
#include "world/characters/RoleAIState.h"

namespace Game {

/// A condition of a character's tree: `<RoleAIStateComparison aiState1="roleAIState" aiState2="Move"/>`.
class RoleAIStateComparison final : public TreeNode {
public:
    struct Authored {
        std::string aiState1;  ///< a variable
        RoleAIState aiState2;

        static Authored Read(ComponentReader& reader) {
            using enum RoleAIState;
            const NodeReader::Choices<RoleAIState> states{{"None", None},     {"Default", Default},   {"Move", Move},
                                                          {"Rotate", Rotate}, {"DoAction", DoAction}, {"Talk", Talk}};
            // `aiState1` must be given, while `aiState2` falls back to `Default`.
            return {reader.RequiredText("aiState1"), reader.Choice("aiState2", states, Default)};
        }
    };

    explicit RoleAIStateComparison(Authored authored) : states_(std::move(authored)) {}

private:
    NodeStatus OnTick() override {
        // Variables hold the enum's number, as `SetAIState` stores it, so `Move` is compared as 2.
        const bool isSame = Tree().Get(states_.aiState1) == static_cast<int>(states_.aiState2);
        return isSame ? NodeStatus::Success : NodeStatus::Failure;
    }

    Authored states_;
};

}  // namespace Game
