/*
 * Checks that a tree which decodes will encode to bytes that decode to an equal tree, and aborts
 * if not. Each attribute of the root is then read as every type in turn, whatever its text holds,
 * with faults going to a report.
 */
#include <cstdlib>

#include "engine/assets/NodeReader.h"

using namespace Engine;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    DataNode root;
    try {
        root = DataNode::Decode({reinterpret_cast<const char*>(data), size});
    } catch (const FormatError&) {
        return 0;
    }
    if (DataNode::Decode(root.Encode()) != root) std::abort();

    DataReport report{.file = "Assets/Folder/File.xml"};
    NodeReader reader(root, report);
    for (const auto& [name, value] : root.attributes) {
        reader.Integer(name);
        reader.Vector2(name);
        reader.Vector3(name);
        reader.Colour(name);
        reader.AssetPath(name, "picture");
    }
    return 0;
}
