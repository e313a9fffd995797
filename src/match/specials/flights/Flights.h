#pragma once

#include <functional>

#include "engine/base/Task.h"
#include "engine/scene/SceneObject.h"
#include "match/MatchDefines.h"

/// What carries a blast to another cell. Each flight chooses its own target, and is counted by `MatchBombController`
/// until it has arrived. Without a target nothing flies.
namespace Game::Flights {

/// Makes the blast at the target cell.
using Arrival = std::function<Task(Cell)>;

/// A crane loops once and dives at what serves the level's targets best. It may be shown carrying a special.
void BombCraneFlyToTarget(Cell start, Arrival arrival, ElementType cargo = ElementType::CombineNone);
/// A flower flies to each of up to three colour pieces, which wait for it.
void BombYurbelFlyToTarget(Cell start, const Arrival& arrival);
/// The magic meter's butterfly, an object of the interface, aims like a crane. The meter is told when it is done.
void BombButterflyToTarget(const Ref<SceneObject>& butterfly, Arrival arrival);

}  // namespace Game::Flights
