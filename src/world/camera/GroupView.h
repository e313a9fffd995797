#pragma once

#include <optional>

#include "core/Prelude.h"
#include "engine/base/Math.h"

namespace Game {

/// From where the camera, at its usual size, shows all of a facility group between the resource bar and the style
/// panel. None when the group's isometric position is one of those that stand for "nowhere".
std::optional<Vec2> CameraPlaceForGroup(int groupId, Vec3 isoPosition);

}  // namespace Game
