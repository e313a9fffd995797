#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ai/TreeNode.h"
#include "engine/scene/Component.h"

namespace Engine {

/// `<tree>`: decides what its object does, once a frame. Every tick starts at the root and remembers no running node,
/// so a changed variable acts at once.
class BehaviourTree final : public Component {
public:
    using Variables = std::map<std::string, int, std::less<>>;

    struct NodePlan {
        NodeKinds::Maker make;
        std::vector<NodePlan> children;
    };
    struct Authored {
        Variables variables;
        std::shared_ptr<const NodePlan> root;

        static Authored Read(ComponentReader& reader);
    };

    explicit BehaviourTree(const Authored& authored);

    /// An attribute that holds the value of a variable: an integer, "true" or "false".
    static int ReadValue(ComponentReader& reader, std::string_view attribute, int fallback = 0);

    /// A bool is 0 or 1, and an undeclared variable 0.
    int Get(std::string_view variable) const;
    void Set(std::string_view variable, int value) { variables_.insert_or_assign(std::string(variable), value); }

    /// The first of that class, depth first.
    template <class T>
    Ref<T> FindNode() const {
        for (const auto& node : nodes_) {
            if (T* found = dynamic_cast<T*>(node.Get())) return found;
        }
        return {};
    }
    /// How many have begun.
    std::int64_t Ticks() const { return ticks_; }

    void Describe(std::string& out) const override;

private:
    TreeNode* Build(const NodePlan& plan);
    void OnFrame() override;
    void OnDisabled() override;

    Variables variables_;
    std::vector<Own<TreeNode>> nodes_;  // the root first
    std::int64_t ticks_ = 0;
};

}  // namespace Engine
