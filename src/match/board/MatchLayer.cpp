/*
 * Gets an object for an asset path and puts it on the centre of a cell, if there is one.
 */
#include "match/board/MatchLayer.h"

#include "match/MatchUtils.h"
#include "match/board/MatchController.h"

namespace Game {

Ref<SceneObject> CreateLayerObject(std::string_view assetPath, Cell cell, const Ref<SceneObject>& mount) {
    const Ref<SceneObject> object = MatchController::GetSceneObject(assetPath, mount);
    if (object) object->SetPosition(MatchUtils::CentreOf(cell));
    return object;
}

}  // namespace Game
