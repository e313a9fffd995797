#pragma once

#include <any>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/resources/AssetItem.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

// The pooled records of requests and instances, and their callbacks.
namespace Game::inline Core::inline Resouces {

enum class AsyncPriority { HIGHT = 0, MIDDLE = 1, LOW = 2, RES_NUM = 3 };
enum class LoadType { Editor = 0, AssetBundle = 1 };

struct AssetObject;

/// Receives an instance, or none.
using OnLoadSceneObjectCompleteCB = Delegate<Ref<SceneObject>>;
/// Its twin for an asset: a `Sprite` or a `Template`, or none.
using OnLoadAssetCompleteCB = Delegate<std::shared_ptr<Asset>>;
/// Receives the path, the record of the instance request, and the request's three values.
using OnAsyncLoadObjectCompleteCB = Delegate<std::string, AssetObject*, std::any, std::any, std::any>;

/// One instance of a template: first the request for it, then the live or parked copy. `ObjectManager` owns it.
struct AssetObject {
    /// Of a background request, else 0.
    std::int64_t GUID = 0;
    std::uint32_t CRC32 = 0;
    /// True while it is parked.
    bool hasReleased = false;
    Ref<SceneObject> Clone;
    /// The template, on which this record holds one use.
    Resouces::AssetItem* AssetItem = nullptr;
    bool NeedClear = true;
    OnLoadSceneObjectCompleteCB CompleteCB;
    std::any param1, param2, param3;

    void Reset() { *this = {.NeedClear = false}; }
};

/// One request that waits for a background load: for an instance or for the asset itself.
struct AsyncParam {
    Resouces::AssetObject* AssetObject = nullptr;
    std::any Param1, Param2, Param3;
    OnLoadAssetCompleteCB AsyncLoadCompleteCB;
    OnAsyncLoadObjectCompleteCB AsyncLoadObjectCompleteCB;

    void Reset() { *this = {}; }
};

/// One pending background load.
struct AssetItemAsync {
    std::uint32_t CRC32 = 0;
    std::string Path;
    Engine::AssetType Type;
    Resouces::AsyncPriority AsyncPriority = Resouces::AsyncPriority::LOW;
    /// In order of arrival.
    std::vector<std::unique_ptr<AsyncParam>> AsyncParamLst;

    /// Path and list keep their memory for the next load.
    void Reset() {
        CRC32 = 0;
        Path.clear();
        Type = {};
        AsyncPriority = Resouces::AsyncPriority::LOW;
        AsyncParamLst.clear();
    }
};

}  // namespace Game::inline Core::inline Resouces
