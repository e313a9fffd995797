#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Ref.h"

namespace Engine {

class BehaviourTree;
class ComponentReader;

enum class NodeStatus { Failure, Success, Running };

/// A node of a behaviour tree, which owns it. The game derives its actions and conditions from it.
class TreeNode : public Object {
public:
    /// Once, at the tree's first tick.
    virtual void OnStart() {}
    virtual NodeStatus OnTick() = 0;
    /// The tree has been disabled: the node forgets what it was in the middle of.
    virtual void OnReset() {}

protected:
    /// Not yet in the constructor.
    BehaviourTree& Tree() const { return *tree_; }
    /// Those of a selector or a sequence.
    const std::vector<TreeNode*>& Children() const { return children_; }

private:
    friend class BehaviourTree;

    BehaviourTree* tree_ = nullptr;
    std::vector<TreeNode*> children_;
};

/// The nodes that trees can name, by their tag. As with components, the game's own have a capital letter, are added in
/// each run before a template with them is loaded, and may have a record `Authored`.
namespace NodeKinds {

using Maker = std::function<Own<TreeNode>()>;
using Reader = Maker (*)(ComponentReader&);

void Register(std::string tag, Reader reader);
/// `nullptr` for an unknown tag.
Reader Find(const std::string& tag);

template <std::derived_from<TreeNode> T>
Maker ReaderOf(ComponentReader& reader) {
    if constexpr (requires { typename T::Authored; }) {
        return [authored = T::Authored::Read(reader)] { return MakeOwn<T>(authored); };
    } else {
        return [] { return MakeOwn<T>(); };
    }
}

template <std::derived_from<TreeNode> T>
void Register(std::string tag) {
    Register(std::move(tag), ReaderOf<T>);
}

}  // namespace NodeKinds

}  // namespace Engine
