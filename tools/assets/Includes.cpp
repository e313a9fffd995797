#include "assets/Includes.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "assets/Xml.h"

namespace ContentBuild {
namespace {

using namespace Engine;

std::optional<std::string> TakeAttribute(DataNode& node, std::string_view name) {
    const auto found = std::ranges::find(node.attributes, name, &DataNode::Attribute::name);
    if (found == node.attributes.end()) return std::nullopt;
    const std::string value = found->value;
    node.attributes.erase(found);
    return value;
}

/// By its ending, since the content build does not know the attributes of the game's own components.
bool IsPath(std::string_view word) {
    constexpr std::string_view Endings[] = {".png", ".svg", ".mp3", ".skel", ".anim", ".prefab", ".json", ".asset"};
    return word.find("://") == word.npos && std::ranges::any_of(Endings, [&](auto end) { return word.ends_with(end); });
}

/// Makes what was written in `file` fit for another one, in which it stands at this line.
void Transplant(DataNode& node, const std::string& file, int line) {
    node.line = line;
    for (auto& [name, value] : node.attributes) {
        std::vector<std::string> words = SplitWords(value);
        if (words.empty() || !std::ranges::all_of(words, IsPath)) continue;
        for (std::string& word : words) word = ResolvePath(file, word);
        value = fmt::format("{}", fmt::join(words, " "));
    }
    for (DataNode& child : node.children) Transplant(child, file, line);
}

/// Where an element stands in the tree.
struct Spot {
    std::vector<DataNode>* siblings = nullptr;
    std::vector<DataNode>::iterator at;
};

/// Objects are known by their name, components by their tag. A bone is found however deep it hangs.
Spot Find(DataNode& parent, const std::string& tag, const std::string* name) {
    if (tag == "object" && !name) return {};
    for (auto child = parent.children.begin(); child != parent.children.end(); ++child) {
        if (child->tag != tag) continue;
        const std::string* other = child->Find("name");
        if (name && other ? *name == *other : name == other) return {&parent.children, child};
        if (const Spot below = tag == "bone" ? Find(*child, tag, name) : Spot(); below.siblings) return below;
    }
    return {};
}

/// Expands one file. Faults of the files that it includes are told when those are built themselves.
class Expansion {
public:
    Expansion(const Source& source, const Content& content, std::vector<std::string> chain, DataReport& report)
        : source_(source), content_(content), chain_(std::move(chain)), report_(report) {
        chain_.push_back(source.path);
    }

    std::optional<DataNode> Run() {
        std::optional<DataNode> root = ReadXml(source_.Text(), report_);
        if (root) Expand(*root, true);
        return root;
    }

    /// Set when the includes run in a circle: every file on the way says so.
    bool isCircular = false;

private:
    void Problem(const DataNode& node, std::string text) { report_.problems.push_back({node.line, std::move(text)}); }

    void Expand(DataNode& node, bool isRoot) {
        for (DataNode& child : node.children) Expand(child, false);
        const bool isSkeleton = isRoot && node.tag == "skeleton";
        const auto from = isSkeleton || node.tag == "object" ? TakeAttribute(node, "from") : std::nullopt;
        if (!from) return;
        std::optional<DataNode> base =
            Include(node, ResolvePath(source_.path, *from), isSkeleton ? ".skel" : ".prefab");
        if (!base) return;
        // Like a copy that the game makes.
        if (!isRoot && !node.Find("name")) node.attributes.push_back({"name", std::string(AssetNameOf(*from))});
        LayOver(*base, std::move(node));
        node = *std::move(base);
        if (isSkeleton) PutInReadingOrder(node);
    }

    std::optional<DataNode> Include(const DataNode& node, const std::string& path, std::string_view ending) {
        const Source* other = path.ends_with(ending) ? content_.FindSource(path) : nullptr;
        if (!other) {
            Problem(node, fmt::format("there is no {} file {}", ending, path));
            return std::nullopt;
        }
        DataReport ignored;
        Expansion inner(*other, content_, chain_, ignored);
        inner.isCircular = std::ranges::count(chain_, path) > 0;
        std::optional<DataNode> base = inner.isCircular ? std::nullopt : inner.Run();
        if (inner.isCircular) {
            isCircular = true;
            Problem(node, fmt::format("{} includes itself in the end", path));
            return std::nullopt;
        }
        if (base) Transplant(*base, path, node.line);
        return base;
    }

    void LayOver(DataNode& base, DataNode own) {
        base.line = own.line;
        for (DataNode::Attribute& attribute : own.attributes) {
            const auto same = std::ranges::find(base.attributes, attribute.name, &DataNode::Attribute::name);
            (same == base.attributes.end() ? base.attributes.emplace_back() : *same) = std::move(attribute);
        }
        // New children join last, so that two own components of one kind stay two.
        std::vector<DataNode> added;
        for (DataNode& child : own.children) {
            const auto [siblings, match] = Find(base, child.tag, child.Find("name"));
            if (TakeAttribute(child, "remove") == "true") {
                siblings ? void(siblings->erase(match)) : Problem(child, "there is no such element to remove");
            } else if (!siblings) {
                added.push_back(std::move(child));
            } else if (child.tag == "animation") {
                *match = std::move(child);
            } else {
                LayOver(*match, std::move(child));
            }
        }
        for (DataNode& child : added) Insert(base, std::move(child));
    }

    void Insert(DataNode& parent, DataNode child) {
        const auto before = TakeAttribute(child, "before");
        const Spot next = before ? Find(parent, child.tag, &*before) : Spot();
        if (before && !next.siblings) Problem(child, fmt::format("there is no {} \"{}\"", child.tag, *before));
        parent.children.insert(next.siblings == &parent.children ? next.at : parent.children.end(), std::move(child));
    }

    /// A slot names bones, and an animation both.
    static void PutInReadingOrder(DataNode& skeleton) {
        std::vector<DataNode> bones, slots, rest;
        for (DataNode& child : skeleton.children) {
            (child.tag == "bone" ? bones : child.tag == "slot" ? slots : rest).push_back(std::move(child));
        }
        skeleton.children = std::move(bones);
        for (auto* group : {&slots, &rest}) std::ranges::move(*group, std::back_inserter(skeleton.children));
    }

    const Source& source_;
    const Content& content_;
    std::vector<std::string> chain_;  // the files on the way here
    DataReport& report_;
};

}  // namespace

std::optional<DataNode> ParseWithIncludes(const Source& source, Content& content) {
    DataReport report;
    std::optional<DataNode> root = Expansion(source, content, {}, report).Run();
    content.AddProblems(source, report);
    return root;
}

}  // namespace ContentBuild
