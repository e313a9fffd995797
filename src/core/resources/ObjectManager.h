#pragma once

#include <deque>
#include <string_view>
#include <unordered_map>

#include "core/Singleton.h"
#include "core/resources/AssetRequests.h"

namespace Game::inline Core::inline Resouces {

/// Lends copies of templates. Each holds one use of its template until it is given back for destruction; given back
/// for parking, it is deactivated and answers the next request for its path. The manager lasts for the run.
class ObjectManager : public Singleton<ObjectManager> {
public:
    /// The oldest parked instance, active again and otherwise as it was left, else a new one at the scene root. None
    /// when the template can't be loaded.
    Ref<SceneObject> InstantiateObject(std::string_view path, bool needClear = true);
    /// The same with the template loaded in the background; a parked instance or a cached template is answered inside
    /// the call. A failed load is answered with none, and nothing is made for a receiver that has gone.
    void InstantiateObjectAsync(std::string_view path, AsyncPriority priority,
                                OnLoadSceneObjectCompleteCB loadCompleteCB, bool bNeedClear = true);

    /// Parks the instance, or with `destoryCache` destroys it: at the end of the frame unless `bImmediate`. Releasing a
    /// parked one changes nothing.
    void ReleaseObject(const Ref<SceneObject>& sceneObject, bool destoryCache = false, bool bImmediate = false);
    /// Destroys all parked instances, and forgets the lost ones.
    void ClearRecycledSceneObjects();
    /// Takes back the uses of the instances, lent or parked, that were destroyed behind its back.
    void ForgetLostInstances();

    /// For tests: the instances on record, parked ones included.
    int InstanceCount() const { return static_cast<int>(_sceneObjectItemDict.size()); }

private:
    using Record = std::unique_ptr<AssetObject>;

    Ref<SceneObject> GetSceneObjectFromCache(std::uint32_t crc32);
    void OnLoadSceneObjectAsyncCompleteCB(const std::string& path, AssetObject* sceneObjectItem);
    Ref<SceneObject> MakeInstance(Record record);
    void Destroy(std::int32_t instanceId, bool bImmediate);
    void Retire(Record record, bool bImmediate);

    std::unordered_map<std::int32_t, Record> _sceneObjectItemDict;
    /// Instance ids by the template's key, oldest first.
    std::unordered_map<std::uint32_t, std::deque<std::int32_t>> _sceneObjectItemRecycledListCache;
    std::unordered_map<std::int64_t, Record> _sceneObjectItemLoadingCache;
    /// Instances that die with their scene or parent are looked for whenever the table has doubled.
    std::size_t nextSweepAt_ = 0;
};

}  // namespace Game::inline Core::inline Resouces
