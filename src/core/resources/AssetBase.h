#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/Prelude.h"

namespace Game::inline Core::inline Resouces {

/// Where one asset is, and which other bundles it needs.
struct ABBase {
    std::string Path;
    std::uint32_t CRC = 0;
    std::string ABName;
    std::string AssetName;
    std::vector<std::string> ABDependencies;
};

/// The bundle index, as the content build writes it and `AssetBundleManager` reads it.
struct AssetBase {
    static constexpr const char* BundleName = "assetbundleconfig";
    static constexpr const char* EntryName = "ABConfig";

    std::vector<ABBase> ABbaseList;

    std::string Encode() const;
    /// Throws `FormatError`.
    static AssetBase Decode(std::string_view bytes);
};

}  // namespace Game::inline Core::inline Resouces
