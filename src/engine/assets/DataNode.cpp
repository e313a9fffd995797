/*
 * Turns a tree of nodes into bytes and back. Encode and Decode hand the work to Write and Read,
 * which call themselves for each child. Both must keep to the same order of fields, since nothing
 * in the bytes names a field.
 */
#include "engine/assets/DataNode.h"

#include <limits>

namespace Engine {
namespace {

/// Tag, line, text and two counts take a byte each at the least.
constexpr std::size_t SmallestNode = 5;

void Write(ByteWriter& writer, const DataNode& node) {
    writer.Text(node.tag);
    writer.Number(static_cast<std::uint64_t>(node.line));
    writer.Text(node.text);
    writer.Number(node.attributes.size());
    for (const auto& [name, value] : node.attributes) {
        writer.Text(name);
        writer.Text(value);
    }
    writer.Number(node.children.size());
    for (const DataNode& child : node.children) Write(writer, child);
}

DataNode Read(ByteReader& reader, int depth) {
    // The root is at depth 1, so 64 levels pass and the 65th throws, which bounds the recursion
    // and the stack it takes.
    if (depth > DataNode::MaxDepth) throw FormatError("the elements are nested too deeply");
    DataNode node;
    node.tag = reader.Text();
    node.line = reader.Int(std::numeric_limits<int>::max());
    node.text = reader.Text();
    // An attribute takes two bytes at the least, one for each text.
    node.attributes.resize(reader.Count(2));
    for (auto& [name, value] : node.attributes) {
        name = reader.Text();
        value = reader.Text();
    }
    // Not reserved: every level could claim all the bytes that are left.
    for (std::size_t count = reader.Count(SmallestNode); count > 0; --count) {
        node.children.push_back(Read(reader, depth + 1));
    }
    return node;
}

}  // namespace

const std::string* DataNode::Find(std::string_view attribute) const {
    // Of two attributes with one name, the first counts.
    for (const auto& [name, value] : attributes) {
        if (name == attribute) return &value;
    }
    return nullptr;
}

const DataNode* DataNode::Child(std::string_view childTag) const {
    // Looks at direct children only, in their order.
    for (const DataNode& child : children) {
        if (child.tag == childTag) return &child;
    }
    return nullptr;
}

std::string DataNode::Encode() const {
    ByteWriter writer;
    Write(writer, *this);
    return writer.Take();
}

DataNode DataNode::Decode(std::string_view bytes) {
    ByteReader reader(bytes);
    DataNode node = Read(reader, 1);
    reader.ExpectEnd();
    return node;
}

}  // namespace Engine
