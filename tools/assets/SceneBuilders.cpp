#include "assets/SceneBuilders.h"

#include <fmt/core.h>

#include "assets/SkeletonSheet.h"
#include "engine/scene/ObjectPlan.h"
#include "engine/scene/Template.h"

namespace ContentBuild {
namespace {

using namespace Engine;

void BuildPlans(Sources sources, Content& content, std::string_view kind, decltype(&ObjectPlan::ReadObject) read) {
    for (const Source& source : sources) {
        content.PublishXml(source, kind,
                           [read](const DataNode& root, DataReport& report) { read(root, report, Reading::Check); });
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

void BuildSkeletons(Sources sources, Content& content) {
    for (const Source& source : sources) BuildSkeleton(source, content);
}

}  // namespace ContentBuild
