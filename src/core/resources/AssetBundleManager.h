#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "core/Singleton.h"
#include "core/resources/AssetItem.h"

namespace Game::inline Core::inline Resouces {

/// One open bundle and the references on it.
struct AssetBundleItem {
    int RefCount = 0;
    std::shared_ptr<Bundle> AssetBundle;
};

/// The index of all assets, and the open bundles with their reference counts. A bundle is closed, with everything
/// loaded from it, when its last reference is given back. The manager lasts for the run.
class AssetBundleManager : public Singleton<AssetBundleManager> {
public:
    /// Reads the index. Start-up calls it before anything is loaded.
    void InitAssetBundleManager() { LoadABRecordFile(); }

    /// Whether the index has the path. It opens nothing and reports nothing: for a caller that reports a missing asset
    /// itself, where loading it would add a console line in each layer of the loader.
    bool HasAsset(std::string_view path) const;
    /// The index entry of a path's key. Every call takes a reference on the asset's dependencies and its own bundle.
    AssetItem* LoadAssetItem(std::uint32_t CRC32);
    /// Gives back the references of one `LoadAssetItem`.
    void ReleaseAssetItem(AssetItem* assetItem);

    /// Opens a bundle by name or takes one more reference on it.
    std::shared_ptr<Bundle> GetAssetBundle(const std::string& abName);
    void ReleaseAssetBunleByName(const std::string& abName) { UnloadAssetBundle(abName); }

    /// For tests: the references on a bundle, 0 when it is closed.
    int RefCountOf(const std::string& abName) const;

private:
    void LoadABRecordFile();
    std::shared_ptr<Bundle> LoadAssetBundle(const std::string& abName);
    void UnloadAssetBundle(const std::string& abName);

    std::unordered_map<std::uint32_t, AssetItem> _assetItemDict;
    std::unordered_map<std::uint32_t, AssetBundleItem> _assetBundleItemDict;
    /// Open for the whole run, and not counted.
    std::shared_ptr<Bundle> indexBundle_;
};

}  // namespace Game::inline Core::inline Resouces
