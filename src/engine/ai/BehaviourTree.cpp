/*
 * Turns a `<tree>` element into a shared plan and builds each component's own nodes from it.
 * `Read` collects the start values of the variables and one nested `NodePlan`, and the constructor
 * copies the variables and calls the makers in the plan. From then on each frame ticks the root
 * alone, and parents pass the tick down to their children. Variables are the state that the nodes
 * share.
 */
#include "engine/ai/BehaviourTree.h"

#include <fmt/core.h>

#include "engine/scene/ComponentKinds.h"

namespace Engine {
namespace {

BehaviourTree::NodePlan ReadNode(ComponentReader& reader) {
    const std::string& tag = reader.Tag();
    BehaviourTree::NodePlan plan;
    if (const NodeKinds::Reader read = NodeKinds::Find(tag)) {
        plan.make = read(reader);
    } else {
        reader.PassUnknownKind();
    }
    for (const DataNode& child : reader.Node().children) {
        ComponentReader below = reader.For(child);
        if (tag != "selector" && tag != "sequence") below.UnknownTag();
        plan.children.push_back(ReadNode(below));
    }
    return plan;
}

}  // namespace

BehaviourTree::Authored BehaviourTree::Authored::Read(ComponentReader& reader) {
    Authored authored;
    for (const DataNode& child : reader.Node().children) {
        ComponentReader line = reader.For(child);
        if (child.tag == "variable") {
            authored.variables[line.RequiredText("name")] = ReadValue(line, "value");
            continue;
        }
        if (authored.root) line.Problem("a tree has only one root");
        authored.root = std::make_shared<NodePlan>(ReadNode(line));
    }
    if (!authored.root) reader.Problem("a tree needs a root");
    return authored;
}

int BehaviourTree::ReadValue(ComponentReader& reader, std::string_view attribute, int fallback) {
    const std::string* text = reader.Node().Find(attribute);
    // Without the attribute `text` is null, so the call goes to `Integer` with the fallback.
    const bool isBool = text && (*text == "true" || *text == "false");
    return isBool ? reader.Flag(attribute) : reader.Integer(attribute, fallback);
}

BehaviourTree::BehaviourTree(const Authored& authored) : variables_(authored.variables) {
    Build(*authored.root);
}

TreeNode* BehaviourTree::Build(const NodePlan& plan) {
    // A node is stored before its children are built, so the root is `nodes_.front()` and
    // `FindNode` searches depth first.
    TreeNode* node = nodes_.emplace_back(plan.make()).Get();
    // Set only after the maker has run, which is why `Tree()` is out of bounds in a node's
    // constructor.
    node->tree_ = this;
    for (const NodePlan& child : plan.children) node->children_.push_back(Build(child));
    return node;
}

int BehaviourTree::Get(std::string_view variable) const {
    const auto found = variables_.find(variable);
    return found == variables_.end() ? 0 : found->second;
}

void BehaviourTree::OnFrame() {
    // Counts before anything runs, so nodes see 1 in the first tick. `Wait` needs this: in a tick
    // numbered 0, its idle mark of -1 would pass for the tick before.
    if (ticks_++ == 0) {
        for (const auto& node : nodes_) node->OnStart();
    }
    nodes_.front()->OnTick();
}

void BehaviourTree::OnDisabled() {
    // `ticks_` stays as it is, so `OnStart` does not come a second time.
    for (const auto& node : nodes_) node->OnReset();
}

void BehaviourTree::Describe(std::string& out) const {
    for (const auto& [name, value] : variables_) out += fmt::format(" {}={}", name, value);
}

}  // namespace Engine
