#pragma once

#include <memory>
#include <vector>

namespace Engine {
class Texture;
}  // namespace Engine

/// Lets the driver have textures before they are drawn, a little in each frame, so that nobody waits for them when the
/// scene changes. None of it does anything without a window.
namespace Engine::Upcoming {

using Textures = std::vector<std::weak_ptr<Texture>>;

/// What the last picture showed.
Textures InSight();
/// A frame's share of what the driver lacks of these. They never take the place of what is in sight.
void BringIn(const Textures& textures);

}  // namespace Engine::Upcoming
