#pragma once

#include <fmt/core.h>

#include <optional>
#include <string>
#include <vector>

#include "engine/assets/NodeReader.h"
#include "engine/ui/Property.h"
#include "engine/ui/format/Package.h"

namespace Engine::UI {

/// A place in a panel file.
struct Origin {
    const Package* package = nullptr;
    DataReport* report = nullptr;
    int line = 0;

    template <class... Args>
    void Problem(fmt::format_string<Args...> format, Args&&... args) const {
        report->problems.push_back({line, fmt::format(format, std::forward<Args>(args)...)});
    }
};

/// An element of a panel file as the present branch sees it: its language's attributes chosen, and its style and the
/// defaults of its tag filled in. Like every reader it reports, when it goes, the attributes that nobody has asked for.
class Element {
public:
    /// The origin is that of the file; the line is the node's.
    Element(const DataNode& node, Origin origin);

    const std::string& Tag() const { return node_.tag; }
    const std::vector<DataNode>& Children() const { return node_.children; }
    const Origin& Where() const { return origin_; }
    NodeReader& Read() { return reader_; }
    /// Whether the attribute stands on the element itself.
    bool Spells(std::string_view name) const { return node_.Find(name) != nullptr; }

    /// The attributes that name properties of the object, the text last, as it depends on the others.
    std::vector<const Property*> PropertiesOf(const Widget& widget) const;
    /// None, with a problem, when it is malformed or names no picture.
    std::optional<PropertyValue> Value(const Property& property);
    /// A number of a size that no sum or product of a few of them overflows.
    std::optional<float> Number(std::string_view attribute, std::string_view text);

private:
    /// None when the node says it all, as most do.
    std::optional<DataNode> Resolve() const;
    void Inherit(DataNode& resolved, const DataNode& from, int depth) const;

    const DataNode& node_;
    Origin origin_;
    std::optional<DataNode> resolved_;
    NodeReader reader_;
};

}  // namespace Engine::UI
