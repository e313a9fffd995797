#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/Prelude.h"
#include "engine/assets/Bundle.h"
#include "engine/base/Console.h"

namespace Game::inline Core::inline Resouces {

/// One asset of the bundle index. `AssetBundleManager` owns it for the whole run; the cache points to it while the
/// asset is loaded.
struct AssetItem {
    std::uint32_t CRC32 = 0;
    std::string ABName;
    std::string AssetName;
    std::vector<std::string> DependenceAB;
    std::shared_ptr<Bundle> AssetBundle;
    /// The instance id of `Obj`.
    std::int32_t GUID = 0;
    std::shared_ptr<Asset> Obj;
    bool NeedClear = false;
    /// Bundles that would not open for it. No reference was taken on them, so none is given back.
    std::vector<std::string> unopenedAB;

    int UsedCount() const { return usedCount; }
    void SetUsedCount(int count) {
        if (count < 0) Console::Error("资源引用计数小于零，请检查！Name:{}", AssetName);
        usedCount = count;
    }

private:
    int usedCount = 0;
};

}  // namespace Game::inline Core::inline Resouces
