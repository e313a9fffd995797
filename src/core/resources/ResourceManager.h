#pragma once

#include <array>
#include <deque>
#include <string_view>
#include <unordered_map>

#include "core/Singleton.h"
#include "core/resources/AssetRequests.h"
#include "engine/base/Task.h"

namespace Game::inline Core::inline Resouces {

/// The cache through which every asset is loaded by its path: once, with a count of its uses. An asset that nobody
/// uses is destroyed, or parked until so many are that the oldest go. It lasts for the run; a failure is a console line
/// and a missing result, and keeps nothing that it took.
class ResourceManager : public Singleton<ResourceManager> {
public:
    /// The loader's time slice in ticks of 100 ns.
    static constexpr std::int64_t MAX_WAIT_TIME = 200000;
    /// With so many parked assets, the next one to be cached washes out half that number.
    static constexpr int ASSETS_MAX_CACHE_AMOUNT = 100;

    /// Takes one use. `T` is `Sprite`, `Picture`, `BytesAsset`, `Template` or any other class of asset.
    template <class T>
    std::shared_ptr<T> LoadResource(std::string_view resPath) {
        return std::dynamic_pointer_cast<T>(LoadResource(resPath, AssetType::Of<T>()));
    }
    /// The same, and the use is given back with the last copy of the answer.
    template <class T>
    std::shared_ptr<T> BorrowResource(std::string_view resPath) {
        return std::dynamic_pointer_cast<T>(Lend(LoadResource(resPath, AssetType::Of<T>())));
    }
    /// Gives back one use. The last one destroys the asset or parks it.
    bool ReleaseResource(const std::shared_ptr<Asset>& obj, bool bDestroy = false);
    /// Destroys the assets that have been parked longest, until so many are left.
    void DropParkedAssets(int left);

    /// Starts the background loader, which runs for as long as its host.
    void InitLoadResourceAsync(Ref<Object> host);
    /// Loads an asset, such as `AssetType::Of<Sprite>()`, in the background; a cached asset is answered inside the
    /// call. Requests that wait for the same path together share one use.
    void LoadAssetItemAsync(std::string_view path, AsyncPriority asyncPriority,
                            OnLoadAssetCompleteCB asyncLoadCompleteCB, Engine::AssetType type);

    /// Both answer the new count, or 0 when the key is not cached.
    int IncreaseAssetReference(std::uint32_t crc32, int addCount = 1);
    int DecreaseAssetReference(std::uint32_t crc32, int minusCount = 1) {
        return IncreaseAssetReference(crc32, -minusCount);
    }

    // For `ObjectManager`. A record holds one use of its template for as long as its `AssetItem` is set.

    AssetObject* LoadResource(std::string_view path, AssetObject* assetObject);
    /// The record must last until `loadCompleteCB` has been called.
    void LoadAssetObjectAsync(std::string_view path, AssetObject* assetObject,
                              OnAsyncLoadObjectCompleteCB loadCompleteCB, AsyncPriority asyncPriority);
    /// Destroys the instance, and with its last use the template, whatever `destoryCache` says.
    bool ReleaseResource(AssetObject* assetObject, bool destoryCache, bool bImmediate);
    std::int64_t CreateGUID() { return _GUID++; }

    LoadType CurrentLoadType() const { return _currentLoadType; }

    // For tests.

    /// None when the asset is not cached.
    std::optional<int> UsedCountOf(std::string_view path) const;
    /// Of all assets together.
    int UseCount() const;
    int CachedCount() const { return static_cast<int>(_assetItemDict.size()); }
    int PendingCount() const { return static_cast<int>(_assetItemAsyncDict.size() + instanceLoads_.size()); }

private:
    using PendingLoad = std::unique_ptr<AssetItemAsync>;

    std::shared_ptr<Asset> LoadResource(std::string_view resPath, AssetType type);
    std::shared_ptr<Asset> Lend(std::shared_ptr<Asset> obj);
    AssetItem* LoadItem(std::string_view path, std::uint32_t crc32, AssetType type);
    AssetItem* FindCached(std::uint32_t crc32) const;
    /// A hit adds one use.
    AssetItem* GetCacheAssetItem(std::uint32_t crc32);
    /// Takes over the bundle references of one `LoadAssetItem`. Answers the cached entry, or none.
    AssetItem* CacheAssetItem(std::string_view resPath, AssetItem* assetItem, std::shared_ptr<Asset> obj, int useCount);
    void GiveBackUse(AssetItem& assetItem, bool bDestroy);
    void ReleaseAssetItem(AssetItem& assetItem, bool bDestroy);
    void Unpark(AssetItem& assetItem) { std::erase(parkedAssets_, &assetItem); }
    void WashOut();

    // The background loader, in ResourceManagerLoading.cpp.
    PendingLoad Enqueue(std::string_view path, std::uint32_t crc32, Engine::AssetType type, AsyncPriority priority);
    Task StartLoadResourceAsync();
    void Answer(AssetItemAsync& pending, AssetItem* assetItem);

    LoadType _currentLoadType = LoadType::AssetBundle;
    std::int64_t _GUID = 0;
    Ref<Object> _startHost;
    std::array<std::deque<AssetItemAsync*>, static_cast<std::size_t>(AsyncPriority::RES_NUM)>
        _priorityAssetItemLstArray;
    std::unordered_map<std::uint32_t, AssetItem*> _assetItemDict;
    /// The pending loads of assets by the path's key, and those of instances by the request's `GUID`.
    std::unordered_map<std::uint32_t, PendingLoad> _assetItemAsyncDict;
    std::unordered_map<std::int64_t, PendingLoad> instanceLoads_;
    /// Cached and used by nobody, the one that was released longest ago first.
    std::vector<AssetItem*> parkedAssets_;
};

}  // namespace Game::inline Core::inline Resouces
