#pragma once

#include <string_view>

#include "core/Prelude.h"
#include "engine/ai/TreeNode.h"
#include "engine/base/Delegate.h"

namespace Engine {
class Animator;
}

namespace Game {

/// The node of a character's tree that waits for one pass of an act's animation.
class RoleNormalAction final : public TreeNode {
public:
    /// For a state that the character lacks, the callback runs at once.
    void RolePlayNormalAction(std::string_view actionName, Delegate<> callback);

private:
    NodeStatus OnTick() override;

    Ref<Animator> _animator;
    Delegate<> _normalActionCallBack;
};

}  // namespace Game
