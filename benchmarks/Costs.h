#pragma once

#include <benchmark/benchmark.h>

#include <functional>

#include "core/events/EventCenter.h"

/// What a panel or a scene costs, measured the same way by every feature. All of it needs a run.
namespace Engine::Costs {

/// On a clock that also runs in a `Sandbox`; for differences.
double RealSeconds();

/// The runs of the picture as it is now.
int Batches();
/// How many more there are after `show`, which also runs the frames that it needs.
int BatchesAddedBy(const std::function<void()>& show);

/// The memory of the textures that the picture uses now.
double TextureMegabytes();

/// Times each iteration as `open` and the logical frame that follows it; `close` runs between them, untimed. A first
/// round, which loads what stays loaded, goes into the counter "firstMs".
void OpeningFrame(benchmark::State& state, const std::function<void()>& open, const std::function<void()>& close);
/// For a panel that has an event for each.
void OpeningFrame(benchmark::State& state, Game::GameEvent<> open, Game::GameEvent<> close);

}  // namespace Engine::Costs
