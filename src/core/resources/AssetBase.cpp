/*
 * Writes the bundle index as bytes and reads it back: a count, then the fields of each asset.
 */
#include "core/resources/AssetBase.h"

#include "engine/assets/Blob.h"

namespace Game::inline Core::inline Resouces {

std::string AssetBase::Encode() const {
    ByteWriter writer;
    writer.Number(ABbaseList.size());
    for (const ABBase& asset : ABbaseList) {
        // `Decode` reads in this same order, so a field added or moved here must change there as
        // well, and content built before must be built again.
        writer.Text(asset.Path);
        writer.Number(asset.CRC);
        writer.Text(asset.ABName);
        writer.Text(asset.AssetName);
        writer.Texts(asset.ABDependencies);
    }
    return writer.Take();
}

AssetBase AssetBase::Decode(std::string_view bytes) {
    ByteReader reader(bytes);
    AssetBase index;
    index.ABbaseList.resize(reader.Count(5));
    for (ABBase& asset : index.ABbaseList) {
        asset.Path = reader.Text();
        // Loses nothing that `Encode` wrote, since the field has 32 bits there too.
        asset.CRC = static_cast<std::uint32_t>(reader.Number());
        asset.ABName = reader.Text();
        asset.AssetName = reader.Text();
        asset.ABDependencies = reader.Texts();
    }
    reader.ExpectEnd();
    return index;
}

}  // namespace Game::inline Core::inline Resouces
