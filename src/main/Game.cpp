#include "main/Game.h"

namespace Game {

void StartGame() {}

}  // namespace Game
