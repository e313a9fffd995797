/*
 * Reports views whose named component doesn't exist. A first pass over the outputs gathers the
 * components that the panel files offer, and a second decodes the templates and scenes and walks
 * their node trees against that set. The whole set has to be there before the first view is looked
 * at, since a view may name a component from any package.
 */
#include <fmt/core.h>

#include <map>
#include <set>

#include "assets/checks/Checks.h"
#include "engine/scene/SceneFile.h"
#include "engine/scene/Template.h"
#include "engine/ui/format/Package.h"

namespace ContentBuild {
namespace {

using Engine::UI::Package;

/// "Package/Component" for every panel file.
std::set<std::string> ComponentsOf(const std::vector<const Output*>& outputs) {
    // Filled in a pass of its own, because a component file may come before the manifest that
    // names its package.
    std::map<std::string, std::string_view> packageOfBundle;
    for (const Output* file : outputs) {
        if (file->path.ends_with(Package::ManifestEnding))
            packageOfBundle[file->bundle] = Engine::AssetNameOf(file->path);
    }
    std::set<std::string> components;
    for (const Output* file : outputs) {
        if (!file->path.ends_with(Package::ComponentEnding)) continue;
        // A bundle without a manifest gets an empty package name here, so its component is stored
        // as "/Name".
        components.insert(fmt::format("{}/{}", packageOfBundle[file->bundle], Engine::AssetNameOf(file->path)));
    }
    return components;
}

void CheckBelow(const DataNode& node, const Output& file, const std::set<std::string>& components,
                const Inspection& inspection) {
    const std::string *package = node.Find("package"), *component = node.Find("component");
    // A view that lacks one of the two attributes is passed over here and not reported.
    if (node.tag == "view" && package && component && !components.contains(*package + "/" + *component)) {
        inspection.Problem(file, node.line,
                           fmt::format("no UI package \"{}\" has a component \"{}\"", *package, *component));
    }
    for (const DataNode& child : node.children) CheckBelow(child, file, components, inspection);
}

}  // namespace

// A view names its component by package and name, not by a path, so it is not among the links that are checked anyway.
void CheckViews(const Inspection& inspection) {
    const std::vector<const Output*> outputs = inspection.Below({});
    const std::set<std::string> components = ComponentsOf(outputs);
    for (const Output* file : outputs) {
        if (file->kind != Engine::Template::Kind && file->kind != Engine::SceneFile::Kind) continue;
        CheckBelow(DataNode::Decode(file->data.View()), *file, components, inspection);
    }
}

}  // namespace ContentBuild
