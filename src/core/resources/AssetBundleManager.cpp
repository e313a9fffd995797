/*
 * Reads the bundle index into a table of assets, then opens and closes bundles by reference count.
 * Both tables are keyed by CRC32, one by the asset path and the other by the bundle name.
 * LoadAssetItem and GetAssetBundle both go through LoadAssetBundle, and both kinds of release go
 * through UnloadAssetBundle, so all counted references on a bundle meet in one number. Until the
 * index has been read, asset lookups miss, while bundles can still be taken by name.
 */
#include "core/resources/AssetBundleManager.h"

#include <algorithm>

#include "core/resources/AssetBase.h"
#include "core/resources/CRC32.h"

namespace Game::inline Core::inline Resouces {

void AssetBundleManager::LoadABRecordFile() {
    indexBundle_ = Bundle::Open(AssetBase::BundleName);
    const auto record = indexBundle_ ? indexBundle_->Load<BytesAsset>(AssetBase::EntryName) : nullptr;
    if (!record) return Console::Error("资源配置文件不存在！请检查！");

    AssetBase index;
    try {
        // The whole index is decoded before the first entry is stored, so a broken one adds
        // nothing to the table.
        index = AssetBase::Decode(record->Bytes());
    } catch (const FormatError& error) {
        return Console::Error("The bundle index {} is broken: {}", Bundle::FileOf(AssetBase::BundleName), error.what());
    }

    for (ABBase& asset : index.ABbaseList) {
        // The first entry with a key wins, and a later one is reported and skipped before its
        // strings are moved. Elements of an unordered_map keep their address when it grows, so the
        // pointers from LoadAssetItem stay good.
        const auto [place, isNew] = _assetItemDict.try_emplace(asset.CRC);
        if (!isNew) {
            Console::Error("资源已经存在于字典当中！Name:{}", asset.AssetName);
            continue;
        }
        AssetItem& item = place->second;
        item.CRC32 = asset.CRC;
        item.ABName = std::move(asset.ABName);
        item.AssetName = std::move(asset.AssetName);
        item.DependenceAB = std::move(asset.ABDependencies);
    }
}

bool AssetBundleManager::HasAsset(std::string_view path) const {
    return _assetItemDict.contains(CRC32::GetCRC32(path));
}

AssetItem* AssetBundleManager::LoadAssetItem(std::uint32_t CRC32) {
    const auto found = _assetItemDict.find(CRC32);
    if (found == _assetItemDict.end()) {
        Console::Error("无法找到指定的资源! CRC32:{}", CRC32);
        return nullptr;
    }
    AssetItem& item = found->second;
    // A successful opening adds one reference and a failed one adds a name to unopenedAB. The item
    // is returned even if its own bundle failed: AssetBundle is then null, and the caller still
    // owes one ReleaseAssetItem.
    const auto take = [&](const std::string& abName) {
        std::shared_ptr<Bundle> bundle = LoadAssetBundle(abName);
        if (!bundle) item.unopenedAB.push_back(abName);
        return bundle;
    };
    for (const std::string& abName : item.DependenceAB) take(abName);
    item.AssetBundle = take(item.ABName);
    return &item;
}

void AssetBundleManager::ReleaseAssetItem(AssetItem* assetItem) {
    if (!assetItem) return Console::Error("释放的资源为空！");
    // Uses up a recorded failure before it touches a count. If dependency a failed to open and own
    // bundle b opened, a is erased from unopenedAB and b loses one reference.
    const auto giveBack = [&](const std::string& abName) {
        auto& unopened = assetItem->unopenedAB;
        if (const auto found = std::find(unopened.begin(), unopened.end(), abName); found != unopened.end()) {
            unopened.erase(found);
        } else {
            UnloadAssetBundle(abName);
        }
    };
    for (const std::string& abName : assetItem->DependenceAB) giveBack(abName);
    giveBack(assetItem->ABName);
}

std::shared_ptr<Bundle> AssetBundleManager::GetAssetBundle(const std::string& abName) {
    if (abName.empty()) {
        Console::Error("指定的AB包名称为空!");
        return nullptr;
    }
    const auto open = _assetBundleItemDict.find(CRC32::GetCRC32(abName));
    // An entry whose bundle is no longer valid is dropped with its count, so the call below opens
    // the bundle anew with RefCount 1.
    if (open != _assetBundleItemDict.end() && !open->second.AssetBundle->IsValid()) {
        _assetBundleItemDict.erase(open);
    }
    std::shared_ptr<Bundle> bundle = LoadAssetBundle(abName);
    if (bundle) bundle->OpenDependencies();  // no index entry does it for a bundle that is taken by name
    return bundle;
}

int AssetBundleManager::RefCountOf(const std::string& abName) const {
    const auto open = _assetBundleItemDict.find(CRC32::GetCRC32(abName));
    return open == _assetBundleItemDict.end() ? 0 : open->second.RefCount;
}

std::shared_ptr<Bundle> AssetBundleManager::LoadAssetBundle(const std::string& abName) {
    const std::uint32_t key = CRC32::GetCRC32(abName);
    if (const auto open = _assetBundleItemDict.find(key); open != _assetBundleItemDict.end()) {
        ++open->second.RefCount;
        return open->second.AssetBundle;
    }
    std::shared_ptr<Bundle> bundle = Bundle::Open(abName);
    // A failed opening leaves no entry, so the next call tries again.
    if (!bundle) {
        Console::Error("AB资源加载失败！ABPath:{}", Bundle::FileOf(abName));
        return nullptr;
    }
    _assetBundleItemDict[key] = {.RefCount = 1, .AssetBundle = bundle};
    return bundle;
}

void AssetBundleManager::UnloadAssetBundle(const std::string& abName) {
    const auto open = _assetBundleItemDict.find(CRC32::GetCRC32(abName));
    if (open == _assetBundleItemDict.end()) return Console::Error("指定卸载的AB资源包不存在！abName:{}", abName);
    AssetBundleItem& item = open->second;
    if (--item.RefCount > 0 || !item.AssetBundle->IsValid()) return;
    // The erase destroys item, so this copy keeps the bundle alive until it has been closed.
    const std::shared_ptr<Bundle> bundle = item.AssetBundle;
    _assetBundleItemDict.erase(open);
    bundle->Close();
}

}  // namespace Game::inline Core::inline Resouces
