/*
 * Files what has been read from a package folder under its file name. A manifest gives the package
 * its name, its shared flag and its styles; a file with another ending becomes a component. For
 * components and styles the first holder of a name keeps it and the second is reported.
 */
#include "engine/ui/format/Package.h"

#include <fmt/core.h>

namespace Engine::UI {
namespace {

/// The file's name without its last ending: "logo.en" is the English version of "logo".
std::string ItemNameOf(std::string_view path) {
    // Without a slash `rfind` gives `npos`, and adding 1 wraps it to 0, so a bare name stays
    // whole. "ui/logo.en.png" becomes "logo.en".
    path.remove_prefix(path.rfind('/') + 1);
    return std::string(path.substr(0, path.rfind('.')));
}

void ReadStyle(const DataNode& node, Package& package, DataReport& report) {
    NodeReader reader(node, report);
    if (node.tag != "style" && node.tag != "defaults") return reader.UnknownTag();
    const std::string_view keyAttribute = node.tag == "style" ? "name" : "for";
    std::string key = reader.RequiredText(keyAttribute);
    // The brackets keep the defaults of a tag apart from a style of the same name, as both share
    // one map.
    if (node.tag == "defaults") key = Package::DefaultsKey(key);
    reader.TakeRest();  // they are checked where they are used

    DataNode style = node;
    std::erase_if(style.attributes, [&](const auto& attribute) { return attribute.name == keyAttribute; });
    if (!package.styles.emplace(key, std::move(style)).second)
        reader.Problem(fmt::format("\"{}\" is there twice", key));
}

}  // namespace

std::string Package::DefaultsKey(std::string_view tag) {
    return std::string("<").append(tag).append(">");
}

void Package::AddFile(DataNode root, DataReport& report) {
    const std::string item = ItemNameOf(report.file);
    if (!report.file.ends_with(ManifestEnding)) {
        // The line is read first because building the `File` empties `root`, even when the name
        // turns out to be taken.
        const int line = root.line;
        const auto [place, isNew] = components.try_emplace(item, File{report.file, std::move(root)});
        if (!isNew) report.problems.push_back({line, fmt::format("{} has the same name", place->second.path)});
        return;
    }

    NodeReader reader(root, report);
    if (root.tag != "package") return reader.UnknownTag();
    if (!name.empty()) reader.Problem(fmt::format("the folder holds the package \"{}\" already", name));
    name = item;
    shared = reader.Flag("shared");
    for (const DataNode& child : root.children) ReadStyle(child, *this, report);
}

void Package::AddPicture(const std::string& path) {
    const auto [place, isNew] = picturePaths.try_emplace(ItemNameOf(path), path);
    // The emptied entry stays in the map, so a third picture of that name finds it taken too.
    if (!isNew) place->second.clear();
}

}  // namespace Engine::UI
