#include "match/effects/MatchObjectPoolManager.h"

#include <algorithm>

namespace Game {

bool MatchObjectPoolManager::ReturnMatchParticle(const Ref<SceneObject>& particleObject) {
    if (!particleObject) return false;
    particleObject->SetParent(_matchObjectPoolNode, Keep::Local);
    std::erase(_playingMatchObjects, particleObject);
    if (std::ranges::find(_recycledMatchObjects, particleObject) == _recycledMatchObjects.end()) {
        _recycledMatchObjects.push_back(particleObject);
    }
    particleObject->SetActive(false);
    return true;
}

}  // namespace Game
