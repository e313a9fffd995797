#pragma once

#include <vector>

#include "core/Prelude.h"
#include "engine/base/Math.h"

// Ways as lists of points. Each loops on a circle and leaves it on a tangent; a target on or inside that circle has no
// tangent, and is flown at straight.
namespace Game::Flights {

/// The loop sets off away from the target, so that the crane comes round with speed.
std::vector<Vec3> GetHuangLiFlyArcPathList(Vec3 start, Vec3 target, bool bClockWise);
/// A wide arc up from the meter, then a small loop.
std::vector<Vec3> ButterflyPath(Vec3 start, Vec3 target);

}  // namespace Game::Flights
