#pragma once

namespace Game {

/// Lets scenes and templates name the components of this feature.
void RegisterMatchComponents();

}  // namespace Game
