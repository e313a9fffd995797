#pragma once

#include "engine/base/Random.h"
#include "formats/LevelData.h"

namespace Game {

/// A level that no designer would make but the check lets through: any outline, with portals, gates, every kind of
/// piece, cover and grass, and five to eight colours. Needs a started game.
LevelData RandomLevel(Random& random);

}  // namespace Game
