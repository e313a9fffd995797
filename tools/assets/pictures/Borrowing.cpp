/*
 * Expands each borrow element into a group that holds a copy of the named drawing, or of some of
 * its groups, and writes the changed tree back into the source. A copy goes through fixed steps:
 * its own borrowings are filled in, its ids are made unique, a rim may be added and last a tint
 * laid over it. One lender serves all files and keeps each sheet that it has parsed, while the
 * numbers that make ids unique start again with each file.
 */
#include "assets/pictures/Borrowing.h"

#include <fmt/core.h>

#include <algorithm>
#include <set>

#include "assets/Xml.h"
#include "engine/assets/NodeReader.h"

namespace ContentBuild {
namespace {

using namespace Engine;

constexpr std::string_view Tag = "borrow", Reference = "url(#";
/// Deeper than this, drawings borrow from each other in a circle.
constexpr int MaxDepth = 6;

bool Is(const DataNode::Attribute& attribute, std::initializer_list<std::string_view> names) {
    return std::ranges::count(names, attribute.name) > 0;
}

/// Two sheets may give the same id to different gradients.
void PrefixIds(DataNode& node, const std::string& prefix) {
    // An id and the references to it get the same prefix, so they still match: with "b1-", the id
    // "a" becomes "b1-a" and "url(#a)" becomes "url(#b1-a)".
    for (auto& [name, value] : node.attributes) {
        if (name == "id") value.insert(0, prefix);
        if (value.starts_with(Reference)) value.insert(Reference.size(), prefix);
    }
    for (DataNode& child : node.children) PrefixIds(child, prefix);
}

void Tint(DataNode& node, const std::string& colour) {
    for (DataNode::Attribute& attribute : node.attributes) {
        if (Is(attribute, {"fill", "stroke"}) && attribute.value != "none") attribute.value = colour;
    }
    for (DataNode& child : node.children) Tint(child, colour);
}

float NumberOf(const DataNode& node, std::string_view attribute, float fallback) {
    const std::string* text = node.Find(attribute);
    return text ? ParseNumber(*text).value_or(fallback) : fallback;
}

/// Leaves out shadows, glows and glass. `veils` gathers the gradients that let something through; they precede their
/// use.
void KeepSolid(DataNode& node, std::set<std::string>& veils) {
    const auto isFaint = [](const DataNode& stop) { return NumberOf(stop, "stop-opacity", 1) < 1; };
    if (node.Find("id") && std::ranges::any_of(node.children, isFaint)) {
        veils.insert(fmt::format("{}{})", Reference, *node.Find("id")));
    }
    for (DataNode& child : node.children) KeepSolid(child, veils);
    std::erase_if(node.children, [&](const DataNode& child) {
        return NumberOf(child, "opacity", 1) < 1 || (child.Find("fill") && veils.contains(*child.Find("fill")));
    });
}

/// Widens every shape by a line round it, which has yet to be tinted. `line` is the width of the one that it inherits.
void Swell(DataNode& node, float by, float line = 0) {
    // A stroke lies half outside its shape, so the line must grow by twice the widening: a line of
    // 2 with a rim of 1.5 becomes 5 wide and reaches 2.5 out instead of 1. A shape with no line
    // gets one of 3.
    line = NumberOf(node, "stroke-width", line);
    for (DataNode& child : node.children) Swell(child, by, line);
    std::erase_if(node.attributes, [](const auto& attribute) { return attribute.name.starts_with("stroke"); });
    node.attributes.insert(node.attributes.end(), {{"stroke", "#000"},
                                                   {"stroke-width", fmt::format("{}", line + 2 * by)},
                                                   {"stroke-linejoin", "round"},
                                                   {"stroke-linecap", "round"}});
}

/// The group as its own picture would show it: on a sheet of pictures its transform only keeps it clear of the others.
DataNode Lifted(DataNode group, const DataNode& root) {
    if (group.Find("data-box") || root.Find("data-box")) {
        std::erase_if(group.attributes, [](const auto& attribute) { return attribute.name == "transform"; });
    }
    return group;
}

// Borrowing may nest, so Resolve and Lend call each other, with the depth counting the loans
// within loans.
class Lender {
public:
    explicit Lender(Content& content) : content_(content) {}

    /// `node` is a piece of `source`.
    void Resolve(DataNode& node, const Source& source, int depth = 0) {
        if (node.tag == Tag) {
            node = Lend(node, source, depth);
        } else {
            for (DataNode& child : node.children) Resolve(child, source, depth);
        }
    }
    // Restarting the count keeps the ids in a file the same whatever other files were handled
    // before it.
    void BeginFile() { loans_ = 0; }

private:
    DataNode Lend(const DataNode& request, const Source& borrower, int depth) {
        const auto refuse = [&](const std::string& why) {
            content_.Problem(borrower, request.line, why);
            return DataNode{.tag = "g"};
        };
        const std::string* named = request.Find("sheet");
        const std::string path = named ? ResolvePath(borrower.path, *named) : borrower.path;
        const Source* sheet = content_.FindSource(path);
        const DataNode* root = sheet ? Parsed(*sheet) : nullptr;
        if (!root) return refuse(fmt::format("there is no drawing {}", path));
        if (depth == MaxDepth) return refuse("the drawing borrows from itself");

        // What the sheet's root sets for all its shapes, such as the width of a line, must come along.
        DataNode loan{.tag = "g", .attributes = root->attributes};
        std::erase_if(loan.attributes, [](const DataNode::Attribute& attribute) {
            return attribute.name.starts_with("data-") || Is(attribute, {"xmlns", "width", "height", "viewBox"});
        });
        const std::string* parts = request.Find("parts");
        // Without parts the whole drawing comes along; with them only the definitions do, and the
        // named groups follow in the order of the request, which is also the order they are
        // painted in.
        std::ranges::copy_if(root->children, std::back_inserter(loan.children),
                             [&](const DataNode& child) { return child.tag == "defs" || !parts; });
        for (const std::string& id : SplitWords(parts ? *parts : "")) {
            const auto group = std::ranges::find_if(
                root->children, [&](const DataNode& child) { return child.Find("id") && *child.Find("id") == id; });
            if (group == root->children.end()) return refuse(fmt::format("{} has no group \"{}\"", path, id));
            loan.children.push_back(Lifted(*group, *root));
        }
        // Paths inside the loan are relative to the sheet it came from, hence the sheet as the
        // source. Doing this before the prefixing gives nested ids both prefixes, such as
        // "b2-b1-a", and lets rim and tint reach nested drawings too.
        Resolve(loan, *sheet, depth + 1);
        PrefixIds(loan, fmt::format("b{}-", ++loans_));
        // The rim is made in black, which a tint then replaces, so it can't come after the tint.
        if (const float rim = NumberOf(request, "rim", 0); rim > 0) {
            std::set<std::string> veils;
            KeepSolid(loan, veils);
            Swell(loan, rim);
        }
        if (const std::string* colour = request.Find("tint")) Tint(loan, *colour);

        // What else the request says, such as a transform, goes to an outer group and so applies
        // to the loan as a whole, untouched by rim and tint.
        DataNode placed{.tag = "g", .attributes = request.attributes, .children = {std::move(loan)}};
        std::erase_if(placed.attributes,
                      [](const auto& attribute) { return Is(attribute, {"sheet", "parts", "tint", "rim"}); });
        return placed;
    }

    const DataNode* Parsed(const Source& sheet) {
        DataReport ignored;  // the picture builder tells of broken XML
        // A drawing that can't be parsed is remembered as empty and not tried again. The returned
        // pointer stays good while further sheets are added, since a map doesn't move its entries.
        auto [entry, isNew] = parsed_.try_emplace(sheet.path);
        if (isNew) entry->second = ReadXml(sheet.Text(), ignored);
        return entry->second ? &*entry->second : nullptr;
    }

    Content& content_;
    std::map<std::string, std::optional<DataNode>> parsed_;
    int loans_ = 0;
};

}  // namespace

void ResolveBorrowing(std::vector<Source>& sources, Content& content) {
    Lender lender(content);
    for (Source& source : sources) {
        if (!source.path.ends_with(".svg") || source.Text().find(fmt::format("<{}", Tag)) == std::string_view::npos)
            continue;
        DataReport ignored;
        std::optional<DataNode> root = ReadXml(source.Text(), ignored);
        if (!root) continue;
        lender.BeginFile();
        lender.Resolve(*root, source);
        source.data = Blob(WriteXml(*root));
    }
}

}  // namespace ContentBuild
