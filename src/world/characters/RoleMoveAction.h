#pragma once

#include <string>
#include <vector>

#include "core/Prelude.h"
#include "engine/ai/TreeNode.h"
#include "engine/ai/Walk.h"
#include "engine/base/Delegate.h"
#include "engine/base/Math.h"

namespace Engine {
class Animator;
}

namespace Game {

class RoleComponent;

/// The node of a character's tree that walks a found path among the other characters, or flies it over their heads.
class RoleMoveAction final : public TreeNode {
public:
    /// The path begins where the character stands. The callback tells whether it has come to the end; if not, it has
    /// waited for room for too long.
    void SetRoleMoveData(std::string incidentalActionName, const std::vector<Vec2>& targetWorldPath,
                         Delegate<bool> callback);
    /// Brings the character to a stand, whoever has set it walking.
    void CancelMoveAction();
    /// In iso units a second; none while it stands.
    Vec2 Velocity() const;

private:
    NodeStatus OnTick() override;
    std::vector<Walk::Other> Others() const;
    void SetLegsMoving(bool areMoving);
    NodeStatus Finish(bool hasArrived);

    std::string _actionName;
    float _moveSpeed = 0;
    Delegate<bool> _moveCallBack;
    Walk walk_;
    Vec2 velocity_;  // of the latest step
    int waitedFrames_ = 0;
    Ref<Animator> _animator;
    Ref<RoleComponent> _roleComponent;
};

}  // namespace Game
