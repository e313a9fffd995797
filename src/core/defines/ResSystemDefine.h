#pragma once

#include <string>

namespace Game {

/// The files of the bundle system and the hot update.
struct ResSystemDefine {
    static constexpr const char* VERIFIED_FILE_NAME = "assetsverifier.txt";

    /// The read-only folder of the shipped bundles.
    static std::string BUNDLE_TARGET_PATH();
};

}  // namespace Game
