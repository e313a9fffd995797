/*
 * Makes instances of templates, parks released ones and hands them out again. A request first asks
 * for a parked instance; otherwise a record gets its template from ResourceManager, directly or
 * through a background load, and MakeInstance turns it into a live entry keyed by instance id.
 * ReleaseObject parks the entry or destroys it, and records end in Retire, which gives back the
 * use of the template. A parked id stands in both the instance table and the queue of its
 * template's key, and the two must change together.
 */
#include "core/resources/ObjectManager.h"

#include <algorithm>

#include "core/resources/CRC32.h"
#include "core/resources/ResourceManager.h"
#include "engine/scene/Template.h"

namespace Game::inline Core::inline Resouces {
namespace {

constexpr std::size_t SweepMargin = 64;

// Null when the record has no item, the item has no asset, or the asset is not a Template, so
// callers need one test for all three.
const Template* TemplateOf(const AssetObject& record) {
    return record.AssetItem ? dynamic_cast<const Template*>(record.AssetItem->Obj.get()) : nullptr;
}

}  // namespace

Ref<SceneObject> ObjectManager::InstantiateObject(std::string_view path, bool needClear) {
    const std::uint32_t crc32 = CRC32::GetCRC32(path);
    if (Ref<SceneObject> parked = GetSceneObjectFromCache(crc32)) return parked;

    auto record = std::make_unique<AssetObject>();
    record->CRC32 = crc32;
    record->NeedClear = needClear;
    // The result can be ignored: a failed load leaves AssetItem null, and MakeInstance then
    // answers none.
    ResourceManager::Instance().LoadResource(path, record.get());
    return MakeInstance(std::move(record));
}

void ObjectManager::InstantiateObjectAsync(std::string_view path, AsyncPriority priority,
                                           OnLoadSceneObjectCompleteCB loadCompleteCB, bool bNeedClear) {
    if (path.empty()) {
        Console::Error("[RESOURCE] The asset path you wanna instantiate is null!");
        return loadCompleteCB(Ref<SceneObject>());
    }
    const std::uint32_t crc32 = CRC32::GetCRC32(path);
    if (const Ref<SceneObject> parked = GetSceneObjectFromCache(crc32)) return loadCompleteCB(parked);

    ResourceManager& resources = ResourceManager::Instance();
    const std::int64_t guid = resources.CreateGUID();
    // The record is stored before the load starts, because a cached template is answered inside
    // that call and the callback takes the record out by its GUID. The GUID is the key, not the
    // CRC32, so that several requests for one path can wait side by side.
    const Record& record = _sceneObjectItemLoadingCache[guid] = std::make_unique<AssetObject>();
    *record = {
        .GUID = guid,
        .CRC32 = crc32,
        .NeedClear = bNeedClear,
        .CompleteCB = std::move(loadCompleteCB),
    };
    resources.LoadAssetObjectAsync(path, record.get(), Bind(this, &ObjectManager::OnLoadSceneObjectAsyncCompleteCB),
                                   priority);
}

void ObjectManager::OnLoadSceneObjectAsyncCompleteCB(const std::string& path, AssetObject* sceneObjectItem) {
    constexpr std::string_view Failed = "[RESOURCE] Load scene object async complete but failed, ";
    if (!sceneObjectItem) return Console::Error("{}The scene object item is null! asset path: {}", Failed, path);
    // Only reports. The record goes on to MakeInstance, which retires it and answers none, so the
    // receiver still hears of the failure.
    if (!TemplateOf(*sceneObjectItem)) {
        Console::Error("{}the object you wanna instantiate is null! asset path: {}", Failed, path);
    }
    Record record = std::move(_sceneObjectItemLoadingCache.extract(sceneObjectItem->GUID).mapped());
    // The callback is taken out first because the record is moved away before the answer is given.
    const OnLoadSceneObjectCompleteCB complete = std::exchange(record->CompleteCB, nullptr);
    // With the receiver gone, the use of the template is given back and no instance is made.
    if (complete.IsOrphan()) return Retire(std::move(record), false);
    complete(MakeInstance(std::move(record)));
}

Ref<SceneObject> ObjectManager::MakeInstance(Record record) {
    if (const Template* source = TemplateOf(*record)) record->Clone = source->Instantiate();
    const Ref<SceneObject> instance = record->Clone;
    if (!instance) {
        // Gives back the use of a template that loaded but produced no instance; without a
        // template there is nothing to give back.
        Retire(std::move(record), false);
        return {};
    }
    _sceneObjectItemDict[instance->InstanceId()] = std::move(record);
    // nextSweepAt_ starts at 0, so the first instance triggers a sweep, which sets the next one at
    // 2 * 1 + 64 = 66 entries.
    if (_sceneObjectItemDict.size() >= nextSweepAt_) ForgetLostInstances();
    return instance;
}

Ref<SceneObject> ObjectManager::GetSceneObjectFromCache(std::uint32_t crc32) {
    const auto parked = _sceneObjectItemRecycledListCache.find(crc32);
    if (parked == _sceneObjectItemRecycledListCache.end() || parked->second.empty()) return {};
    const std::int32_t instanceId = parked->second.front();
    parked->second.pop_front();

    // A parked id must have a record, or at() throws. That is why ids leave the queue whenever
    // their record is destroyed.
    AssetObject& record = *_sceneObjectItemDict.at(instanceId);
    const Ref<SceneObject> instance = record.Clone;
    // The instance may have been destroyed while it was parked. The answer is then none, and the
    // caller makes a new instance even if others wait in this queue.
    if (!instance) {
        Console::Error("[RESOURCE] The scene object item in recycled list cache is null! {}", crc32);
        Destroy(instanceId, false);
        return {};
    }
    record.hasReleased = false;
    instance->SetActive(true);
    return instance;
}

void ObjectManager::ReleaseObject(const Ref<SceneObject>& sceneObject, bool destoryCache, bool bImmediate) {
    if (!sceneObject) return Console::Error("[RESOURCE] The scene object you wanna release is null!");
    const auto found = _sceneObjectItemDict.find(sceneObject->InstanceId());
    if (found == _sceneObjectItemDict.end()) {
        return Console::Error("[RESOURCE] Cannot find the scene object in the cache! scene object name:{}",
                              sceneObject->Name());
    }
    AssetObject& record = *found->second;
    // Tested before destoryCache: destroying a parked instance here would leave its id in the
    // queue with no record behind it.
    if (record.hasReleased) return;
    if (destoryCache) return Destroy(found->first, bImmediate);

    // The record and the queue are updated before the deactivation, so code that runs during it
    // already finds the instance parked.
    record.hasReleased = true;
    _sceneObjectItemRecycledListCache[record.CRC32].push_back(found->first);
    sceneObject->SetActive(false);
}

void ObjectManager::ClearRecycledSceneObjects() {
    std::vector<std::int32_t> parked;
    for (const auto& [crc32, ids] : _sceneObjectItemRecycledListCache)
        parked.insert(parked.end(), ids.begin(), ids.end());
    // Emptied before the records go, so no queue names an instance that is being destroyed.
    _sceneObjectItemRecycledListCache.clear();
    std::sort(parked.begin(), parked.end());  // their hooks run in this order, which must be the same everywhere
    for (const std::int32_t instanceId : parked) Destroy(instanceId, false);
    ForgetLostInstances();
}

void ObjectManager::ForgetLostInstances() {
    // The ids are collected first, because Destroy removes entries from the table that this loop
    // walks.
    std::vector<std::int32_t> lost;
    for (const auto& [instanceId, record] : _sceneObjectItemDict) {
        if (record->Clone) continue;
        lost.push_back(instanceId);
        if (record->hasReleased) std::erase(_sceneObjectItemRecycledListCache[record->CRC32], instanceId);
    }
    for (const std::int32_t instanceId : lost) Destroy(instanceId, false);
    // Waiting for the table to double keeps the cost of sweeps small per instance. With 100
    // entries left, the next sweep comes at 264.
    nextSweepAt_ = 2 * _sceneObjectItemDict.size() + SweepMargin;
}

void ObjectManager::Destroy(std::int32_t instanceId, bool bImmediate) {
    // The id must be in the table, since an empty node has no mapped value. The record leaves the
    // table before its instance is destroyed, so a lookup made meanwhile does not find it.
    Record record = std::move(_sceneObjectItemDict.extract(instanceId).mapped());
    Retire(std::move(record), bImmediate);
}

void ObjectManager::Retire(Record record, bool bImmediate) {
    if (record->AssetItem) ResourceManager::Instance().ReleaseResource(record.get(), true, bImmediate);
}

}  // namespace Game::inline Core::inline Resouces
