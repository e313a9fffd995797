// The background half of `ResourceManager`.

#include "core/resources/AssetBundleManager.h"
#include "core/resources/CRC32.h"
#include "core/resources/ResourceManager.h"
#include "engine/base/Clock.h"
#include "engine/scene/Template.h"

namespace Game::inline Core::inline Resouces {
namespace {

// A tick is a ten-millionth of a second, so 10,000 of them make a millisecond. `MAX_WAIT_TIME`
// counts in these ticks.
constexpr double TicksPerSecond = 1e7;

bool IsSliceUsedUp(const Stopwatch& sinceResumed) {
    return sinceResumed.Seconds() * TicksPerSecond > ResourceManager::MAX_WAIT_TIME;
}

}  // namespace

// Starts the endless loop that serves the queues. Call it once: a second call would set another
// loop to work on the same queues.
void ResourceManager::InitLoadResourceAsync(Ref<Object> host) {
    _startHost = std::move(host);
    StartTask(_startHost, StartLoadResourceAsync());
}

// A cached asset is answered before this call returns, any other from the loading loop. A request
// for a path that is already waiting joins its record, where the first request's type and priority
// hold.
void ResourceManager::LoadAssetItemAsync(std::string_view path, AsyncPriority asyncPriority,
                                         OnLoadAssetCompleteCB asyncLoadCompleteCB, AssetType type) {
    const std::uint32_t crc32 = CRC32::GetCRC32(path);
    if (const AssetItem* cached = GetCacheAssetItem(crc32)) {
        return asyncLoadCompleteCB(std::shared_ptr(cached->Obj));  // a copy: the callback may release it
    }
    PendingLoad& pending = _assetItemAsyncDict[crc32];
    if (!pending) pending = Enqueue(path, crc32, type, asyncPriority);
    pending->AsyncParamLst.push_back({.AsyncLoadCompleteCB = std::move(asyncLoadCompleteCB)});
}

void ResourceManager::LoadAssetObjectAsync(std::string_view path, AssetObject* assetObject,
                                           OnAsyncLoadObjectCompleteCB loadCompleteCB, AsyncPriority asyncPriority) {
    if ((assetObject->AssetItem = GetCacheAssetItem(assetObject->CRC32))) {
        return loadCompleteCB(std::string(path), assetObject);
    }
    // Each object has its own record, even if several want the same path. Its GUID must not be
    // waiting already: the assignment would destroy a record that a queue still points to.
    PendingLoad& pending = instanceLoads_[assetObject->GUID] =
        Enqueue(path, assetObject->CRC32, AssetType::Of<Template>(), asyncPriority);
    pending->AsyncParamLst.push_back(
        {.AssetObject = assetObject, .AsyncLoadObjectCompleteCB = std::move(loadCompleteCB)});
}

ResourceManager::PendingLoad ResourceManager::Enqueue(std::string_view path, std::uint32_t crc32, AssetType type,
                                                      AsyncPriority priority) {
    auto pending = std::make_unique<AssetItemAsync>();
    pending->CRC32 = crc32;
    pending->Path = path;
    pending->Type = type;
    // `LOW` has the highest index in use, so a greater value is clamped to it and stays within the
    // array.
    pending->AsyncPriority = std::min(priority, AsyncPriority::LOW);
    // The queue only points to the record. The caller's table must own it until `Answer` takes it
    // out.
    _priorityAssetItemLstArray[static_cast<std::size_t>(pending->AsyncPriority)].push_back(pending.get());
    return pending;
}

Task ResourceManager::StartLoadResourceAsync() {
    Stopwatch lastYieldTime;
    while (true) {
        // A pass takes one load from each queue, so that a long queue holds back no other.
        bool hasYield = false;
        for (auto& queue : _priorityAssetItemLstArray) {
            if (queue.empty()) continue;
            // This reference outlives the pop and the wait below, because the table still owns the
            // record. Requests by path that arrive meanwhile can still join it.
            AssetItemAsync& pending = *queue.front();
            queue.pop_front();
            // The asset may have entered the cache since this load was queued, for instance
            // through another object's record for the same path.
            if (AssetItem* cached = GetCacheAssetItem(pending.CRC32)) {
                Answer(pending, cached);
                continue;
            }

            AssetItem* item = AssetBundleManager::Instance().LoadAssetItem(pending.CRC32);
            std::shared_ptr<Asset> obj;
            if (item && item->AssetBundle) {
                obj = (co_await item->AssetBundle->LoadInBackground(item->AssetName, pending.Type)).value_or(nullptr);
                // The wait for the bundle does not count against the slice, only the work after
                // it.
                lastYieldTime.Restart();
            }
            Answer(pending, CacheAssetItem(pending.Path, item, std::move(obj), 1));

            if (IsSliceUsedUp(lastYieldTime)) {
                co_await NextFrame();
                lastYieldTime.Restart();
                hasYield = true;
            }
        }
        // After a pause within the pass, the next pass follows at once while the slice lasts.
        // Otherwise, as when the queues are empty, the loop waits for a frame, so it cannot spin.
        if (hasYield && !IsSliceUsedUp(lastYieldTime)) continue;
        lastYieldTime.Restart();
        co_await NextFrame();
    }
}

void ResourceManager::Answer(AssetItemAsync& pending, AssetItem* assetItem) {
    // Out of its table first: a request that a callback makes belongs to a later pass.
    const AssetObject* instance = pending.AsyncParamLst.front().AssetObject;
    const PendingLoad record = instance ? std::move(instanceLoads_.extract(instance->GUID).mapped())
                                        : std::move(_assetItemAsyncDict.extract(pending.CRC32).mapped());
    // Keeps the asset alive until the last callback has returned, whatever the callbacks release.
    const std::shared_ptr<Asset> obj = assetItem ? assetItem->Obj : nullptr;

    bool isWanted = false;
    for (const AsyncParam& request : record->AsyncParamLst) {
        isWanted |= !request.AsyncLoadCompleteCB.IsOrphan();
        Guard([&] {
            if (!request.AssetObject) return request.AsyncLoadCompleteCB(obj);
            request.AssetObject->AssetItem = assetItem;
            request.AsyncLoadObjectCompleteCB(record->Path, request.AssetObject);
        });
    }
    // All who asked have gone, and nobody would ever give the use back.
    if (assetItem && !isWanted) GiveBackUse(*assetItem, false);
}

}  // namespace Game::inline Core::inline Resouces
