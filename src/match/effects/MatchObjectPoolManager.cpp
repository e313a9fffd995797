/*
 * Keeps particle objects for reuse in two lists, one idle and one playing. A request takes an idle
 * object of the right name or loads a new one, and a return puts it back below the pool node.
 * Reuse compares the object's name with the file name in the path, so the two have to agree.
 * InitMatchObjectPool comes first, as it sets that node and loads the stock.
 */
#include "match/effects/MatchObjectPoolManager.h"

#include <algorithm>

#include "match/board/MatchContext.h"
#include "match/board/MatchController.h"

namespace Game {
namespace {

constexpr std::string_view YurbelBombParticleNames[] = {"YurbelBombPre", "YurbelBombSkeletonAnim", "YurbelBomb",
                                                        "YurbelBombPetalBomb"};
constexpr std::string_view WholeBombParticleNames[] = {
    "WholeBomb", "WholePreBomb", "WholeColumnFishBlack", "WholeColumnFishRed", "WholeRowFishBlack", "WholeRowFishRed"};

/// The file's name without folders and ending.
std::string_view TemplateName(std::string_view path) {
    // For "a/b/Leaf.x" the result is "Leaf". Without a slash rfind gives npos, and adding 1 wraps
    // to 0, so nothing is cut; without a dot the whole rest is kept. The view points into the
    // caller's string.
    path.remove_prefix(path.rfind('/') + 1);
    return path.substr(0, path.rfind('.'));
}

}  // namespace

void MatchObjectPoolManager::InitMatchObjectPool(const Ref<SceneObject>& objectPoolNode) {
    _matchObjectPoolNode = objectPoolNode;
    const auto stock = [this](std::string_view name, int amount) {
        // Loads directly, because GetMatchCommonParticle would hand out the idle object again and
        // the stock would never grow. A failed load makes the return answer false, which ends the
        // loop for that name.
        while (amount-- > 0 && ReturnMatchParticle(LoadMatchCommonParticle(ElementParticlePath(name)))) {
        }
    };
    for (const std::string_view name : YurbelBombParticleNames) stock(name, CACHED_YURBEL_BOMB_AMOUNT);
    for (const std::string_view name : WholeBombParticleNames) stock(name, CACHED_SINGLE_FISH_AMOUNT);
}

void MatchObjectPoolManager::DestroyMatchObjectPoolManager() {
    for (auto* objects : {&_recycledMatchObjects, &_playingMatchObjects}) {
        // Each list is emptied before its objects are given back.
        for (const auto& object : std::exchange(*objects, {})) MatchController::ReturnSceneObject(object);
    }
}

Ref<SceneObject> MatchObjectPoolManager::GetMatchCommonParticle(std::string_view particlePath, Vec3 initPosition,
                                                                const Ref<SceneObject>& mount) {
    const std::string_view name = TemplateName(particlePath);
    if (name.empty()) {
        Console::Error("The particle name you give is null!");
        return {};
    }
    Ref<SceneObject> object;
    const auto idle =
        std::ranges::find_if(_recycledMatchObjects, [&](const auto& it) { return it && it->Name() == name; });
    if (idle != _recycledMatchObjects.end()) {
        object = *idle;
        // An object is in one list at a time; left here, it could be handed out again while it
        // plays.
        _recycledMatchObjects.erase(idle);
    } else if (object = LoadMatchCommonParticle(particlePath); !object) {
        return {};
    }
    _playingMatchObjects.push_back(object);
    // A reused object may carry another layer from its last use, so the one recorded at loading is
    // put back.
    if (const auto layer = authoredLayers_.find(name); layer != authoredLayers_.end()) {
        object->SetEngineLayerWithChildren(layer->second);
    }
    object->SetParent(mount ? mount : MatchContext::Instance().ElementNode, Keep::Local);
    // Relative to the mount, so it has to follow SetParent.
    object->SetLocalPosition(initPosition);
    object->SetActive(true);
    return object;
}

Ref<SceneObject> MatchObjectPoolManager::LoadMatchCommonParticle(std::string_view particlePath) {
    const Ref<SceneObject> object = MatchController::GetSceneObject(particlePath);
    if (!object) return {};
    // Keeps the layer of the first load; later loads under the same name don't overwrite it.
    authoredLayers_.try_emplace(object->Name(), object->EngineLayer());
    object->SetActive(false);  // it starts where it is put, not where it was made
    return object;
}

bool MatchObjectPoolManager::ReturnMatchParticle(const Ref<SceneObject>& particleObject) {
    if (!particleObject) return false;
    const Ref<SceneObject> object = particleObject;  // the argument may be an entry of a list
    object->SetActive(false);
    object->SetParent(_matchObjectPoolNode, Keep::Local);
    // Also sweeps out entries that have become null.
    std::erase_if(_playingMatchObjects, [&](const auto& it) { return !it || it == object; });
    // A particle returned twice must not be listed twice, or two requests would get the same
    // object.
    if (std::ranges::find(_recycledMatchObjects, object) == _recycledMatchObjects.end()) {
        _recycledMatchObjects.push_back(object);
    }
    return true;
}

std::vector<Ref<SceneObject>> MatchObjectPoolManager::PlayingObjects() const {
    // A copy, so a caller can return particles while walking over it.
    std::vector<Ref<SceneObject>> playing = _playingMatchObjects;
    std::erase(playing, nullptr);
    return playing;
}

}  // namespace Game
