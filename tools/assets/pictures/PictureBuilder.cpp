/*
 * Sorts the drawings of all SVG files into groups that share pages, has the groups drawn and
 * packed in parallel, and publishes the pages, atlases and pictures that result. Atlas files claim
 * folders, and since an atlas may be read before the pictures it claims, the claims are settled
 * only once every source has been read. Reading and publishing run on the calling thread; in
 * between, each worker fills in just the packed pages of its own group.
 */
#include "assets/pictures/PictureBuilder.h"

#include <fmt/core.h>

#include <algorithm>

#include "assets/Parallel.h"
#include "assets/pictures/Pages.h"
#include "core/defines/SysPathDefine.h"
#include "engine/assets/Atlas.h"

namespace ContentBuild {
namespace {

using namespace Engine;

/// Drawings that are packed together.
struct Group {
    std::string bundle;
    const Source* atlas = nullptr;
    std::vector<Drawing> drawings;
    Pages packed;
};

/// A folder whose pictures, those below it included, go to an atlas.
struct Claim {
    std::string folder;
    const Source* atlas = nullptr;
    int line = 0;
};

void ReadAtlas(const Source& source, std::vector<Claim>& claims, Content& content) {
    const std::string expected =
        fmt::format("{0}/{1}/{1}.spriteatlas", Game::SysPathDefine::ATLAS_PATH, AssetNameOf(source.path));
    // A misplaced atlas is reported but still read, so the faults in its content show up in the
    // same run.
    if (source.path != expected)
        content.Problem(source, 1, fmt::format("the game looks for this atlas as {}", expected));
    const std::optional<DataNode> root = content.ParseXml(source);
    if (!root) return;

    DataReport report;
    if (NodeReader reader(*root, report); reader.Tag() != "atlas") reader.UnknownTag();
    for (const DataNode& child : root->children) {
        NodeReader reader(child, report);
        if (reader.Tag() != "folder") {
            reader.UnknownTag();
        } else if (reader.Require("path")) {
            const std::string folder = reader.Text("path");
            // The slash at the end keeps a claim on "ui/icon" from also taking "ui/icons/a.png".
            claims.push_back({folder.ends_with('/') ? folder : folder + "/", &source, child.line});
        }
    }
    content.AddProblems(source, report);
}

/// By the name that their pages begin with.
std::map<std::string, Group> FormGroups(Sources sources, Content& content) {
    std::map<std::string, Group> groups;
    std::vector<Claim> claims;
    std::vector<Drawing> drawings;
    for (const Source& source : sources) {
        if (source.path.ends_with(".svg")) {
            std::ranges::move(ReadDrawings(source, content), std::back_inserter(drawings));
        } else {
            ReadAtlas(source, claims, content);
            // An atlas gets its group even if no picture joins it, and its bundle holds for all
            // pages of the group.
            groups[source.path] = {BundleOf(source.path), &source};
        }
    }
    for (const Claim& claim : claims) {
        if (std::ranges::none_of(drawings,
                                 [&](const Drawing& drawing) { return drawing.path.starts_with(claim.folder); })) {
            content.Problem(*claim.atlas, claim.line, fmt::format("there is no picture in {}", claim.folder));
        }
    }

    for (Drawing& drawing : drawings) {
        // Of several claims that fit, the first one read wins.
        const auto claim =
            std::ranges::find_if(claims, [&](const Claim& each) { return drawing.path.starts_with(each.folder); });
        const std::string bundle = BundleOf(drawing.path);
        // A drawing that stands alone or apart stays out of an atlas even in a claimed folder, so
        // those cases are tested first. Unclaimed drawings share the pages of their bundle.
        const std::string name = drawing.alone           ? drawing.path
                                 : drawing.apart         ? drawing.source->path
                                 : claim != claims.end() ? claim->atlas->path
                                                         : bundle;
        groups.try_emplace(name, bundle).first->second.drawings.push_back(std::move(drawing));
    }
    return groups;
}

void PublishGroup(const std::string& name, Group& group, Content& content) {
    const auto linkTo = [](const std::string& page) { return DataReport::Link{page, std::string(TexturePage::Kind)}; };
    std::vector<std::string> pagePaths;
    for (const Blob& page : group.packed.pages) {
        pagePaths.push_back(fmt::format("{}#{}", name, pagePaths.size()));
        // A page may hold drawings of several files; the file of the group's first drawing stands
        // for it.
        content.Publish(*group.drawings[0].source,
                        {pagePaths.back(), std::string(TexturePage::Kind), page, {}, group.bundle});
    }
    if (group.atlas) {
        Output atlas{name, std::string(Atlas::Kind), Blob(Atlas::Encode(pagePaths))};
        std::ranges::transform(pagePaths, std::back_inserter(atlas.links), linkTo);
        content.Publish(*group.atlas, std::move(atlas));
    }

    for (std::size_t i = 0; i < group.drawings.size(); ++i) {
        Drawing& drawing = group.drawings[i];
        // Packing gave only the number of the page; now that the pages have paths, the record can
        // be completed and encoded.
        drawing.record.page = pagePaths[group.packed.places[i].page];
        drawing.record.uv = group.packed.places[i].uv;
        if (group.atlas) drawing.record.atlas = AssetNameOf(name);
        Output picture{drawing.path, std::string(Picture::Kind), Blob(drawing.record.Encode())};
        // A sprite doesn't depend on its atlas: it asks for it.
        if (!group.atlas) picture.links = {linkTo(drawing.record.page)};
        content.Publish(*drawing.source, std::move(picture));
    }
}

}  // namespace

void BuildPictures(Sources sources, Content& content) {
    std::map<std::string, Group> groups = FormGroups(sources, content);
    // The workers need an index, which the map doesn't offer. Pointers to its entries stay valid,
    // as nothing is added or removed meanwhile.
    std::vector<Group*> list;
    for (auto& [name, group] : groups) list.push_back(&group);
    ForEachInParallel("Drawing pictures", list.size(),
                      [&](std::size_t i) { list[i]->packed = Pages::Of(list[i]->drawings, content.GetCache()); });
    // Publishing in the order of the names makes the outcome independent of which worker finished
    // first.
    for (auto& [name, group] : groups) PublishGroup(name, group, content);
}

}  // namespace ContentBuild
