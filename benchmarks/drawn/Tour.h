#pragma once

#include "support/journey/Journey.h"

namespace Game {

/// Plays the journey to its end, and opens every screen that it leaves out for a moment.
void PlayWithTour(Journey& journey);

}  // namespace Game
