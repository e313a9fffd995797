/*
 * Turns prefab, scene, animation and skeleton sources into published content and reports their
 * faults by line. Templates and scenes share one path: the source is parsed with its includes,
 * read in checking mode, and then the animations and skins it names are looked up in the rigs
 * already in the content. For a skeleton, the parts of its sheets are measured, compared with the
 * rig's slots and skins, and published as an atlas, a material and a rig under one skeleton.
 * `BuildSkeletons` has to run before `BuildTemplates` and `BuildScenes`, because a name is not
 * checked while its rig is absent.
 */
#include "assets/SceneBuilders.h"

#include <fmt/core.h>

#include <set>

#include "assets/Includes.h"
#include "assets/SkeletonSheet.h"
#include "engine/anim/AnimationClip.h"
#include "engine/scene/ObjectPlan.h"
#include "engine/scene/SceneFile.h"
#include "engine/scene/Template.h"

namespace ContentBuild {
namespace {

using namespace Engine;

/// The element of the first skeleton on an object or below it.
const DataNode* FirstSkeleton(const DataNode& object) {
    // The object's own skeleton wins over those below it. The result points into the tree that was
    // passed in, so it is valid only as long as that tree.
    const DataNode* found = object.Child("skeleton");
    for (auto child = object.children.begin(); !found && child != object.children.end(); ++child) {
        if (child->tag == "object") found = FirstSkeleton(*child);
    }
    return found;
}

/// The engine takes a missing animation or skin in silence, so a typing error would only show as a figure that stands
/// still or bare.
class NameCheck {
public:
    NameCheck(const Content& content, DataReport& report) : content_(content), report_(report) {}

    void Visit(const DataNode& object) {
        for (const DataNode& child : object.children) {
            if (child.tag == "object") {
                Visit(child);
            } else if (child.tag == "skeleton") {
                Check(&child, child, "play");
                Check(&child, child, "skins");
            } else if (child.tag == "animator") {
                // An animator is paired with the first skeleton at or below the object that holds
                // it, whereas a skeleton's own attributes are checked against itself.
                VisitAnimator(child, FirstSkeleton(object));
            }
        }
    }

private:
    void VisitAnimator(const DataNode& animator, const DataNode* skeleton) {
        // Without state elements the names stand in the animator's own attributes.
        if (animator.children.empty()) {
            Check(skeleton, animator, "loops");
            Check(skeleton, animator, "walk");
        }
        for (const DataNode& state : animator.children) {
            // A state with a clip does not play the skeleton, so it is passed over. Otherwise
            // `animation` names the motion, and the state's name stands in when that is missing:
            // name="go" animation="walk" looks for "walk", name="go" alone looks for "go".
            if (!state.Find("clip")) Check(skeleton, state, state.Find("animation") ? "animation" : "name");
        }
    }

    void Check(const DataNode* skeleton, const DataNode& node, std::string_view attribute) {
        const std::string* names = node.Find(attribute);
        // This test comes before the one for the skeleton, so an animator that names nothing needs
        // no skeleton.
        if (!names) return;
        if (!skeleton)
            return report_.problems.push_back({node.line, "there is no skeleton on this object or below it"});
        const std::string* data = skeleton->Find("data");
        const Source file{data ? ResolvePath(report_.file, *data) : ""};
        const Output* built = content_.Find(file.PathAs(Skeleton::RigEnding));
        // A rig that was not built gives no problem here, which is why the order of the builders
        // matters.
        if (!built) return;
        DataReport ignored;  // the faults of the rig are known already
        const SkeletonRig rig = SkeletonRig::Read(DataNode::Decode(built->data.View()), ignored);
        const bool isSkin = attribute == "skins";
        // The attribute may hold several names, and each unknown one gets its own problem on the
        // same line.
        for (const std::string& name : SplitWords(*names)) {
            if (isSkin ? rig.FindSkin(name) >= 0 : rig.FindMotion(name) != nullptr) continue;
            report_.problems.push_back(
                {node.line, fmt::format("{} has no {} \"{}\"", file.path, isSkin ? "skin" : "animation", name)});
        }
    }

    const Content& content_;
    DataReport& report_;
};

// `read` has the type of `ObjectPlan::ReadObject`, so a reader for another kind must keep that
// signature. Its problems and those of `NameCheck` go to the same report.
void BuildPlans(Sources sources, Content& content, std::string_view kind, decltype(&ObjectPlan::ReadObject) read) {
    for (const Source& source : sources) {
        content.PublishXml(source, ParseWithIncludes(source, content), kind,
                           [&](const DataNode& root, DataReport& report) {
                               read(root, report, Reading::Check);
                               NameCheck(content, report).Visit(root);
                           });
    }
}

void CheckParts(const SkeletonRig& rig, const std::vector<SheetPart>& parts, DataReport& report) {
    std::set<std::string> used;
    // The slots go first, because the loop over the skins needs `used` to be complete.
    for (const auto& slot : rig.slots) {
        for (const auto& attachment : slot.attachments) {
            used.insert(attachment.part);
            if (std::ranges::count(parts, attachment.part, &SheetPart::name) > 0) continue;
            report.problems.push_back({attachment.line, fmt::format("the sheet has no group \"{}\"", attachment.part)});
        }
    }
    // A skin has nothing but the names of its parts to say where they go.
    for (int index = 1; index < std::ssize(rig.skins); ++index) {
        const int line = rig.skins[index].line;
        if (std::ranges::count(parts, index, &SheetPart::skin) == 0)
            report.problems.push_back({line, "the skin has no part"});
        // If skin 1 brings the parts "hand" and "foot" and the slots show only "hand", then "foot"
        // is reported on the line of the skin.
        for (const SheetPart& part : parts) {
            if (part.skin != index || used.contains(part.name)) continue;
            report.problems.push_back({line, fmt::format("no slot shows the skin's part \"{}\"", part.name)});
        }
    }
}

/// Builds the skeletons, measuring each sheet once however many share it.
class SkeletonBuilder {
public:
    explicit SkeletonBuilder(Content& content) : content_(content) {}

    void Build(const Source& source) {
        const auto root = ParseWithIncludes(source, content_);
        if (!root) return;
        DataReport report{.file = source.path};
        const SkeletonRig rig = SkeletonRig::Read(*root, report);
        std::string pictures;
        // This fills the report's links, so the text of the material can only be put together
        // after it.
        const std::vector<SheetPart> parts = CollectParts(rig, report);
        for (const auto& link : report.links) pictures += link.path + "\n";
        CheckParts(rig, parts, report);
        content_.AddProblems(source, report);

        std::vector<DataReport::Link> pieces;
        // Notes each piece as a link before publishing it, so that the skeleton at the end can
        // name all three.
        const auto publish = [&](const char* ending, std::string_view kind, std::string data,
                                 std::vector<DataReport::Link> links = {}) {
            pieces.push_back({source.PathAs(ending), std::string(kind), root->line});
            content_.Publish(source,
                             {source.PathAs(ending), std::string(kind), Blob(std::move(data)), std::move(links)});
        };
        publish(Skeleton::AtlasEnding, BytesAsset::Kind, SheetPart::WriteAtlas(parts));
        publish(Skeleton::MaterialEnding, Material::Kind, pictures, report.links);
        // The rig is stored as the tree with its includes already merged; `NameCheck` decodes the
        // same form.
        publish(Skeleton::RigEnding, BytesAsset::Kind, root->Encode());
        content_.Publish(source, {source.path, std::string(Skeleton::Kind), {}, pieces});
    }

private:
    /// The parts of all skins. Their sheets' pictures become the report's links, in the order of the material.
    std::vector<SheetPart> CollectParts(const SkeletonRig& rig, DataReport& report) {
        std::vector<SheetPart> parts;
        for (int index = 0; index < std::ssize(rig.skins); ++index) {
            const SkeletonRig::Skin& skin = rig.skins[index];
            for (const std::string& name : skin.sheets) {
                const std::string path = ResolvePath(report.file, name);
                const Source* sheet = path.ends_with(".svg") ? content_.FindSource(path) : nullptr;
                if (!sheet) {
                    report.problems.push_back({skin.line, fmt::format("there is no SVG file {}", path)});
                    continue;
                }
                // Measuring once per path also means that the problems of a shared sheet are filed
                // once.
                if (!measured_.contains(path)) measured_[path] = MeasureParts(*sheet, content_);
                // Each part is a copy, since the same sheet may get another number and another
                // skin the next time it is used.
                for (SheetPart part : measured_[path]) {
                    // The number is the index of the link that is added after this loop. The first
                    // sheet found gets 0, the next 1, and a missing one uses up no number. A sheet
                    // that two skins share is linked twice.
                    part.sheet = static_cast<int>(report.links.size());
                    part.skin = index;
                    parts.push_back(std::move(part));
                }
                report.links.push_back({sheet->PathAs(".png"), std::string(Picture::Kind), skin.line});
            }
        }
        return parts;
    }

    Content& content_;
    std::map<std::string, std::vector<SheetPart>> measured_;
};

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
            // Built only for the problems that its constructor reports, then dropped.
            const AnimationClip checked({}, root, report);
        });
    }
}

void BuildSkeletons(Sources sources, Content& content) {
    // One builder serves all sources, as it holds the sheets measured so far.
    SkeletonBuilder builder(content);
    for (const Source& source : sources) builder.Build(source);
}

}  // namespace ContentBuild
