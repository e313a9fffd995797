/*
 * Loads assets by path through one cache and counts their uses. LoadItem answers from the cache or
 * loads from the bundle, and CacheAssetItem stores the result with its first use. Releases pass
 * through GiveBackUse, which at zero hands the item to ReleaseAssetItem to be parked or destroyed.
 * The items belong to AssetBundleManager; an item in the cache holds one set of bundle references,
 * which is given back when it leaves. Parked items stay cached with their asset and bundles, so a
 * new request revives them without loading.
 */
#include "core/resources/ResourceManager.h"

#include "core/resources/AssetBundleManager.h"
#include "core/resources/CRC32.h"
#include "engine/scene/Template.h"

namespace Game::inline Core::inline Resouces {

std::shared_ptr<Asset> ResourceManager::LoadResource(std::string_view resPath, AssetType type) {
    if (resPath.empty()) {
        Console::Error("资源路径为空，请检查！资源路径:{}", resPath);
        return nullptr;
    }
    const AssetItem* item = LoadItem(resPath, CRC32::GetCRC32(resPath), type);
    return item ? item->Obj : nullptr;
}

std::shared_ptr<Asset> ResourceManager::Lend(std::shared_ptr<Asset> obj) {
    Asset* const lent = obj.get();
    if (!lent) return nullptr;
    // The answer has its own reference count, and its deleter holds the real pointer. When the
    // last copy goes, one use is given back with bDestroy false, so an asset that nobody else uses
    // is parked.
    return {lent, [manager = Ref(this), obj = std::move(obj)](Asset*) mutable {
                if (manager) manager->ReleaseResource(obj);
                obj = nullptr;  // a weak pointer keeps this function
            }};
}

AssetObject* ResourceManager::LoadResource(std::string_view path, AssetObject* assetObject) {
    if (!assetObject) return nullptr;
    // A key of 0 counts as not yet computed.
    if (assetObject->CRC32 == 0) assetObject->CRC32 = CRC32::GetCRC32(path);
    // Set to null on failure, which tells ObjectManager that the record holds no use.
    assetObject->AssetItem = LoadItem(path, assetObject->CRC32, AssetType::Of<Template>());
    if (!assetObject->AssetItem) return nullptr;
    assetObject->AssetItem->NeedClear = assetObject->NeedClear;
    return assetObject;
}

AssetItem* ResourceManager::LoadItem(std::string_view path, std::uint32_t crc32, AssetType type) {
    if (const AssetItem* cached = FindCached(crc32)) {
        // A cached asset of another type is answered with null, without adding a use or loading
        // again.
        return type.accepts(*cached->Obj) ? GetCacheAssetItem(crc32) : nullptr;
    }
    AssetItem* item = AssetBundleManager::Instance().LoadAssetItem(crc32);
    // Called even when the item or its asset is missing, because CacheAssetItem reports the
    // failure and gives back the bundle references just taken.
    return CacheAssetItem(path, item,
                          item && item->AssetBundle ? item->AssetBundle->Load(item->AssetName, type) : nullptr, 1);
}

bool ResourceManager::ReleaseResource(const std::shared_ptr<Asset>& obj, bool bDestroy) {
    if (!obj) return false;
    AssetItem* item = FindCached(CRC32::GetCRC32(obj->Path()));
    // The path alone is not enough: after a reload, the same key holds a different asset. The
    // instance id keeps a pointer from the earlier load from taking a use off the new one.
    if (!item || item->GUID != obj->InstanceId()) {
        Console::Error("字典中不存在该资源！资源名称:{}", obj->Name());
        return false;
    }
    GiveBackUse(*item, bDestroy);
    return true;
}

bool ResourceManager::ReleaseResource(AssetObject* assetObject, bool /*destoryCache*/, bool bImmediate) {
    if (!assetObject) return false;
    const Ref<SceneObject> instance = assetObject->Clone;
    AssetItem* item = FindCached(assetObject->CRC32);
    if (!item) {
        Console::Error("资源管理器中不存在指定的资源！Name:{}", instance ? instance->Name() : "");
        return false;
    }
    // The instance goes before the use is given back, since the last use destroys the template.
    if (instance) bImmediate ? instance->DestroyNow() : instance->DestroyLater();
    GiveBackUse(*item, true);
    return true;
}

int ResourceManager::IncreaseAssetReference(std::uint32_t crc32, int addCount) {
    AssetItem* item = FindCached(crc32);
    if (!item) return 0;
    item->SetUsedCount(item->UsedCount() + addCount);
    if (item->UsedCount() > 0) Unpark(*item);  // what is in use is never washed out
    return item->UsedCount();
}

int ResourceManager::UseCount() const {
    int count = 0;
    for (const auto& [key, item] : _assetItemDict) count += item->UsedCount();
    return count;
}

std::optional<int> ResourceManager::UsedCountOf(std::string_view path) const {
    const AssetItem* item = FindCached(CRC32::GetCRC32(path));
    return item ? std::optional(item->UsedCount()) : std::nullopt;
}

AssetItem* ResourceManager::FindCached(std::uint32_t crc32) const {
    const auto found = _assetItemDict.find(crc32);
    return found == _assetItemDict.end() ? nullptr : found->second;
}

AssetItem* ResourceManager::GetCacheAssetItem(std::uint32_t crc32) {
    IncreaseAssetReference(crc32, 1);
    return FindCached(crc32);
}

AssetItem* ResourceManager::CacheAssetItem(std::string_view resPath, AssetItem* assetItem, std::shared_ptr<Asset> obj,
                                           int useCount) {
    // Must run before the insertion below, because it may drop this very item if it is parked. The
    // insertion then adds it anew and keeps the fresh bundle references, which otherwise would be
    // given back as surplus.
    WashOut();
    if (!assetItem || !obj) {
        Console::Error("指定资产数据为空，请检查！ResPath:{}", resPath);
        if (assetItem) AssetBundleManager::Instance().ReleaseAssetItem(assetItem);
        return nullptr;
    }
    // It may have been cached during a background load, and then holds its bundles already.
    if (!_assetItemDict.try_emplace(assetItem->CRC32, assetItem).second) {
        AssetBundleManager::Instance().ReleaseAssetItem(assetItem);
    }
    // GUID is set along with Obj, as releases are checked against it.
    assetItem->GUID = obj->InstanceId();
    assetItem->Obj = std::move(obj);
    IncreaseAssetReference(assetItem->CRC32, useCount);
    return assetItem;
}

void ResourceManager::GiveBackUse(AssetItem& assetItem, bool bDestroy) {
    // A count of 2 falls to 1 and the asset stays; 1 falls to 0 and it is released. Negative
    // counts pass too, so a surplus release of a parked asset only parks it again.
    if (DecreaseAssetReference(assetItem.CRC32, 1) <= 0) ReleaseAssetItem(assetItem, bDestroy);
}

void ResourceManager::ReleaseAssetItem(AssetItem& assetItem, bool bDestroy) {
    // Keeps an item in the list at most once, and moves one that is parked again to the newest
    // end. DropParkedAssets also relies on this to shrink the list.
    Unpark(assetItem);
    if (!bDestroy) return parkedAssets_.push_back(&assetItem);
    // An item that is not cached has no bundle references left to give back.
    if (_assetItemDict.erase(assetItem.CRC32) == 0) return;
    AssetBundleManager::Instance().ReleaseAssetItem(&assetItem);
    assetItem.Obj = nullptr;
    assetItem.SetUsedCount(0);  // a release too many must not weigh on the next load
    // Comes last, when the cache has dropped its own pointer to the asset.
    Bundle::ReleaseUnused();
}

void ResourceManager::WashOut() {
    while (std::ssize(parkedAssets_) >= ASSETS_MAX_CACHE_AMOUNT) {
        // Each round drops the 50 oldest: 100 parked become 50, and 180 become 130 and then 80.
        DropParkedAssets(static_cast<int>(parkedAssets_.size()) - ASSETS_MAX_CACHE_AMOUNT / 2);
    }
}

// 0 drops all parked assets. left must not be negative, or the loop would go on to read the front
// of an empty list.
void ResourceManager::DropParkedAssets(int left) {
    while (std::ssize(parkedAssets_) > left) ReleaseAssetItem(*parkedAssets_.front(), true);
}

}  // namespace Game::inline Core::inline Resouces
