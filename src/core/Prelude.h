#pragma once

namespace Engine {}

/// The game's own code lives here and uses the engine's names without a prefix.
namespace Game {
using namespace Engine;
}
