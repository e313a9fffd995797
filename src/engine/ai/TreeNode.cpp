/*
 * Holds the built-in nodes of behaviour trees and the table that finds a node's reader by its tag.
 * A reader takes a node's attributes once and returns a maker, which can then build that node for
 * many trees. While a tree runs, statuses travel upwards: the series nodes decide by them whether
 * to tick the next child.
 */
#include "engine/ai/TreeNode.h"

#include <map>

#include "engine/ai/BehaviourTree.h"
#include "engine/base/Clock.h"
#include "engine/base/PerRun.h"
#include "engine/base/Random.h"
#include "engine/scene/ComponentKinds.h"

namespace Engine {
namespace {

/// Ticks its children in order for as long as they answer `GoOn`.
template <NodeStatus GoOn>
class Series final : public TreeNode {
    // With `Failure` as `GoOn` this is a selector: children answering Failure, Running, Success
    // give Running, and the third is not ticked. Without children the answer is `GoOn` itself.
    NodeStatus OnTick() override {
        for (TreeNode* child : Children()) {
            if (const NodeStatus status = child->OnTick(); status != GoOn) return status;
        }
        return GoOn;
    }
};

class Condition final : public TreeNode {
public:
    struct Authored {
        std::string variable;
        int value = 0;

        static Authored Read(ComponentReader& reader) {
            // Without `is` the wanted value is `true`, that is 1.
            return {reader.RequiredText("variable"), BehaviourTree::ReadValue(reader, "is", true)};
        }
    };

    explicit Condition(Authored authored) : wanted_(std::move(authored)) {}

private:
    NodeStatus OnTick() override {
        return Tree().Get(wanted_.variable) == wanted_.value ? NodeStatus::Success : NodeStatus::Failure;
    }

    Authored wanted_;
};

// Running ends a selector and a sequence alike, so siblings after this node are not reached.
class Hold final : public TreeNode {
    NodeStatus OnTick() override { return NodeStatus::Running; }
};

/// Runs for a random time, then succeeds once. It begins anew after that, and after a tick that has passed it by.
class Wait final : public TreeNode {
public:
    struct Authored {
        Vec2 seconds, first;  ///< ranges

        static Authored Read(ComponentReader& reader) {
            reader.Require("seconds");
            const Vec2 seconds = reader.Vector2("seconds");
            return {seconds, reader.Vector2("first", seconds)};
        }
    };

    explicit Wait(const Authored& authored) : seconds_(authored.seconds), next_(authored.first) {}

private:
    NodeStatus OnTick() override {
        const std::int64_t now = Tree().Ticks();
        // A last tick other than the one just before means that the wait is new or was passed by,
        // so a new time is drawn.
        if (std::exchange(lastTick_, now) != now - 1) {
            // `first` serves for one draw only; every later one uses `seconds`.
            const Vec2 range = std::exchange(next_, seconds_);
            // Begun in tick 10 with 30 frames to wait, it runs in ticks 10 to 39 and succeeds in
            // tick 40.
            endTick_ = now + Clock::FramesIn(Random::Looks().Float(range.x, range.y));
        }
        if (now < endTick_) return NodeStatus::Running;
        // Without this the next tick would look like a continuation, and the node would succeed
        // again at once instead of waiting.
        OnReset();
        return NodeStatus::Success;
    }
    void OnReset() override { lastTick_ = -1; }

    Vec2 seconds_, next_;
    std::int64_t lastTick_ = -1, endTick_ = 0;
};

struct Kinds {
    std::map<std::string, NodeKinds::Reader> readers{
        {"hold", NodeKinds::ReaderOf<Hold>},
        {"if", NodeKinds::ReaderOf<Condition>},
        {"selector", NodeKinds::ReaderOf<Series<NodeStatus::Failure>>},
        {"sequence", NodeKinds::ReaderOf<Series<NodeStatus::Success>>},
        {"wait", NodeKinds::ReaderOf<Wait>},
    };
};

}  // namespace

void NodeKinds::Register(std::string tag, Reader reader) {
    // A tag that is registered already gets the new reader, built-in tags included.
    PerRun<Kinds>().readers[std::move(tag)] = reader;
}

NodeKinds::Reader NodeKinds::Find(const std::string& tag) {
    const auto& readers = PerRun<Kinds>().readers;
    const auto found = readers.find(tag);
    return found == readers.end() ? nullptr : found->second;
}

}  // namespace Engine
