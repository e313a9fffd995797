/*
 * Translates between XML text and `DataNode` trees by way of tinyxml2. Reading checks the text,
 * then copies the elements with their line numbers, so that later checks can point at them;
 * writing walks such a tree and prints it.
 */
#include "assets/Xml.h"

#include <fmt/core.h>
#include <tinyxml2.h>

namespace ContentBuild {
namespace {

using Engine::DataNode;
using Engine::DataReport;

// The root has depth 1. Children of an element at `MaxDepth` are reported and left out, which also
// bounds the recursion.
DataNode Convert(const tinyxml2::XMLElement& element, int depth, DataReport& report) {
    DataNode node{.tag = element.Name(), .line = element.GetLineNum()};
    for (const auto* attribute = element.FirstAttribute(); attribute; attribute = attribute->Next()) {
        node.attributes.push_back({attribute->Name(), attribute->Value()});
    }
    for (const auto* child = element.FirstChild(); child; child = child->NextSibling()) {
        // Pieces of text around child elements are joined: "a<b/>c" gives "ac".
        if (child->ToText()) node.text += child->Value();
        if (!child->ToElement()) continue;
        if (depth < DataNode::MaxDepth) {
            node.children.push_back(Convert(*child->ToElement(), depth + 1, report));
        } else {
            report.problems.push_back({child->GetLineNum(), "the elements are nested too deeply"});
        }
    }
    constexpr const char* Space = " \t\r\n";
    // For blank text the search gives npos, and npos + 1 is 0, so everything is erased.
    node.text.erase(node.text.find_last_not_of(Space) + 1);
    node.text.erase(0, node.text.find_first_not_of(Space));
    return node;
}

void Print(const DataNode& node, tinyxml2::XMLPrinter& printer) {
    printer.OpenElement(node.tag.c_str());
    for (const auto& [name, value] : node.attributes) printer.PushAttribute(name.c_str(), value.c_str());
    if (!node.text.empty()) printer.PushText(node.text.c_str());
    for (const DataNode& child : node.children) Print(child, printer);
    printer.CloseElement();
}

}  // namespace

std::optional<DataNode> ReadXml(std::string_view text, DataReport& report) {
    tinyxml2::XMLDocument document;
    document.Parse(text.data(), text.size());
    const tinyxml2::XMLElement* root = document.RootElement();
    if (document.Error() || !root) {
        report.problems.push_back(
            {std::max(1, document.ErrorLineNum()),
             fmt::format("not well-formed XML ({})", document.Error() ? document.ErrorName() : "no element")});
        return std::nullopt;
    }
    // The first root is still returned, so a result alone does not mean that there were no
    // problems.
    if (const auto* second = root->NextSiblingElement()) {
        report.problems.push_back({second->GetLineNum(), "a file has one root element"});
    }
    return Convert(*root, 1, report);
}

std::string WriteXml(const DataNode& node) {
    tinyxml2::XMLPrinter printer;
    Print(node, printer);
    return printer.CStr();
}

}  // namespace ContentBuild
