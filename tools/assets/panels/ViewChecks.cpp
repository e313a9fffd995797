/*
 * Walks the decoded tree of each published template and scene and reports the views that name a
 * component which no package publishes. The published outputs serve twice, first to gather the
 * known components and then as the trees to be searched, so only what is already published counts.
 */
#include "assets/panels/ViewChecks.h"

#include <fmt/core.h>

#include <map>
#include <set>

#include "engine/scene/SceneFile.h"
#include "engine/scene/Template.h"
#include "engine/ui/format/Package.h"

namespace ContentBuild {
namespace {

using namespace Engine;

/// By package and name.
using Components = std::set<std::pair<std::string_view, std::string_view>>;

// Manifests and components are tied by their bundle alone, so a first pass maps bundles to
// packages before the second pairs each component with its package. The set holds views of the
// output paths and must not outlive them.
Components ComponentsOf(const Content& content) {
    std::map<std::string, std::string_view> packageOfBundle;
    for (const auto& [path, file] : content.Outputs()) {
        if (path.ends_with(UI::Package::ManifestEnding)) packageOfBundle[file.bundle] = AssetNameOf(path);
    }
    Components components;
    for (const auto& [path, file] : content.Outputs()) {
        if (!path.ends_with(UI::Package::ComponentEnding)) continue;
        components.emplace(packageOfBundle[file.bundle], AssetNameOf(path));
    }
    return components;
}

void CheckBelow(const DataNode& node, const Output& file, const Components& components, Content& content) {
    const std::string *package = node.Find("package"), *name = node.Find("component");
    // A view with only one of the two attributes is passed over.
    if (node.tag == "view" && package && name && !components.contains({*package, *name})) {
        content.Problem(file.file, node.line,
                        fmt::format("no UI package \"{}\" has a component \"{}\"", *package, *name));
    }
    for (const DataNode& child : node.children) CheckBelow(child, file, components, content);
}

}  // namespace

void CheckViews(Content& content) {
    const Components components = ComponentsOf(content);
    for (const auto& [path, file] : content.Outputs()) {
        if (file.kind != Template::Kind && file.kind != SceneFile::Kind) continue;
        CheckBelow(DataNode::Decode(file.data.View()), file, components, content);
    }
}

}  // namespace ContentBuild
