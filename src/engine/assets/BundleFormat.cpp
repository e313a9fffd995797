/*
 * Writes a bundle as one run of bytes and reads it back. The table comes before all data, so
 * decoding cuts each entry's data out of the file by adding up sizes, without copying it.
 */
#include "engine/assets/BundleFormat.h"

namespace Engine {
namespace {

/// The digit changes with the format.
constexpr std::string_view Mark = "YGB1";

}  // namespace

std::string BundleContents::Encode() const {
    ByteWriter writer;
    writer.Raw(Mark);
    writer.Texts(dependencies);
    writer.Number(entries.size());
    for (const BundleEntry& entry : entries) {
        writer.Text(entry.path);
        writer.Text(entry.kind);
        writer.Texts(entry.links);
        writer.Number(entry.data.View().size());
    }
    for (const BundleEntry& entry : entries) writer.Raw(entry.data.View());
    return writer.Take();
}

BundleContents BundleContents::Decode(const Blob& file) {
    ByteReader reader(file.View());
    if (reader.Raw(Mark.size()) != Mark) throw FormatError("it is no bundle of this version");

    BundleContents contents;
    contents.dependencies = reader.Texts();
    // The smallest entry takes four bytes: one each for an empty path, an empty kind, no links and
    // a size of 0.
    contents.entries.resize(reader.Count(4));
    std::vector<std::size_t> sizes;
    for (BundleEntry& entry : contents.entries) {
        entry.path = reader.Text();
        entry.kind = reader.Text();
        entry.links = reader.Texts();
        sizes.push_back(reader.Count());
    }
    // Each size was checked only by itself; `Raw` now checks that together they fit.
    for (std::size_t i = 0; i < sizes.size(); ++i) contents.entries[i].data = file.Part(reader.Raw(sizes[i]));
    reader.ExpectEnd();
    return contents;
}

}  // namespace Engine
