#pragma once

#include <functional>

namespace Engine {

/// Runs `work` on the run's worker thread, then `done` on the main thread in a later frame; both guarded, jobs in the
/// order of asking. `work` must touch nothing that belongs to the main thread. With the virtual clock both run exactly
/// one frame later, so that a run can be repeated.
void RunInBackground(std::function<void()> work, std::function<void()> done);

}  // namespace Engine
