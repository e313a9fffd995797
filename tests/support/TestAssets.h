#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Bundle.h"
#include "engine/assets/BundleFormat.h"
#include "engine/assets/DataNode.h"
#include "engine/assets/Sprite.h"

/// Assets that a test makes on the spot, without the content build.
namespace Engine::TestAssets {

/// Throws when the text is not well-formed.
DataNode Xml(std::string_view text);

BundleEntry BytesEntry(std::string path, std::string bytes);
/// The compiled form of an XML text, for the class whose `Kind` is given.
BundleEntry XmlEntry(std::string path, std::string_view kind, std::string_view xml);
/// A white picture; `MakeBundle` and `WriteContent` add its pixels.
BundleEntry PictureEntry(std::string path, Vec2 size, Borders borders = {});

/// An open bundle in memory. Keep the handle for as long as its assets are needed.
std::shared_ptr<Bundle> MakeBundle(std::vector<BundleEntry> entries, const std::string& name = "test");

/// Writes the entries as the content build would, index included, and makes `folder` the run's content folder.
void WriteContent(const std::string& folder, std::vector<BundleEntry> entries);

}  // namespace Engine::TestAssets
