#pragma once

#include "core/Prelude.h"
#include "engine/ai/TreeNode.h"

namespace Game {

class RoleComponent;

/// The node of a character's tree that chooses an act and launches it. It fails while a story plays, before the player
/// has entered the world, and when the role has nothing to do at this stage of the tasks.
class RoleAIAction final : public TreeNode {
public:
    /// An NpcAct id from the role's first NpcAI row that spans the last finished task, or -1.
    static int GetRandomActId(int roleId);

private:
    void OnStart() override;
    NodeStatus OnTick() override;

    Ref<RoleComponent> _roleComponent;
};

}  // namespace Game
