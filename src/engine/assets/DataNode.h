#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"

namespace Engine {

/// An element of an authored XML file, as the content build compiles it. Read it with a `NodeReader`.
struct DataNode {
    struct Attribute {
        std::string name;
        std::string value;
        bool operator==(const Attribute&) const = default;
    };

    std::string tag;
    std::vector<Attribute> attributes;
    std::string text;  ///< its own, without the white space around it
    std::vector<DataNode> children;
    int line = 0;

    /// `nullptr` when there is none.
    const std::string* Find(std::string_view attribute) const;
    const DataNode* Child(std::string_view childTag) const;

    static constexpr int MaxDepth = 64;
    std::string Encode() const;
    /// Throws `FormatError`.
    static DataNode Decode(std::string_view bytes);

    bool operator==(const DataNode&) const = default;
};

/// A plain record: a compiled XML file that has no class of its own.
class DataAsset : public Asset {
public:
    static constexpr std::string_view Kind = "data";

    const DataNode& Root() const { return root_; }

private:
    void Decode(const Blob& data) override { root_ = DataNode::Decode(data.View()); }
    void Empty() override { root_ = {}; }

    DataNode root_;
};

}  // namespace Engine
