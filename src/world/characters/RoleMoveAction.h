#pragma once

#include <string>
#include <vector>

#include "core/Prelude.h"
#include "engine/ai/TreeNode.h"
#include "engine/base/Delegate.h"
#include "engine/base/Math.h"

namespace Engine {
class Animator;
}

namespace Game {

class RoleComponent;

/// The node of a character's tree that walks a found path, point by point.
class RoleMoveAction final : public TreeNode {
public:
    /// The path begins where the character stands. The callback runs at the end of the walk, wherever that is.
    void SetRoleMoveData(std::string incidentalActionName, const std::vector<Vec2>& targetWorldPath,
                         Delegate<> callback);
    /// Brings the character to a stand, whoever has set it walking.
    void CancelMoveAction();
    /// Back through the points passed; the walk ends at the first of them.
    void GoBack() { _isometricPath = std::exchange(_isoPassPath, {}); }

private:
    NodeStatus OnTick() override;

    std::string _actionName;
    float _moveSpeed = 0;
    Delegate<> _moveCallBack;
    std::vector<Vec3> _isometricPath;  // the next one last
    std::vector<Vec3> _isoPassPath;
    Ref<Animator> _animator;
    Ref<RoleComponent> _roleComponent;
};

}  // namespace Game
