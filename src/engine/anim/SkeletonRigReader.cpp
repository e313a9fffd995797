#include <fmt/core.h>

#include "engine/anim/SkeletonRig.h"
#include "engine/assets/NodeReader.h"

namespace Engine {
namespace {

constexpr std::string_view Nothing = "none";

// Of two with the same name the first is found.
template <class Named>
int IndexOf(const std::vector<Named>& all, std::string_view name) {
    const auto found = std::ranges::find(all, name, &Named::name);
    return found == all.end() ? -1 : static_cast<int>(found - all.begin());
}

/// The same, but a missing one is a problem.
template <class Named>
int Require(NodeReader& reader, const std::vector<Named>& all, std::string_view what, std::string_view name) {
    const int index = IndexOf(all, name);
    if (index < 0) reader.Problem(fmt::format("there is no {} \"{}\"", what, name));
    return index;
}

// A name that is taken is reported but still returned, so the second entry is added too and keeps
// later indices right. Lookups by name go on finding the first.
template <class Named>
std::string NewName(NodeReader& reader, const std::vector<Named>& all) {
    std::string name = reader.RequiredText("name");
    if (IndexOf(all, name) >= 0) reader.Problem(fmt::format("\"{}\" is there already", name));
    return name;
}

SkeletonPose::Bone ReadPlacement(NodeReader& reader) {
    return {reader.Vector2("position"), reader.Number("angle"), reader.Vector2("scale", {1, 1})};
}

// Adds the bone and then, depth first, its children. The index is taken before the bone is added
// and handed down as their parent, which gives the order that `BoneMaps` relies on.
void ReadBone(SkeletonRig& rig, NodeReader& reader, int parent) {
    const int index = static_cast<int>(rig.bones.size());
    rig.bones.push_back({NewName(reader, rig.bones), parent});
    rig.setUp.bones.push_back(ReadPlacement(reader));
    for (const DataNode& node : reader.Node().children) {
        NodeReader child(node, reader.Report());
        node.tag == "bone" ? ReadBone(rig, child, index) : child.UnknownTag();
    }
}

// Without a "part" the attachment shows the part that has its own name.
SkeletonRig::Attachment ReadAttachment(NodeReader& reader, const std::string& name) {
    const auto [position, angle, scale] = ReadPlacement(reader);
    return {name, reader.Text("part", name), Affine::Placement(position, angle, scale), reader.Node().line};
}

// -1 shows nothing. It comes from the word for it without a report, and from an unknown name with
// one.
int AttachmentIndex(NodeReader& reader, const SkeletonRig::Slot& slot, std::string_view name) {
    return name == Nothing ? -1 : Require(reader, slot.attachments, "attachment", name);
}

void ReadSlot(SkeletonRig& rig, NodeReader& reader) {
    SkeletonRig::Slot slot{.name = NewName(reader, rig.slots)};
    // A slot without a "bone" looks for one with its own name. If there is none, -1 is raised to
    // 0, the root, so the index can be used in any case.
    slot.bone = std::max(0, Require(reader, rig.bones, "bone", reader.Text("bone", slot.name)));
    for (const DataNode& node : reader.Node().children) {
        NodeReader child(node, reader.Report());
        if (node.tag != "attachment") child.UnknownTag();
        slot.attachments.push_back(ReadAttachment(child, NewName(child, slot.attachments)));
    }
    // A slot without children is its own single attachment: placement and part are read from the
    // slot's line. From here on the list has at least one entry, which `front()` below needs.
    if (slot.attachments.empty()) slot.attachments.push_back(ReadAttachment(reader, slot.name));
    const int shown = AttachmentIndex(reader, slot, reader.Text("shows", slot.attachments.front().name));
    rig.setUp.slots.push_back({reader.Colour("color"), shown});
    rig.slots.push_back(std::move(slot));
}

/// Reads the lines of one animation.
class MotionReader {
public:
    MotionReader(const SkeletonRig& rig, SkeletonMotion& motion) : rig_(rig), motion_(motion) {}

    // The target is looked up before the keys are read, so an unknown bone or slot is reported
    // first and arrives as -1.
    void ReadLine(NodeReader& reader) {
        const std::string& tag = reader.Tag();
        if (tag == "move") return ReadChannel(reader, motion_.moves, Target(reader, rig_.bones, "bone"));
        if (tag == "turn") return ReadChannel(reader, motion_.turns, Target(reader, rig_.bones, "bone"));
        if (tag == "scale") return ReadChannel(reader, motion_.scales, Target(reader, rig_.bones, "bone"));
        if (tag == "color") return ReadChannel(reader, motion_.colors, Target(reader, rig_.slots, "slot"));
        if (tag == "show") return ReadSwaps(reader, Target(reader, rig_.slots, "slot"));
        reader.UnknownTag();
    }

private:
    template <class Named>
    static int Target(NodeReader& reader, const std::vector<Named>& all, std::string_view what) {
        return Require(reader, all, what, reader.Text(what));
    }

    // The motion grows to its longest curve, even if the channel is then dropped for want of a
    // target.
    template <class T>
    Curve<T> ReadKeys(NodeReader& reader) {
        Curve<T> curve = ReadMotionKeys<T>(reader);
        motion_.length = std::max(motion_.length, curve.Length());
        return curve;
    }

    template <class T>
    void ReadChannel(NodeReader& reader, std::vector<SkeletonMotion::Channel<T>>& channels, int target) {
        Curve<T> curve = ReadKeys<T>(reader);
        // Empty curves are left out, so `Apply` can count on a first key in each channel.
        if (target >= 0 && !curve.IsEmpty()) channels.push_back({target, std::move(curve)});
    }

    // Keys name attachments, but the motion stores their places in the slot's list, so the slot
    // must be complete by now. An unknown name becomes -1 and hides the slot from that key on.
    void ReadSwaps(NodeReader& reader, int slot) {
        const auto names = ReadKeys<std::string>(reader);
        if (slot < 0 || names.IsEmpty()) return;
        auto& keys = motion_.swaps.emplace_back(SkeletonMotion::Channel<int>{slot}).curve.keys;
        for (const auto& key : names.keys)
            keys.push_back({key.time, AttachmentIndex(reader, rig_.slots[slot], key.value)});
    }

    const SkeletonRig& rig_;
    SkeletonMotion& motion_;
};

/// Channels are applied in their order, so of two for the same thing the later one counts.
void AddChannels(SkeletonMotion& motion, const SkeletonMotion& other) {
    const auto add = [](auto& channels, const auto& more) {
        channels.insert(channels.end(), more.begin(), more.end());
    };
    add(motion.moves, other.moves);
    add(motion.turns, other.turns);
    add(motion.scales, other.scales);
    add(motion.colors, other.colors);
    add(motion.swaps, other.swaps);
    motion.length = std::max(motion.length, other.length);
}

// The motion joins the rig at the very end, so "with" can't name the motion itself. Its channels
// are copied in before the motion's own lines are read: if both turn the same bone, the own line
// comes later and counts.
void ReadMotion(SkeletonRig& rig, NodeReader& reader) {
    SkeletonMotion motion{.name = NewName(reader, rig.motions)};
    for (const std::string& name : reader.Words("with")) {
        const int index = Require(reader, rig.motions, "earlier animation", name);
        if (index >= 0) AddChannels(motion, rig.motions[index]);
    }
    for (const DataNode& node : reader.Node().children) {
        NodeReader line(node, reader.Report());
        MotionReader(rig, motion).ReadLine(line);
    }
    motion.length = ReadMotionLength(reader, motion.length);
    motion.rate = reader.Number("rate");
    rig.motions.push_back(std::move(motion));
}

}  // namespace

SkeletonRig SkeletonRig::Read(const DataNode& node, DataReport& report) {
    // Bone 0 is there from the start, with a set-up placement beside it to keep the two lists in
    // step. It has no parent, and the outermost bones of the file hang from it.
    SkeletonRig rig{.bones = {{"root"}}, .setUp = {.bones = {{}}}};
    NodeReader root(node, report);
    // A wrong tag is reported, but the children are read all the same.
    if (node.tag != "skeleton") root.UnknownTag();
    rig.skins.push_back({"default", root.Words("sheet"), node.line});
    for (const DataNode& child : node.children) {
        NodeReader reader(child, report);
        if (child.tag == "bone") {
            ReadBone(rig, reader, 0);
        } else if (child.tag == "slot") {
            ReadSlot(rig, reader);
        } else if (child.tag == "skin") {
            rig.skins.push_back({NewName(reader, rig.skins), reader.Words("sheet"), child.line});
        } else if (child.tag == "animation") {
            ReadMotion(rig, reader);
        } else {
            reader.UnknownTag();
        }
    }
    return rig;
}

}  // namespace Engine
