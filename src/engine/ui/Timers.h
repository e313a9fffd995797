#pragma once

#include "engine/base/Delegate.h"

/// Timers on game time that are known by their delegate: adding an equal one restarts it. Each calls at most once a
/// frame, carries the rest of the time over, and ends with its receiver.
namespace Engine::UI::Timers {

void Every(double seconds, Delegate<> call);
void After(double seconds, Delegate<> call);
void Remove(const Delegate<>& call);
bool Has(const Delegate<>& call);
int Count();

}  // namespace Engine::UI::Timers
