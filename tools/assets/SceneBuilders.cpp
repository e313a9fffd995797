#include "assets/SceneBuilders.h"

#include <fmt/core.h>

#include "assets/SkeletonSheet.h"
#include "engine/anim/AnimationClip.h"
#include "engine/scene/ObjectPlan.h"
#include "engine/scene/SceneFile.h"
#include "engine/scene/Template.h"

namespace ContentBuild {
namespace {

using namespace Engine;

/// The engine takes a missing animation in silence, so a typing error would only show as a figure that stands still.
void CheckAnimations(const DataNode& node, const Content& content, DataReport& report) {
    for (const DataNode& child : node.children) CheckAnimations(child, content, report);
    const std::string* animation = node.Find("play");
    if (node.tag != "skeleton" || !animation) return;

    DataReport ignored{.file = report.file};  // the faults of the element and of the rig are known already
    const Source skeleton{NodeReader(node, ignored).AssetPath("data", Skeleton::Kind)};
    const Output* rig = content.Find(skeleton.PathAs(Skeleton::RigEnding));
    if (rig && !SkeletonRig::Read(DataNode::Decode(rig->data.View()), ignored).FindMotion(*animation)) {
        report.problems.push_back({node.line, fmt::format("{} has no animation \"{}\"", skeleton.path, *animation)});
    }
}

void BuildPlans(Sources sources, Content& content, std::string_view kind, decltype(&ObjectPlan::ReadObject) read) {
    for (const Source& source : sources) {
        content.PublishXml(source, kind, [&](const DataNode& root, DataReport& report) {
            read(root, report, Reading::Check);
            CheckAnimations(root, content, report);
        });
    }
}

void CheckParts(const SkeletonRig& rig, const std::vector<SheetPart>& parts, DataReport& report) {
    for (const auto& slot : rig.slots) {
        for (const auto& attachment : slot.attachments) {
            if (std::ranges::count(parts, attachment.part, &SheetPart::name) > 0) continue;
            report.problems.push_back({attachment.line, fmt::format("the sheet has no group \"{}\"", attachment.part)});
        }
    }
}

void BuildSkeleton(const Source& source, Content& content) {
    const auto root = content.ParseXml(source);
    if (!root) return;
    DataReport report{.file = source.path};
    const SkeletonRig rig = SkeletonRig::Read(*root, report);

    const std::string* sheetName = root->Find("sheet");
    const auto besides = [&](const std::string& path) { return path.substr(0, path.rfind('/') + 1) + *sheetName; };
    const auto drawing = sheetName ? Blob::OfFile(besides(source.file)) : std::nullopt;
    if (!drawing) return content.Problem(source, root->line, "sheet must name an SVG file beside this one");
    const Source sheet{besides(source.path), besides(source.file), *drawing};
    const std::vector<SheetPart> parts = MeasureParts(sheet, content);
    CheckParts(rig, parts, report);
    content.AddProblems(source, report);

    std::vector<DataReport::Link> pieces;
    const auto publish = [&](const char* ending, std::string_view kind, std::string data,
                             std::vector<DataReport::Link> links = {}) {
        pieces.push_back({source.PathAs(ending), std::string(kind), root->line});
        content.Publish(source, {source.PathAs(ending), std::string(kind), Blob(std::move(data)), std::move(links)});
    };
    const std::string picture = sheet.PathAs(".png");
    publish(Skeleton::AtlasEnding, BytesAsset::Kind, SheetPart::WriteAtlas(parts));
    publish(Skeleton::MaterialEnding, Material::Kind, picture, {{picture, std::string(Picture::Kind), root->line}});
    publish(Skeleton::RigEnding, BytesAsset::Kind, root->Encode());
    content.Publish(source, {source.path, std::string(Skeleton::Kind), {}, pieces});
}

}  // namespace

void BuildTemplates(Sources sources, Content& content) {
    BuildPlans(sources, content, Template::Kind, ObjectPlan::ReadObject);
}

void BuildScenes(Sources sources, Content& content) {
    BuildPlans(sources, content, SceneFile::Kind, ObjectPlan::ReadScene);
}

void BuildClips(Sources sources, Content& content) {
    for (const Source& source : sources) {
        content.PublishXml(source, AnimationClip::Kind, [](const DataNode& root, DataReport& report) {
            const AnimationClip checked({}, root, report);
        });
    }
}

void BuildSkeletons(Sources sources, Content& content) {
    for (const Source& source : sources) BuildSkeleton(source, content);
}

}  // namespace ContentBuild
