#include "support/TestAssets.h"

#include "assets/Bundler.h"
#include "assets/Xml.h"
#include "engine/assets/Atlas.h"
#include "engine/io/Folders.h"
#include "engine/render/Pixels.h"

namespace Engine::TestAssets {
namespace {

std::vector<BundleEntry> WithPages(std::vector<BundleEntry> entries) {
    const Blob white(TexturePage::Encode({1, 1, {255, 255, 255, 255}}));
    for (std::size_t i = entries.size(); i-- > 0;) {
        const std::string page = entries[i].path + "#white";
        if (entries[i].links == std::vector{page}) entries.push_back({page, std::string(TexturePage::Kind), white});
    }
    return entries;
}

}  // namespace

DataNode Xml(std::string_view text) {
    DataReport report;
    std::optional<DataNode> root = ContentBuild::ReadXml(text, report);
    report.ThrowIfFaulty();
    return *std::move(root);
}

BundleEntry BytesEntry(std::string path, std::string bytes) {
    return {std::move(path), std::string(BytesAsset::Kind), Blob(std::move(bytes))};
}

BundleEntry XmlEntry(std::string path, std::string_view kind, std::string_view xml) {
    return {std::move(path), std::string(kind), Blob(Xml(xml).Encode())};
}

BundleEntry PictureEntry(std::string path, Vec2 size, Borders borders) {
    const SpriteRecord record{.size = size, .pivot = size / 2, .borders = borders, .page = path + "#white"};
    return {std::move(path), std::string(Picture::Kind), Blob(record.Encode()), {record.page}};
}

std::shared_ptr<Bundle> MakeBundle(std::vector<BundleEntry> entries, const std::string& name) {
    return Bundle::FromBytes(name, BundleContents{WithPages(std::move(entries))}.Encode());
}

void WriteContent(const std::string& folder, std::vector<BundleEntry> entries) {
    ContentBuild::Content content;
    for (const BundleEntry& entry : WithPages(std::move(entries))) {
        ContentBuild::Output output{entry.path, entry.kind, entry.data};
        for (const std::string& link : entry.links) output.links.push_back({link});
        content.Publish({}, std::move(output));
    }
    ContentBuild::WriteBundles(ContentBuild::MakeBundles(content), folder);
    Folders::SetContent(folder);
}

}  // namespace Engine::TestAssets
