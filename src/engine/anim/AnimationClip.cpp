/*
 * Reads a clip's lines into one `Part` per object, either from a node in memory or from a file's
 * data. Both ways go through `Read`, which collects faults in a report; only `Decode` throws on
 * them itself.
 */
#include "engine/anim/AnimationClip.h"

#include "engine/assets/NodeReader.h"

namespace Engine {
namespace {

/// Answers the time of the last key.
template <class T>
float ReadKeys(NodeReader& line, Curve<T>& curve) {
    // One object can have each kind of keys once.
    if (!curve.IsEmpty()) line.Problem("that object has such keys already");
    curve = ReadMotionKeys<T>(line);
    return curve.Length();
}

float ReadLine(NodeReader& line, AnimationClip::Part& part) {
    const std::string& tag = line.Tag();
    if (tag == "move") return ReadKeys(line, part.move);
    if (tag == "turn") return ReadKeys(line, part.turn);
    if (tag == "scale") return ReadKeys(line, part.scale);
    if (tag == "color") return ReadKeys(line, part.color);
    if (tag == "alpha") return ReadKeys(line, part.alpha);
    line.UnknownTag();
    // Zero leaves the time of the last key unchanged.
    return 0;
}

}  // namespace

AnimationClip::AnimationClip(std::string name, const DataNode& node, DataReport& report) : Asset(std::move(name)) {
    Read(node, report);
}

void AnimationClip::Decode(const Blob& data) {
    DataReport report{.file = Path()};
    Read(DataNode::Decode(data.View()), report);
    report.ThrowIfFaulty();
}

// Expects `parts_` to be empty, as `Empty` leaves it, or curves from before would be reported as
// duplicates.
void AnimationClip::Read(const DataNode& node, DataReport& report) {
    NodeReader root(node, report);
    if (node.tag != "clip") root.UnknownTag();
    float lastKey = 0;
    for (const DataNode& child : node.children) {
        NodeReader line(child, report);
        const std::string object = line.Text("object");
        // Lines for the same object share a part: a "move" and a "turn" for one path fill two
        // curves of it.
        const auto part = std::ranges::find(parts_, object, &Part::object);
        lastKey = std::max(lastKey, ReadLine(line, part == parts_.end() ? parts_.emplace_back(object) : *part));
    }
    length_ = ReadMotionLength(root, lastKey);
}

}  // namespace Engine
