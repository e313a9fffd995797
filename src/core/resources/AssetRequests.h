#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/resources/AssetItem.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

// The records of requests and instances, and their callbacks.
namespace Game::inline Core::inline Resouces {

enum class AsyncPriority { HIGHT = 0, MIDDLE = 1, LOW = 2, RES_NUM = 3 };
enum class LoadType { Editor = 0, AssetBundle = 1 };

struct AssetObject;

/// Receives an instance, or none.
using OnLoadSceneObjectCompleteCB = Delegate<Ref<SceneObject>>;
/// Its twin for an asset: a `Sprite` or a `Template`, or none.
using OnLoadAssetCompleteCB = Delegate<std::shared_ptr<Asset>>;
/// Receives the path and the record of the instance request.
using OnAsyncLoadObjectCompleteCB = Delegate<std::string, AssetObject*>;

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
};

/// One request that waits for a background load: for an instance or for the asset itself.
struct AsyncParam {
    Resouces::AssetObject* AssetObject = nullptr;
    OnLoadAssetCompleteCB AsyncLoadCompleteCB;
    OnAsyncLoadObjectCompleteCB AsyncLoadObjectCompleteCB;
};

/// One pending background load.
struct AssetItemAsync {
    std::uint32_t CRC32 = 0;
    std::string Path;
    Engine::AssetType Type;
    Resouces::AsyncPriority AsyncPriority = Resouces::AsyncPriority::LOW;
    /// In order of arrival.
    std::vector<AsyncParam> AsyncParamLst;
};

}  // namespace Game::inline Core::inline Resouces
